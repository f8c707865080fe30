/*
 * Counts the shots of a burst and starts the cooldown when it is full or released early.
 */
#include "weapons/firing/BurstComponent.h"

#include "weapons/WeaponBehaviour.h"
#include "weapons/firing/FiringData.h"

const BurstData& BurstComponent::Data() const
{
    return DataAs<BurstData>();
}

bool BurstComponent::InBurst() const
{
    return m_burstShotsFired >= 1 && m_weapon->AmmoCount() > 0;
}

void BurstComponent::EndBurst()
{
    m_weapon->StartCooldown();
    m_burstShotsFired = 0;
}

void BurstComponent::WeaponAction(bool)
{
    m_weapon->SetCooldownTimer(Data().m_burstCooldown);
    if (++m_burstShotsFired >= Data().m_burstShots)
        EndBurst();
}

bool BurstComponent::CanReleaseTrigger()
{
    // With 5 shots and a minimum of 2, release is refused after the first and allowed from the
    // second, if shots may vary.
    return !InBurst() || (Data().CanVaryShots() && m_burstShotsFired >= Data().m_minBurstShots);
}

void BurstComponent::ActionReleased()
{
    if (InBurst())
        EndBurst();
}
