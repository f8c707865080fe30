/*
 * Fires a single shot with the secondary component set and returns to the primary set within the
 * same call. TriggerSecondaryFire() swaps, plays the attack, takes the cost, fires and swaps back,
 * so the secondary mode does not last beyond the press. Then a cooldown starts, which
 * OnLateUpdate() counts down and SecondaryFireAvailable() waits for. The cost comes either from
 * the regular rounds or from the component's own charges, as UsesRegularAmmo() decides.
 */
#include "weapons/abilities/DataSwapForSpecialAbilityComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/targeting/TargeterComponent.h"

#include <algorithm>

void DataSwapForSpecialAbilityComponent::Describe(engine::TypeBuilder<DataSwapForSpecialAbilityComponent>& type)
{
    using Self = DataSwapForSpecialAbilityComponent;
    type.Field("m_forceSwapTargeter", &Self::m_forceSwapTargeter)
        .Field("m_whipDuration", &Self::m_whipDuration)
        .Field("m_currentAmmoCount", &Self::m_currentAmmoCount)
        .Field("m_regularAmmoUsed", &Self::m_regularAmmoUsed)
        .Field("m_useRemainingClip", &Self::m_useRemainingClip)
        .Method("CooldownFinished", &Self::CooldownFinished);
}

void DataSwapForSpecialAbilityComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    // Init() can run again after charges were spent, and the maximum keeps the full count from
    // shrinking. With 3 charges at first and 1 left, max(3, 1) stays 3 and the count is filled
    // back to 3.
    m_fullAmmoCount = std::max(m_fullAmmoCount, m_currentAmmoCount);
    m_currentAmmoCount = m_fullAmmoCount;
    Super::Init(weapon, data);
}

// Called while the base class builds the secondary set, after both level definitions are known.
// True keeps the primary targeter out of that set.
bool DataSwapForSpecialAbilityComponent::SwapsTargeter() const
{
    return m_forceSwapTargeter ||
           m_secondaryWeaponLevelDefinition->m_componentLoader.m_targetingData.GetComponentType() !=
               m_primaryWeaponLevelDefinition->m_componentLoader.m_targetingData.GetComponentType();
}

bool DataSwapForSpecialAbilityComponent::SecondaryFireAvailable()
{
    return Super::SecondaryFireAvailable() && !Utils::IsTimerRunning(m_cooldownTimer) &&
           (UsesRegularAmmo() ? HasRounds() : m_currentAmmoCount > 0);
}

void DataSwapForSpecialAbilityComponent::TriggerSecondaryFire()
{
    Super::TriggerSecondaryFire();
    SwapModes();
    PlaySpecialAttack();
    Pay();
    FireOnce();
    // Must come after the shot, since FireOnce() works on whichever components the weapon holds at
    // that moment.
    SwapModes();
    m_cooldownTimer = m_whipDuration;
    ShowAvailability();
}

void DataSwapForSpecialAbilityComponent::Pay()
{
    if (UsesRegularAmmo())
    {
        SpendRounds(m_regularAmmoUsed, m_useRemainingClip);
        return;
    }
    // Spending the last charge also clears m_abilityActive.
    m_currentAmmoCount = std::max(m_currentAmmoCount - 1, 0);
    m_abilityActive = m_currentAmmoCount > 0;
}

void DataSwapForSpecialAbilityComponent::FireOnce()
{
    // Targets are refreshed just before the shot, because this set was put into the weapon only a
    // moment ago. The first targeter found is the one refreshed.
    for (const auto& component : m_weapon->WeaponComponents())
        if (auto* targeter = dynamic_cast<TargeterComponent*>(component.get()))
        {
            targeter->UpdateTargetZombies();
            break;
        }
    PlayerAttack& attack = *m_weapon->PlayerAttack;
    // Pay() has already taken the cost, so the shot itself uses no ammo.
    attack.OnZombieKilledByWeapon(m_weapon.get(),
                                  attack.GatherKills([this] { m_weapon->FireWeaponWithoutUsingAmmo(false); }));
    m_weapon->OnTriggerReleased();
    m_weapon->CheckWeaponFinished();
}

void DataSwapForSpecialAbilityComponent::OnLateUpdate()
{
    if (Utils::UpdateTimer(m_cooldownTimer, engine::Time::Delta()))
        CooldownFinished();
}

void DataSwapForSpecialAbilityComponent::OnAmmoCollected()
{
    m_currentAmmoCount = m_fullAmmoCount;
    Super::OnAmmoCollected();
}

void DataSwapForSpecialAbilityComponent::RefreshHUD(bool active)
{
    RefreshIcon(active && !m_hudIconID.empty());
    ShowCharges(m_currentAmmoCount, true);
}
