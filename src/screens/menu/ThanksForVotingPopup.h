#pragma once

#include "ui/UIPopup.h"

class SmartText;

/// After a vote: the question, and what the player chose.
class ThanksForVotingPopup : public UIPopup
{
    ENGINE_TYPE(ThanksForVotingPopup, UIPopup)

public:
    void OnPopupEnter() override;
    void OnJoinTheDiscussionClicked();

private:
    engine::Ref<SmartText> m_questionText;
    engine::Ref<SmartText> m_responseText;
    engine::Ref<engine::SceneObject> m_joinTheDiscussion;
};
