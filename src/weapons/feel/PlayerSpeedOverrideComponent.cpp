/*
 * Gives the player's movement a speed on equip and withdraws it on unequip; without the second
 * call it would outlast the weapon.
 */
#include "weapons/feel/PlayerSpeedOverrideComponent.h"

#include "engine/types/TypeBuilder.h"
#include "player/running/PlayerMovement.h"
#include "weapons/WeaponBehaviour.h"

void PlayerSpeedOverrideComponent::Describe(engine::TypeBuilder<PlayerSpeedOverrideComponent>& type)
{
    type.Field("m_speedOverride", &PlayerSpeedOverrideComponent::m_speedOverride);
}

void PlayerSpeedOverrideComponent::OnEquip()
{
    // A field left at its default equals NoOverride.
    m_weapon->PlayerMovement->SetSpeedOverride(m_speedOverride);
}

void PlayerSpeedOverrideComponent::OnUnequip()
{
    m_weapon->PlayerMovement->SetSpeedOverride(NoOverride);
}
