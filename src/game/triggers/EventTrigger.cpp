/*
 * Draws once per activation: OnActivated clears the flag, and the first OnUpdate after it calls
 * Init or switches the component off. Trigger raises the event and switches it off too.
 */
#include "game/triggers/EventTrigger.h"

#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"

void EventTrigger::Describe(engine::TypeBuilder<EventTrigger>& type)
{
    type.Field("m_triggerChance", &EventTrigger::m_triggerChance)
        .Field("m_event", &EventTrigger::m_event)
        .Method("Disable", &EventTrigger::Disable)
        .Method("Trigger", &EventTrigger::Trigger);
}

void EventTrigger::OnActivated()
{
    // A failed draw, Disable or Trigger leaves it switched off.
    SetEnabled(true);
    m_initialised = false;
}

void EventTrigger::OnUpdate()
{
    if (m_initialised)
        return;
    if (engine::Random::Range(0.0f, 1.0f) <= m_triggerChance)
        Init();
    else
        SetEnabled(false);
    m_initialised = true;
}

void EventTrigger::Trigger()
{
    m_event.Raise();
    SetEnabled(false);
}
