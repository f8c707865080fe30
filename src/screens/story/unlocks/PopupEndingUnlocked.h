#pragma once

#include "ui/UIPopup.h"

namespace engine
{
class Graphic;
}
class SmartText;

/// The story has another ending now, and the player may go to its last stage at once.
class PopupEndingUnlocked : public UIPopup
{
    ENGINE_TYPE(PopupEndingUnlocked, UIPopup)

public:
    static constexpr int NormalEnding = 2; // for all stars
    static constexpr int EliteEnding = 3;  // for all elite stars too

    static constexpr const char* OpenedBy = "LaunchEndingUnlockedPopup";
    static void SetContents(int ending) { s_endingUnlocked = ending; }

    void OnPopupEnter() override;
    void GoThereNowOnClick();

private:
    static inline int s_endingUnlocked = NormalEnding;

    engine::Ref<engine::Graphic> m_heading; // what it was earned by
    engine::Ref<engine::SceneObject> m_normalNode;
    engine::Ref<engine::SceneObject> m_eliteNode;
    engine::Ref<SmartText> m_challengesCompleteText;
    engine::Ref<SmartText> m_totalChallengesText;
};
