#pragma once

#include "ui/UIPopup.h"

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
