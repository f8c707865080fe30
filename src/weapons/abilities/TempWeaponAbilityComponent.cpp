/*
 * Puts up a button for the EquipTempWeaponComponent on the same object: a press goes straight to
 * it, and its availability, together with the weapon's rounds, decides whether the button is
 * offered.
 */
#include "weapons/abilities/TempWeaponAbilityComponent.h"

#include "weapons/abilities/EquipTempWeaponComponent.h"

bool TempWeaponAbilityComponent::SecondaryFireAvailable()
{
    return m_weapon && HasRounds() && GetComponent<EquipTempWeaponComponent>()->IsAvailable();
}

void TempWeaponAbilityComponent::TriggerSecondaryFire()
{
    GetComponent<EquipTempWeaponComponent>()->ActivateWeaponOnClick();
}

void TempWeaponAbilityComponent::RefreshHUD(bool active)
{
    m_shown = active;
    RefreshIcon(active);
}

void TempWeaponAbilityComponent::OnUpdate()
{
    // m_shown is the state last passed to RefreshHUD, so the button is touched only when
    // availability has changed.
    if (IsInHand() && SecondaryFireAvailable() != m_shown)
        ShowAvailability();
}
