/*
 * Makes the pointer events for enter, exit, down, up and click known to the type system by name,
 * so that content can fill them.
 */
#include "ui/widgets/EventTrigger.h"

#include "engine/types/TypeBuilder.h"

void EventTrigger::Describe(engine::TypeBuilder<EventTrigger>& type)
{
    type.Field("m_onPointerEnter", &EventTrigger::m_onPointerEnter)
        .Field("m_onPointerExit", &EventTrigger::m_onPointerExit)
        .Field("m_onPointerDown", &EventTrigger::m_onPointerDown)
        .Field("m_onPointerUp", &EventTrigger::m_onPointerUp)
        .Field("m_onPointerClick", &EventTrigger::m_onPointerClick);
}
