/*
 * Puts a question on screen and records a single answer to it. SetContents has to come before the
 * popup enters, which applies the texts and sets IsOpen; a button press or being disabled then
 * settles the answer and clears it.
 */
#include "ui/popups/ConfirmationPopup.h"

#include "engine/types/TypeBuilder.h"
#include "text/LocaliseText.h"

#include <utility>

void ConfirmationPopup::Describe(engine::TypeBuilder<ConfirmationPopup>& type)
{
    type.Field("m_titleText", &ConfirmationPopup::m_titleText)
        .Field("m_messageText", &ConfirmationPopup::m_messageText)
        .Method("OnConfirmClicked", &ConfirmationPopup::OnConfirmClicked)
        .Method("OnCancelClicked", &ConfirmationPopup::OnCancelClicked);
}

void ConfirmationPopup::SetContents(std::optional<std::string> titleKey, std::optional<std::string> messageKey)
{
    TitleKey = std::move(titleKey);
    MessageKey = std::move(messageKey);
    // An answer left from the last question would end the next wait as soon as the popup appeared.
    s_answer.reset();
}

void ConfirmationPopup::OnPopupEnter()
{
    if (TitleKey)
        m_titleText->SetKey(*TitleKey);
    if (MessageKey)
        m_messageText->SetKey(*MessageKey);
    IsOpen = true;
}

void ConfirmationPopup::Give(Response response)
{
    if (!IsOpen) // a second press while it fades would close what lies below
        return;
    ClosePopup();
    // From here on OnDisable leaves the answer alone, so closing after a yes does not turn it into
    // Cancel.
    IsOpen = false;
    s_answer = UserResponse = response;
}

void ConfirmationPopup::OnDisable()
{
    if (std::exchange(IsOpen, false)) // swept away by a change of screen: that is no yes
        s_answer = UserResponse = Response::Cancel;
}
