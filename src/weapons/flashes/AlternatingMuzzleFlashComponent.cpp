/*
 * Plays the flash at the current muzzle and then moves the particle player to the next one. The
 * animator picks the muzzle if there is one, otherwise the number of rounds does. LoadMuzzleEffect
 * starts the round at the first muzzle.
 */
#include "weapons/flashes/AlternatingMuzzleFlashComponent.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticlePlayer.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

#include <algorithm>

void AlternatingMuzzleFlashComponent::Describe(engine::TypeBuilder<AlternatingMuzzleFlashComponent>& type)
{
    type.Field("m_muzzleFlashLocators", &AlternatingMuzzleFlashComponent::m_muzzleFlashLocators)
        .Field("m_animator", &AlternatingMuzzleFlashComponent::m_animator)
        .Field("m_locatorsMatchClipSize", &AlternatingMuzzleFlashComponent::m_locatorsMatchClipSize);
}

int AlternatingMuzzleFlashComponent::MuzzleFlashIndex() const
{
    if (m_animator)
        return m_animator->GetBool("RightAttack") ? 1 : 0;
    // While the weapon is built, its rounds may come later.
    const AmmoComponent* rounds = m_weapon->GetComponent<AmmoComponent>();
    // Until the ammunition knows its weapon, the first muzzle stands in.
    if (!rounds || !rounds->Weapon())
        return 0;
    // With a clip of 6 and 4 rounds left the matched index is 2. Otherwise two muzzles take turns:
    // 4 rounds give 0, 3 give 1.
    return m_locatorsMatchClipSize ? rounds->AmmoPerClip() - m_weapon->AmmoCount() : m_weapon->AmmoCount() % 2;
}

// The index is negative when more rounds are loaded than the clip holds. It is raised to 0 before
// the cast, which would otherwise make it huge.
engine::SceneObject* AlternatingMuzzleFlashComponent::MuzzleFlashLocator() const
{
    if (m_muzzleFlashLocators.empty())
        return nullptr;
    // After the last round of a clip comes the first of the next.
    return m_muzzleFlashLocators[static_cast<size_t>(std::max(MuzzleFlashIndex(), 0)) % m_muzzleFlashLocators.size()]
        .get();
}

void AlternatingMuzzleFlashComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // This has to come before LoadMuzzleEffect, which sets no play point without a player.
    m_particlePlayer = ParticlePlayerOfAttack();
    LoadMuzzleEffect();
}

void AlternatingMuzzleFlashComponent::LoadMuzzleEffect()
{
    Super::LoadMuzzleEffect();
    if (!m_muzzleFlashLocators.empty() && m_particlePlayer)
        m_particlePlayer->SetPlayPoint(m_muzzleFlashLocators.front().get());
}

void AlternatingMuzzleFlashComponent::TriggerMuzzleFlash()
{
    if (!m_particlePlayer)
        return;
    m_particlePlayer->PlayParticleEffect();
    // Moving the point before playing would put this flash at the muzzle of the next shot.
    m_particlePlayer->SetPlayPoint(MuzzleFlashLocator());
}
