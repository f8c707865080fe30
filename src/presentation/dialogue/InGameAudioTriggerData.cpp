/*
 * Registers the fields of a spoken line and of the set of lines at one place, so the engine's type
 * system knows them by name.
 */
#include "presentation/dialogue/InGameAudioTriggerData.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void InGameAudioTriggerDefinition::Describe(TypeBuilder<InGameAudioTriggerDefinition>& type)
{
    // The names are plain strings, so renaming a member leaves its registered name unchanged.
    type.Field("m_audioEvent", &InGameAudioTriggerDefinition::m_audioEvent)
        .Field("m_playMode", &InGameAudioTriggerDefinition::m_playMode)
        .Field("m_companion", &InGameAudioTriggerDefinition::m_companion);
}

void InGameAudioTriggerData::Describe(TypeBuilder<InGameAudioTriggerData>& type)
{
    type.Field("m_clips", &InGameAudioTriggerData::m_clips)
        .Field("m_requiredAudioPrefabs", &InGameAudioTriggerData::m_requiredAudioPrefabs)
        .Field("m_useDefaultAudioSnapshot", &InGameAudioTriggerData::m_useDefaultAudioSnapshot)
        .Field("m_audioSnapshot", &InGameAudioTriggerData::m_audioSnapshot);
}
