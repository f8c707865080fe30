/*
 * Registers the five lists of calls. The strings are the names that content uses, so changing one
 * would cut off the calls stored under it.
 */
#include "ui/widgets/gestures/PointerEventTrigger.h"

#include "engine/types/TypeBuilder.h"

void PointerEventTrigger::Describe(engine::TypeBuilder<PointerEventTrigger>& type)
{
    type.Field("m_onPointerEnter", &PointerEventTrigger::m_onPointerEnter)
        .Field("m_onPointerExit", &PointerEventTrigger::m_onPointerExit)
        .Field("m_onPointerDown", &PointerEventTrigger::m_onPointerDown)
        .Field("m_onPointerUp", &PointerEventTrigger::m_onPointerUp)
        .Field("m_onPointerClick", &PointerEventTrigger::m_onPointerClick);
}
