/*
 * Shows a message with up to as many choices as the scene has buttons. SetContents stores the
 * message and the choices in static members, OnPopupEnter spreads them over the scene's buttons by
 * index, and ButtonOnClick uses the same index to find the choice again. The contents therefore
 * have to be set before the popup is entered.
 */
#include "ui/popups/PopupMessageWithOptions.h"

#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"

#include <utility>

namespace
{

/// Callers give a text or its key.
void Write(const engine::Ref<engine::Graphic>& label, const std::string& textOrKey)
{
    const Localisation* texts = Localisation::Instance();
    // Without a Localisation everything counts as plain text.
    const bool isKey = texts && texts->KeyExists(textOrKey);
    LocaliseText* translator = label ? label->GetComponent<LocaliseText>() : nullptr;
    // A key stays a key if the label can translate it itself, and is translated here if it cannot.
    // Plain text is set as the value of a translating label, or written directly.
    if (translator && !isKey)
        translator->SetValue(textOrKey);
    else
        LocaliseTextExtensions::SetText(label, isKey && !translator ? Localisation::Translate(textOrKey) : textOrKey);
}

} // namespace

void PopupMessageWithOptions::Describe(engine::TypeBuilder<PopupMessageWithOptions>& type)
{
    type.Field("m_messageText", &PopupMessageWithOptions::m_messageText)
        .Field("m_uiButtons", &PopupMessageWithOptions::m_uiButtons)
        .Method("ButtonOnClick", &PopupMessageWithOptions::ButtonOnClick);
}

void PopupMessageWithOptions::SetContents(const std::string& message, std::vector<PopupButton> buttons)
{
    s_message = message;
    s_buttons = std::move(buttons);
}

void PopupMessageWithOptions::OnPopupEnter()
{
    Write(m_messageText, s_message);
    for (size_t i = 0; i < m_uiButtons.size(); ++i)
    {
        // With three buttons and two choices, buttons 0 and 1 are shown and 2 is hidden. Choices
        // beyond the last button do not appear.
        m_uiButtons[i]->SetActive(i < s_buttons.size());
        if (i < s_buttons.size())
            Write(m_uiButtons[i]->GetComponentInChildren<SmartText>(), s_buttons[i].Text);
    }
}

void PopupMessageWithOptions::ButtonOnClick(int index)
{
    // The sign is tested before the cast, which would turn -1 into a huge index.
    if (index < 0 || static_cast<size_t>(index) >= s_buttons.size())
        return;
    const PopupButton button = s_buttons[static_cast<size_t>(index)]; // the callback may store the next ones
    // Closes before the callback runs, so a popup that the callback opens is not the one closed
    // here.
    if (button.ButtonClosesPopup)
        ClosePopup();
    if (button.OnClickCallback)
        button.OnClickCallback();
}
