/*
 * Names the fields of the pool settings for the engine's type description: one record for each
 * prefab, and the asset that holds the list of them.
 */
#include "content/PoolDefinitions.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void PoolDefinition::Describe(TypeBuilder<PoolDefinition>& type)
{
    type.Field("m_prefabName", &PoolDefinition::m_prefabName)
        .Field("m_minCount", &PoolDefinition::m_minCount)
        .Field("m_maxCount", &PoolDefinition::m_maxCount)
        .Field("m_activeAtQualitySetting", &PoolDefinition::m_activeAtQualitySetting);
}

void PoolDefinitions::Describe(TypeBuilder<PoolDefinitions>& type)
{
    type.Field("m_poolDefinitions", &PoolDefinitions::m_poolDefinitions);
}
