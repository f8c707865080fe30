/*
 * Steers fully to one side while one of two buttons is held. The handlers keep the held state, and
 * UpdateInput makes −1, 0 or 1 of it before the shared button handling runs.
 */
#include "player/input/PlayerInputTap.h"

#include "engine/types/TypeBuilder.h"

void PlayerInputTap::Describe(engine::TypeBuilder<PlayerInputTap>& type)
{
    type.Method("OnLeftButtonDown", &PlayerInputTap::OnLeftButtonDown)
        .Method("OnLeftButtonUp", &PlayerInputTap::OnLeftButtonUp)
        .Method("OnRightButtonDown", &PlayerInputTap::OnRightButtonDown)
        .Method("OnRightButtonUp", &PlayerInputTap::OnRightButtonUp);
}

void PlayerInputTap::UpdateInput(bool movementEnabled)
{
    HorizontalInput = 0.0f;
    // Two held buttons cancel out just as two free ones do: the input stays 0.
    if (m_leftButtonOn != m_rightButtonOn)
    {
        HorizontalInput = m_leftButtonOn ? -1.0f : 1.0f;
        LastMovementInputFromGamepad = false;
    }
    PlayerInputScreen::UpdateInput(movementEnabled);
}

/// For fingers: the mouse shoots there, as everywhere.
void PlayerInputTap::OnLeftButtonDown()
{
    if (IsPressedByMouse())
        return;
    m_leftButtonOn = TappedAny = Tapped = true;
}

// The mouse is turned away here too; its release then clears a flag that it had not set.
void PlayerInputTap::OnRightButtonDown()
{
    if (IsPressedByMouse())
        return;
    m_rightButtonOn = TappedAny = Tapped = true;
}
