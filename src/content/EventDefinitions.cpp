/*
 * Names the fields of the live event assets for the engine's type description: the text keys of a
 * kind of event, the two prefabs that show it, and the catalogue that gathers such pairs of
 * prefabs by reference.
 */
#include "content/EventDefinitions.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void EventTypeDefinition::Describe(TypeBuilder<EventTypeDefinition>& type)
{
    type.Field("m_nameString", &EventTypeDefinition::m_nameString)
        .Field("m_descriptionString", &EventTypeDefinition::m_descriptionString);
}

void EventUIPayloadDefinition::Describe(TypeBuilder<EventUIPayloadDefinition>& type)
{
    type.Field("m_pendingUIPrefab", &EventUIPayloadDefinition::m_pendingUIPrefab)
        .Field("m_currentUIPrefab", &EventUIPayloadDefinition::m_currentUIPrefab);
}

void RemoteEventCatalogue::Describe(TypeBuilder<RemoteEventCatalogue>& type)
{
    type.Field("m_eventUIPayloadDefinitions", &RemoteEventCatalogue::m_eventUIPayloadDefinitions);
}
