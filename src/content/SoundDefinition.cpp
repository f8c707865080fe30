/*
 * Describes a sound's one field to the engine's type system.
 */
#include "content/SoundDefinition.h"

#include "engine/types/TypeBuilder.h"

void SoundDefinition::Describe(engine::TypeBuilder<SoundDefinition>& type)
{
    type.Field("m_eventName", &SoundDefinition::m_eventName);
}
