#pragma once

#include "ui/UIPopup.h"
#include "ui/UIScreen.h"

namespace engine
{
class Button;
}
class TextList;

/// Who and what made the game. The ending of the story shows it too, and then closes it itself.
class CreditsPopup : public UIPopup
{
    ENGINE_TYPE(CreditsPopup, UIPopup)

public:
    ::TextList* TextList() const { return m_textList.get(); }
    engine::Button* CloseButton() const { return m_closeButton.get(); }
    void CloseOnClick();

private:
    engine::Ref<::TextList> m_textList;
    engine::Ref<engine::Button> m_closeButton;
};

/// For a flow graph in which the credits are a screen; their list needs nothing of it.
class CreditsScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(CreditsScreen, UIScreen)
};
