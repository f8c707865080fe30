/*
 * Reads the on-screen stick into the steering input, and scales the stick's latest movement by an
 * acceleration built up from such movements. The button handling it inherits runs afterwards.
 */
#include "player/input/PlayerInputSingleStick.h"

#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"
#include "player/input/OnscreenJoystick.h"

#include <cmath>

void PlayerInputSingleStick::Describe(engine::TypeBuilder<PlayerInputSingleStick>& type)
{
    type.Field("m_joystick", &PlayerInputSingleStick::m_joystick)
        .Field("m_inputAccelerator", &PlayerInputSingleStick::m_inputAccelerator);
}

void PlayerInputSingleStick::UpdateInput(bool movementEnabled)
{
    // With the thumb off the stick, the gathered movement is dropped, so the next push starts
    // afresh.
    if (!m_joystick->JoystickActive())
        m_inputAccelerator.ClearMovement();
    const float steering = m_joystick->JoystickPosition().x;
    HorizontalInput = std::isnan(steering) ? 0.0f : steering;
    if (!engine::Approximately(steering, 0.0f))
        LastMovementInputFromGamepad = false;

    const float change = m_joystick->PositionChangeLastFrame().x;
    // Registered before the acceleration is read, so that this frame's change already has its part
    // in it.
    m_inputAccelerator.RegistorMovement(change);
    HorizontalInputChange = change * m_inputAccelerator.GetAcceleration();
    if (m_joystick->Tapped())
        TappedAny = Tapped = true;
    PlayerInputScreen::UpdateInput(movementEnabled);
}
