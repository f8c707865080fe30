#include "weapons/damage/PointBlankDamageComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DamageData.h"

void PointBlankDamageData::Describe(engine::TypeBuilder<PointBlankDamageData>& type)
{
    type.Field("m_pointBlankRange", &PointBlankDamageData::m_pointBlankRange)
        .Field("m_pointBlankDamageMultiplier", &PointBlankDamageData::m_pointBlankDamageMultiplier);
}

const engine::Type& PointBlankDamageData::GetComponentType() const
{
    return PointBlankDamageComponent::StaticType();
}

void PointBlankDamageComponent::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    const auto& data = static_cast<const PointBlankDamageData&>(*m_data);
    const float distance = target.Transform().Position().z - m_weapon->PlayerPhysics->Transform().Position().z;
    if (data.m_pointBlankRange < distance)
        return;
    damage.pointBlank = true;
    damage.damageAmount *= data.m_pointBlankDamageMultiplier;
}
