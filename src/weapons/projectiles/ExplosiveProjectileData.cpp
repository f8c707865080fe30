/*
 * Registers the settings of a launcher's projectiles by name, and tells which component works with
 * them.
 */
#include "weapons/projectiles/ExplosiveProjectileData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"

void ExplosiveProjectileData::Describe(engine::TypeBuilder<ExplosiveProjectileData>& type)
{
    type.Field("m_explosiveShellPrefabName", &ExplosiveProjectileData::m_explosiveShellPrefabName)
        .Field("m_manualFiring", &ExplosiveProjectileData::m_manualFiring)
        .Field("m_projectileCount", &ExplosiveProjectileData::m_projectileCount)
        .Field("m_explosionRadius", &ExplosiveProjectileData::m_explosionRadius)
        .Field("m_damageOverride", &ExplosiveProjectileData::m_damageOverride);
}

// Defined here and not in the header, so that users of the record do not have to include the
// component it names.
const engine::Type& ExplosiveProjectileData::GetComponentType() const
{
    return WeaponProjectileComponent::StaticType();
}
