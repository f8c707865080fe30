/*
 * Gives a component its weapon and its tuning record, and makes the plain component the kind that
 * a record asks for unless it overrides this.
 */
#include "weapons/WeaponComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void WeaponComponentData::Describe(engine::TypeBuilder<WeaponComponentData>& type)
{
    type.Field("m_active", &WeaponComponentData::m_active);
}

const engine::Type& WeaponComponentData::GetComponentType() const
{
    return WeaponComponent::StaticType();
}

void WeaponComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    if (data)
        m_data = data;
    m_weapon = weapon;
}
