/*
 * Turns steering into the roll and yaw of the player's models. The type of the input picks one of
 * two ways to follow the steering. Both keep their progress in the same two amounts, wind back an
 * angle that can replace the yaw, and end in TurnModels, which writes the result.
 */
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "player/input/PlayerInputTilt.h"
#include "player/running/PlayerMovement.h"

#include <algorithm>
#include <cmath>

// How the player's model leans into their steering and turns with it.

using engine::Time;

void PlayerMovement::UpdateTilt()
{
    const float steering = m_playerInput->HorizontalInput;
    if (const auto* tilt = dynamic_cast<const PlayerInputTilt*>(m_playerInput.get()))
        UpdateCameraInverse(steering, tilt->TiltRange());
    else
        UpdateCamera(steering);
}

void PlayerMovement::UpdateCamera(float targetTilt)
{
    // A constant step: with a duration of 0.5 s and a frame of 0.02 s the amount moves by 0.04, so
    // full steering is reached from upright in 25 frames.
    const auto follow = [targetTilt](float& amount, float target, float duration) {
        const float furthest = duration > 0.0f ? Time::Delta() / duration : std::abs(targetTilt);
        amount = engine::MoveTowards(amount, target, furthest);
    };
    follow(m_currentCameraZTiltAmount, -targetTilt, m_horizontalTiltDuration);
    follow(m_currentCameraYTiltAmount, targetTilt, m_facingTiltDuration);
    // A slowdown lasts for one override; the next one starts at full rate.
    if (WindBackAngleOverride(m_playerModelAngleOverrideSlowdown))
        m_playerModelAngleOverrideSlowdown = 1.0f;
    TurnModels(m_currentCameraZTiltAmount * m_horizontalTiltDegrees);
}

/// The picture leans against the device, so that the horizon stays level.
void PlayerMovement::UpdateCameraInverse(float targetTilt, float tiltRange)
{
    constexpr float ShareOfWay = 0.333f; // in each frame
    m_currentCameraZTiltAmount += (-targetTilt - m_currentCameraZTiltAmount) * ShareOfWay;
    m_currentCameraYTiltAmount += (targetTilt - m_currentCameraYTiltAmount) * ShareOfWay;
    WindBackAngleOverride(1.0f);
    // Outside -1 to 1 asin would give NaN. An amount of 0.5 gives 30 degrees, before the tilt
    // range scales it.
    const float lean = std::asin(std::clamp(m_currentCameraZTiltAmount, -1.0f, 1.0f));
    TurnModels(lean * engine::RadiansToDegrees * tiltRange);
}

bool PlayerMovement::WindBackAngleOverride(float slowdown)
{
    if (m_playerModelAngleOverride == 0.0f)
        return false;
    const float way = slowdown * m_playerModelAngleOverrideTurnRate * Time::Delta();
    const float wound = m_playerModelAngleOverride - std::copysign(way, m_playerModelAngleOverride);
    // A change of sign means that the step went past zero: 2 degrees less a way of 3.6 gives -1.6,
    // so the override ends at 0.
    const bool over = (wound >= 0.0f) != (m_playerModelAngleOverride >= 0.0f);
    m_playerModelAngleOverride = over ? 0.0f : wound;
    // The yaw goes on from straight ahead, where the override ended, and does not jump to the old
    // steering.
    if (over)
        m_currentCameraYTiltAmount = 0.0f;
    return over;
}

void PlayerMovement::TurnModels(float roll)
{
    const float yaw = m_playerModelAngleOverride != 0.0f ? m_playerModelAngleOverride
                                                         : m_currentCameraYTiltAmount * m_facingTiltDegrees;
    m_playerModels->Transform().SetLocalEulerAngles({0.0f, yaw, roll});
}
