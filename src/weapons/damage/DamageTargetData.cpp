/*
 * Registers the fields that describe a hit and chooses, from the duration alone, which component
 * carries the damage out.
 */
#include "weapons/damage/DamageTargetData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/damage/DOTDamageComponent.h"

void DamageTargetData::Describe(engine::TypeBuilder<DamageTargetData>& type)
{
    type.Field("m_damage", &DamageTargetData::m_damage)
        .Field("m_zombieDeathAnim", &DamageTargetData::m_zombieDeathAnim)
        .Field("m_damageDuration", &DamageTargetData::m_damageDuration)
        .Field("m_applyExplosionDamage", &DamageTargetData::m_applyExplosionDamage);
}

const engine::Type& DamageTargetData::GetComponentType() const
{
    // Only exactly −1 selects DamageTargetComponent; a duration of 0 already selects
    // DOTDamageComponent.
    return m_damageDuration != -1.0f ? DOTDamageComponent::StaticType() : DamageTargetComponent::StaticType();
}
