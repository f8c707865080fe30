/*
 * Counts down the start delay, then shifts the object by its velocity in world space each frame.
 * Scaling by the frame's time keeps the speed independent of the frame rate: 3 metres per second
 * over 0.02 seconds makes 0.06 metres.
 */
#include "game/props/PropMover.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/timing/Timers.h"

void PropMover::Describe(engine::TypeBuilder<PropMover>& type)
{
    type.Field("m_startDelay", &PropMover::m_startDelay).Field("m_velocity", &PropMover::m_velocity);
}

void PropMover::OnUpdate()
{
    const float delta = engine::Time::Delta();
    Utils::UpdateTimer(m_startDelayTimer, delta);
    if (!Utils::IsTimerRunning(m_startDelayTimer))
        Transform().SetPosition(Transform().Position() + m_velocity * delta);
}
