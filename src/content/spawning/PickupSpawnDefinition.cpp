/*
 * Describes a nest of records, from the definition through its named pickup data and their
 * sections down to the prefab options. Each Describe adds just the fields that its own record
 * declares; the weighted and guarded parts belong to the bases named in ENGINE_RECORD.
 */
#include "content/spawning/PickupSpawnDefinition.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void PickupSpawnDefinition::PickupOption::Describe(TypeBuilder<PickupOption>& type)
{
    type.Field("m_prefab", &PickupOption::m_prefab);
}

void PickupSpawnDefinition::PickupSpawnSection::Describe(TypeBuilder<PickupSpawnSection>& type)
{
    type.Field("m_prefabOptions", &PickupSpawnSection::m_prefabOptions);
}

void PickupSpawnDefinition::PickupSpawnData::Describe(TypeBuilder<PickupSpawnData>& type)
{
    type.Field("m_name", &PickupSpawnData::m_name)
        .Field("m_spawnAheadDistance", &PickupSpawnData::m_spawnAheadDistance)
        .Field("m_pickupSpawnSections", &PickupSpawnData::m_pickupSpawnSections);
}

void PickupSpawnDefinition::Describe(TypeBuilder<PickupSpawnDefinition>& type)
{
    type.Field("m_pickups", &PickupSpawnDefinition::m_pickups);
}
