/*
 * Adds up time while a weapon may recharge and turns each full interval into a round for its clip
 * or its store. OnUpdate drives this for the equipped weapon and ProcessWhileHolstered for the
 * holstered one; both lead to UpdateState, which advances the timer or clears it. The rounds
 * themselves are kept by the weapon's AmmoComponent.
 */
#include "weapons/ammo/AmmoRechargeComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/RunState.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/ammo/AmmoRechargeData.h"

void AmmoRechargeData::Describe(engine::TypeBuilder<AmmoRechargeData>& type)
{
    type.Field("m_ammoRechargeRate", &AmmoRechargeData::m_ammoRechargeRate);
}

const engine::Type& AmmoRechargeData::GetComponentType() const
{
    return AmmoRechargeComponent::StaticType();
}

void AmmoRechargeComponent::Describe(engine::TypeBuilder<AmmoRechargeComponent>& type)
{
    type.Field("m_weaponState", &AmmoRechargeComponent::m_weaponState)
        .Field("m_ammoToRestore", &AmmoRechargeComponent::m_ammoToRestore)
        .Field("m_resetTimerOnShot", &AmmoRechargeComponent::m_resetTimerOnShot);
}

float AmmoRechargeComponent::RechargeRate() const
{
    return DataAs<AmmoRechargeData>().m_ammoRechargeRate;
}

void AmmoRechargeComponent::OnUpdate()
{
    if (m_weapon && m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get())
        UpdateState();
}

void AmmoRechargeComponent::ProcessWhileHolstered()
{
    if (m_weapon->PlayerAttack->HolsteredWeapon() == m_weapon.get())
        UpdateState();
}

void AmmoRechargeComponent::UpdateState()
{
    // Whatever stops the recharge also discards the part already waited: at 2 seconds a round, a
    // reload after 1.5 seconds means waiting the full 2 again.
    m_isRecharging = ShouldRechargeAmmo();
    if (m_isRecharging)
        UpdateRechargeTimer();
    else
        m_currentTimer = 0.0f;
}

bool AmmoRechargeComponent::ShouldRechargeAmmo() const
{
    const AmmoComponent* ammo = m_weapon->AmmoComponent();
    // A rate of 0 or less has to be turned away here, because the loop in UpdateRechargeTimer
    // subtracts the rate and would not come to an end.
    if (!ammo || RechargeRate() <= 0.0f || m_weapon->Reloading() || !Utils::IsPlayerActive())
        return false;
    const bool full = m_ammoToRestore == AmmoLocation::Stored ? ammo->AmmoStored() >= ammo->ModifiedMaxStoredAmmo()
                                                              : ammo->AmmoCount() >= ammo->AmmoPerClip();
    if (full)
        return false;
    switch (m_weaponState)
    {
    case WeaponState::Equipped:
        return m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get();
    case WeaponState::Holstered:
        return m_weapon->PlayerAttack->HolsteredWeapon() == m_weapon.get();
    case WeaponState::Any:
        break;
    }
    return true;
}

void AmmoRechargeComponent::UpdateRechargeTimer()
{
    m_currentTimer += engine::Time::Delta();
    int rounds = 0;
    // A long frame may bring several rounds, and the rest is carried over: at 0.5 seconds a round,
    // 1.2 seconds give two rounds and leave 0.2.
    for (; m_currentTimer >= RechargeRate(); ++rounds)
        m_currentTimer -= RechargeRate();
    IncrementAmmo(rounds);
}

void AmmoRechargeComponent::IncrementAmmo(int amount)
{
    m_weapon->AmmoComponent()->IncrementAmmo(amount, true, m_ammoToRestore == AmmoLocation::Stored);
    // The amount is 0 in frames where no interval ran out, so the event waits for a real round.
    if (amount >= 1 && OnAmmoIncrement.Raise())
        m_weapon->PlayerAttack->OnExternalAmmoRecieved(*m_weapon);
}

void AmmoRechargeComponent::WeaponAction(bool)
{
    if (!m_resetTimerOnShot)
        return;
    m_currentTimer = 0.0f;
    OnTimerReset.Raise();
}
