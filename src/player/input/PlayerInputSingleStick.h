/*
 * Adds a stick to the inherited on-screen buttons and keeps the accelerator that tracks its
 * movement.
 */
#pragma once

#include "player/input/InputAccelerator.h"
#include "player/input/PlayerInputScreen.h"

class OnscreenJoystick;

/// Steers with a stick under the thumb.
class PlayerInputSingleStick : public PlayerInputScreen
{
    ENGINE_TYPE(PlayerInputSingleStick, PlayerInputScreen)

public:
    ::InputAccelerator& InputAccelerator() { return m_inputAccelerator; }

    void UpdateInput(bool movementEnabled) override;

private:
    // Has to be set before the first UpdateInput, which uses it without a check.
    engine::Ref<OnscreenJoystick> m_joystick;
    ::InputAccelerator m_inputAccelerator;
};
