/*
 * Marks a hit as point blank and multiplies its damage when the target is near enough; a distance
 * equal to the range still counts.
 */
#include "weapons/damage/PointBlankDamageComponent.h"

#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DamageData.h"

void PointBlankDamageComponent::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    const auto& data = DataAs<PointBlankDamageData>();
    if (data.m_pointBlankRange < m_weapon->DistanceAhead(target))
        return;
    damage.pointBlank = true;
    damage.damageAmount *= data.m_pointBlankDamageMultiplier;
}
