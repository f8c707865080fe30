/*
 * Asks for a line of text and hands it to the listeners of a static event. Entering fills the
 * field and focuses it, each change shows or hides the continue button, and continuing raises the
 * event, then clears what was set for this one use.
 */
#include "ui/popups/TextEntryPopup.h"

#include "engine/controls/EventSystem.h"
#include "engine/controls/TextField.h"
#include "engine/types/TypeBuilder.h"

void TextEntryPopup::Describe(engine::TypeBuilder<TextEntryPopup>& type)
{
    type.Field("m_inputField", &TextEntryPopup::m_inputField)
        .Field("m_continueButton", &TextEntryPopup::m_continueButton)
        .Method("OnTextChanged", &TextEntryPopup::OnTextChanged)
        .Method("ContinueClick", &TextEntryPopup::ContinueClick);
}

void TextEntryPopup::OnPopupEnter()
{
    m_inputField->SetText(DefaultText);
    OnTextChanged(m_inputField->GetText()); // the field is silent when it held this text already
    if (engine::EventSystem* events = engine::EventSystem::Current())
        events->Select(m_inputField->GetObject());
    m_inputField->Activate();
}

void TextEntryPopup::OnTextChanged(std::string text)
{
    // Empty text cannot be sent, as there is no button to press.
    m_continueButton->SetActive(!text.empty());
}

void TextEntryPopup::ContinueClick()
{
    ContinueOnClickEvent.Raise(m_inputField->GetText());
    DefaultText.clear();
    ClosePopup();
    // Lifts the limit, which would otherwise hold for the next use too.
    m_inputField->SetCharacterLimit(0);
}
