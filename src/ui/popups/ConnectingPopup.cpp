/*
 * Switches between a spinner with a connecting message and a failure text with a button. The
 * caller starts with OnLaunch and ends with Finished, which hides the popup, or Failed, which
 * leaves it open.
 */
#include "ui/popups/ConnectingPopup.h"

#include "engine/types/TypeBuilder.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"

void ConnectingPopup::Describe(engine::TypeBuilder<ConnectingPopup>& type)
{
    type.Field("m_messageText", &ConnectingPopup::m_messageText)
        .Field("m_button", &ConnectingPopup::m_button)
        .Field("m_spinner", &ConnectingPopup::m_spinner)
        .Field("m_spinRate", &ConnectingPopup::m_spinRate)
        .Field("m_spinSegments", &ConnectingPopup::m_spinSegments)
        .Method("CloseConnectingPopup", &ConnectingPopup::CloseConnectingPopup);
}

void ConnectingPopup::OnLaunch()
{
    // Called directly, because this popup never goes through the stack.
    OnPopupEnter();
    LocaliseTextExtensions::SetText(m_messageText, "CONNECTING_OBX");
    m_button->SetActive(false);
    // A failure has left the spinner hidden, and turning.
    m_spinner->SetActive(true);
    // Launching again after a failure would otherwise add a second repeating call and double the
    // speed.
    CancelCalls(&ConnectingPopup::RotateSpinner);
    CallEvery(&ConnectingPopup::RotateSpinner, 1.0f / m_spinRate, 1.0f / m_spinRate);
}

void ConnectingPopup::RotateSpinner()
{
    // By default 30 degrees, five times a second.
    m_spinner->Transform().Rotate({0.0f, 0.0f, -360.0f / m_spinSegments});
}

void ConnectingPopup::Failed()
{
    LocaliseTextExtensions::SetText(m_messageText, "CONNECTING_OBX_FAILED");
    m_spinner->SetActive(false);
    m_button->SetActive(true);
}

void ConnectingPopup::Finished()
{
    CancelCalls(&ConnectingPopup::RotateSpinner);
    CloseConnectingPopup();
}
