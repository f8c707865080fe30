/*
 * Fades the on-screen controls in while touch is the latest device, and out once it has rested for
 * five seconds.
 */
#include "player/input/TouchControls.h"

#include "engine/input/Input.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"

void TouchControls::OnEnable()
{
    FollowHands();
    // Jumps straight to the target, so that nothing fades when the controls are switched on.
    m_opacity = m_inUse ? 1.0f : 0.0f;
}

void TouchControls::OnUpdate()
{
    constexpr float fadeSeconds = 0.2f;
    FollowHands();
    // In unscaled time, so a slowed game does not slow the fade: a frame of 0.02 seconds moves it
    // by 0.1.
    m_opacity = engine::MoveTowards(m_opacity, m_inUse ? 1.0f : 0.0f, engine::Time::UnscaledDelta() / fadeSeconds);
}

void TouchControls::FollowHands()
{
    constexpr float patienceSeconds = 5.0f; // no flicker for one hand on the keys and one on the screen
    const float now = engine::Time::UnscaledGame();
    if (engine::Input::LastDevice() == engine::InputDevice::Touch)
    {
        m_inUse = true;
        m_lastUse = now;
    }
    else if (now > m_lastUse + patienceSeconds)
        m_inUse = false;
}
