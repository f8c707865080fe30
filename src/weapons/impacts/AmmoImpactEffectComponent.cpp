/*
 * Narrows the inherited impact effect to one type of ammunition: without that type in the weapon
 * no prefab is handed out, and the caller leaves its pool alone. Components on the same weapon
 * settle precedence through a list held by its ammo.
 */
#include "weapons/impacts/AmmoImpactEffectComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"

#include <algorithm>

void AmmoImpactEffectComponent::Describe(engine::TypeBuilder<AmmoImpactEffectComponent>& type)
{
    type.Field("m_ammoImpactType", &AmmoImpactEffectComponent::m_ammoImpactType)
        .Field("m_ammoType", &AmmoImpactEffectComponent::m_ammoType);
}

engine::SceneObject* AmmoImpactEffectComponent::GetImpactflashPrefab()
{
    if (!m_weapon || !m_weapon->Ammo->AmmoHasType(m_ammoType, true))
        return nullptr;
    // A reference, so that an entry added here is seen by the other components of the weapon.
    std::vector<AmmoType>& overrides = m_weapon->Ammo->AmmoEffectOverrides;
    if (m_ammoImpactType == AmmoImpactEffectType::Override)
        overrides.push_back(m_ammoType);
    else if (std::ranges::find(overrides, m_ammoType) != overrides.end())
        return nullptr;
    return Super::GetImpactflashPrefab();
}
