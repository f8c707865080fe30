/*
 * Keeps an attack going until the tank has fallen to a target amount. WeaponAction notes the
 * amounts at which the attack began and the trigger was last held, TargetAmount works out from
 * them where to stop, and OnLateUpdate compares that with the tank. Stop makes the state idle
 * again, which lets CanReleaseTrigger say yes.
 */
#include "weapons/firing/IntervalTriggerComponent.h"

#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/firing/FiringData.h"

#include <algorithm>
#include <cmath>

namespace
{

float WholeIntervals(float amount, float interval)
{
    // 7.5 with an interval of 2 gives 6, and 6 stays 6.
    return amount - std::fmod(amount, interval);
}

} // namespace

const IntervalTiggerData& IntervalTriggerComponent::Data() const
{
    return DataAs<IntervalTiggerData>();
}

AmmoComponent* IntervalTriggerComponent::Ammunition() const
{
    return m_weapon ? m_weapon->AmmoComponent() : nullptr;
}

void IntervalTriggerComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_attackState = AttackState::Idle;
}

void IntervalTriggerComponent::WeaponAction(bool)
{
    const float amount = Ammunition()->AmmoExcact();
    const bool held = m_weapon->AttackInputDown();
    if (!IsAttacking())
        m_startingAmmo = amount;
    m_attackState = held ? AttackState::AttackingDown : AttackState::AttackingUp;
    // While the trigger is held this follows the tank down; afterwards it keeps the last held
    // amount. An attack that starts with the trigger already up takes its first amount instead.
    if (held || m_previousAmmo == Nothing)
        m_previousAmmo = amount;
}

float IntervalTriggerComponent::TargetAmount(float amount) const
{
    const float interval = Data().m_attackTimeInterval;
    switch (Data().m_intervalType)
    {
    case IntervalTiggerData::IntervalType::MinimalAmountFired:
        // While the trigger is held the target lies below zero, so only an empty tank ends the
        // attack. After release, one begun at 10 with an interval of 2 runs down to 8, or stops at
        // once if the tank is already lower.
        return m_attackState == AttackState::AttackingUp ? m_startingAmmo - interval : Nothing;
    case IntervalTiggerData::IntervalType::ExtendAfterTriggerRelease:
        return std::max(0.0f, m_previousAmmo - interval);
    case IntervalTiggerData::IntervalType::NextModulusAfterRelease:
    {
        const float whole = WholeIntervals(m_previousAmmo, interval);
        // From 7.5 with an interval of 2 the target is 6. An amount already on a multiple, such as
        // 6, has to go a whole step further, to 4.
        return whole != m_previousAmmo ? whole : whole - interval;
    }
    }
    return amount;
}

void IntervalTriggerComponent::OnLateUpdate()
{
    AmmoComponent* ammo = Ammunition();
    if (!IsAttacking() || !ammo)
        return;
    const float amount = ammo->AmmoExcact();
    const float target = TargetAmount(amount);
    if (target < amount && amount > 0.0f)
        return;
    Stop();
    // A frame can spend more than was left to the target, so a tank at 5.9 is put back to exactly
    // 6.
    if (Data().m_intervalType == IntervalTiggerData::IntervalType::NextModulusAfterRelease)
        ammo->SetAmmoExcact(target);
}

void IntervalTriggerComponent::Stop()
{
    m_attackState = AttackState::Idle;
    m_previousAmmo = Nothing;
    m_startingAmmo = Nothing;
}

void IntervalTriggerComponent::ActionReleased()
{
    // Unequipping comes through here too. The part of an interval still in the tank is given up:
    // 7.5 with an interval of 2 becomes 6.
    Stop();
    AmmoComponent* ammo = Ammunition();
    if (ammo && Data().m_intervalType == IntervalTiggerData::IntervalType::NextModulusAfterRelease)
        ammo->SetAmmoExcact(WholeIntervals(ammo->AmmoExcact(), Data().m_attackTimeInterval));
}
