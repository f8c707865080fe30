#include "weapons/WeaponComponent.h"

#include "weapons/WeaponBehaviour.h"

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
