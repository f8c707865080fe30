/*
 * Describes the line id that the trigger raises through OnEventFired on entry.
 */
#include "presentation/dialogue/InGameDialogueTrigger.h"

#include "engine/types/TypeBuilder.h"

void InGameDialogueTrigger::Describe(engine::TypeBuilder<InGameDialogueTrigger>& type)
{
    type.Field("m_audioEventID", &InGameDialogueTrigger::m_audioEventID);
}
