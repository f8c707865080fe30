/*
 * Decides by a random draw whether a hit is critical, and if so multiplies its damage and marks it
 * in the record.
 */
#include "weapons/damage/CriticalHitComponent.h"

#include "engine/maths/Random.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/damage/ArrowAttachingComponent.h"
#include "weapons/damage/DamageData.h"

void ApplyCriticalHit(const WeaponBehaviour& weapon, int damageMultiplier, DamageInfo& damage)
{
    damage.isCriticalHit = true;
    damage.damageAmount *= static_cast<float>(damageMultiplier);
    // Weapons that attach arrows keep the dismemberment already in the record.
    if (!weapon.HasComponent<ArrowAttachingComponent>())
        damage.dismemberType = DismemberType::Head;
}

float CriticalHitComponent::CritChance() const
{
    return DataAs<CriticalHitData>().m_critChance * m_weapon->Ammo->CritChanceMultiplier();
}

bool CriticalHitComponent::CacheCrit()
{
    m_cachedCrit = engine::Random::Range(0.0f, 1.0f);
    // The same strict comparison as in TargetDamaged: a chance of 0.1 with an ammo multiplier of 2
    // makes draws below 0.2 critical, and a chance of 0 none.
    return m_cachedCrit < CritChance();
}

void CriticalHitComponent::TargetDamaged(engine::SceneObject&, DamageInfo& damage)
{
    const float roll = m_cachedCrit != -1.0f ? m_cachedCrit : engine::Random::Range(0.0f, 1.0f);
    if (roll >= CritChance())
        return;
    ApplyCriticalHit(*m_weapon, DataAs<CriticalHitData>().m_critDamageMultiplier, damage);
    m_cachedCrit = -1.0f;
}
