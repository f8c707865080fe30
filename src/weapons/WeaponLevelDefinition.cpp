/*
 * Names the fields of a weapon level for the type system, among them the loader whose records
 * decide the components, so that these are described together with plain values such as the
 * cooldown.
 */
#include "weapons/WeaponLevelDefinition.h"

#include "engine/types/TypeBuilder.h"

void WeaponLevelDefinition::Describe(engine::TypeBuilder<WeaponLevelDefinition>& type)
{
    type.Field("m_name", &WeaponLevelDefinition::m_name)
        .Field("m_unlockData", &WeaponLevelDefinition::m_unlockData)
        .Field("m_unlockCost", &WeaponLevelDefinition::m_unlockCost)
        .Field("m_cooldownLength", &WeaponLevelDefinition::m_cooldownLength)
        .Field("m_reloadTime", &WeaponLevelDefinition::m_reloadTime)
        .Field("m_noiseDistance", &WeaponLevelDefinition::m_noiseDistance)
        .Field("m_componentLoader", &WeaponLevelDefinition::m_componentLoader);
}
