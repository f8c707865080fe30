/*
 * Handles two muzzle effects, each with its own particle player, and FireSecondary chooses which
 * one plays. DualMuzzleFlashComponent loads both together. DualMuzzleFlashDataSwapComponent loads
 * only the effect of the current mode and does so again at each swap.
 */
#include "weapons/flashes/DualMuzzleFlashComponent.h"

#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticlePlayer.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/models/CommonWeaponObjectsLocator.h"

void DualMuzzleFlashComponent::Describe(engine::TypeBuilder<DualMuzzleFlashComponent>& type)
{
    type.Field("m_secondaryMuzzleEffect", &DualMuzzleFlashComponent::m_secondaryMuzzleEffect)
        .Field("m_secondaryParticlePlayer", &DualMuzzleFlashComponent::m_secondaryParticlePlayer);
}

void DualMuzzleFlashComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // A player that is already set is kept. The search takes in inactive parents, which it would
    // otherwise pass over.
    if (!m_secondaryParticlePlayer)
        m_secondaryParticlePlayer = GetObject()->GetComponentInParents<ParticlePlayer>(engine::Inactive::Include);
    const auto* common = GetObject()->GetComponentInParents<CommonWeaponObjectsLocator>(engine::Inactive::Include);
    // The shared locator only fills a gap; one set on this component wins.
    if (!m_muzzleFlashLocator && common)
        m_muzzleFlashLocator = common->MuzzleFlashLocator;
}

void DualMuzzleFlashComponent::LoadMuzzleEffect()
{
    Super::LoadMuzzleEffect();
    LoadSecondary();
}

void DualMuzzleFlashComponent::LoadSecondary()
{
    if (m_secondaryParticlePlayer)
        Load(*m_secondaryParticlePlayer, MuzzleFlashLocator(), m_secondaryMuzzleEffect.get());
}

void DualMuzzleFlashComponent::TriggerMuzzleFlash()
{
    Play(FireSecondary ? m_secondaryParticlePlayer.get() : m_particlePlayer.get());
}

void DualMuzzleFlashDataSwapComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    // Leaves out the search through the parents, since LoadMuzzleEffect below gets the second
    // player from the attack when it is first needed.
    MuzzleFlashComponent::Init(weapon, data);
}

void DualMuzzleFlashDataSwapComponent::OnModeSwapped(bool swapped)
{
    // The flag has to change first, because LoadMuzzleEffect reads it to choose the effect.
    FireSecondary = swapped;
    LoadMuzzleEffect();
}

void DualMuzzleFlashDataSwapComponent::LoadMuzzleEffect()
{
    if (!FireSecondary)
    {
        MuzzleFlashComponent::LoadMuzzleEffect();
        return;
    }
    // The attack's player is fetched only once there is a weapon, and then kept for later swaps.
    if (m_weapon && !m_secondaryParticlePlayer)
        m_secondaryParticlePlayer = ParticlePlayerOfAttack();
    LoadSecondary();
}
