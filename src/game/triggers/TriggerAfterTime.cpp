/*
 * Arms a timer, at creation if the flag says so or when StartTimer is called by its registered
 * name, and raises the event from the update in which Utils::UpdateTimer returns true for it.
 */
#include "game/triggers/TriggerAfterTime.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/timing/Timers.h"

void TriggerAfterTime::Describe(engine::TypeBuilder<TriggerAfterTime>& type)
{
    type.Field("m_secondsUntilTrigger", &TriggerAfterTime::m_secondsUntilTrigger)
        .Field("m_event", &TriggerAfterTime::m_event)
        .Field("m_startTimerOnAwake", &TriggerAfterTime::m_startTimerOnAwake)
        .Method("StartTimer", &TriggerAfterTime::StartTimer);
}

void TriggerAfterTime::OnCreate()
{
    if (m_startTimerOnAwake)
        StartTimer();
}

void TriggerAfterTime::OnUpdate()
{
    if (Utils::UpdateTimer(m_triggerTimer, engine::Time::Delta()))
        m_event.Raise();
}
