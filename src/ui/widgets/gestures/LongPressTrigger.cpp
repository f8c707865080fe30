/*
 * Registers the resting time and the list of calls for content to set.
 */
#include "ui/widgets/gestures/LongPressTrigger.h"

#include "engine/types/TypeBuilder.h"

void LongPressTrigger::Describe(engine::TypeBuilder<LongPressTrigger>& type)
{
    type.Field("m_seconds", &LongPressTrigger::m_seconds).Field("m_onHeld", &LongPressTrigger::m_onHeld);
}
