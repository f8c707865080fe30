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
    if (m_leftButtonOn != m_rightButtonOn)
    {
        HorizontalInput = m_leftButtonOn ? -1.0f : 1.0f;
        LastMovementInputFromGamepad = false;
    }
    PlayerInputScreen::UpdateInput(movementEnabled);
}

void PlayerInputTap::OnLeftButtonDown()
{
    m_leftButtonOn = TappedAny = Tapped = true;
}

void PlayerInputTap::OnRightButtonDown()
{
    m_rightButtonOn = TappedAny = Tapped = true;
}
