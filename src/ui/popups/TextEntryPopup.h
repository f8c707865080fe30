#pragma once

#include "engine/events/Event.h"
#include "ui/UIPopup.h"

#include <string>

namespace engine
{
class TextField;
}

/// Asks the player for one line of text.
class TextEntryPopup : public UIPopup
{
    ENGINE_TYPE(TextEntryPopup, UIPopup)

public:
    static inline std::string DefaultText; // until the next text is entered
    static inline engine::Event<const std::string&> ContinueOnClickEvent;

    /// A limit of characters set on it lasts until the text is entered.
    engine::TextField* InputField() const { return m_inputField.get(); }

    void OnPopupEnter() override;
    void OnTextChanged(std::string text);
    void ContinueClick();

protected:
    engine::Ref<engine::TextField> m_inputField;
    engine::Ref<engine::SceneObject> m_continueButton;
};
