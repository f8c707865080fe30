/*
 * A click swaps in the weapon with the configured index through the player's attack and starts a
 * cooldown, which each update counts down; clicks before it has run out do nothing.
 */
#include "weapons/abilities/EquipTempWeaponComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"

void EquipTempWeaponComponent::Describe(engine::TypeBuilder<EquipTempWeaponComponent>& type)
{
    type.Field("m_weaponIndex", &EquipTempWeaponComponent::m_weaponIndex)
        .Field("m_coolDown", &EquipTempWeaponComponent::m_coolDown)
        .Method("ActivateWeaponOnClick", &EquipTempWeaponComponent::ActivateWeaponOnClick);
}

void EquipTempWeaponComponent::OnUpdate()
{
    Utils::UpdateTimer(m_coolDownTimer, engine::Time::Delta());
}

void EquipTempWeaponComponent::ActivateWeaponOnClick()
{
    constexpr float Full = 1.0f;
    if (!IsAvailable())
        return;
    m_weapon->PlayerAttack->SwapToTempWeapon(m_weaponIndex, Full);
    // Counts from the click, not from when the other weapon is put away.
    m_coolDownTimer = m_coolDown;
}
