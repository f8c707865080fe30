#include "weapons/flashes/AlternatingMuzzleFlashComponent.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/ParticlePlayer.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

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
    if (m_locatorsMatchClipSize)
        return m_weapon->GetComponent<AmmoComponent>()->AmmoPerClip() - m_weapon->AmmoCount();
    return m_weapon->AmmoCount() % 2;
}

engine::SceneObject* AlternatingMuzzleFlashComponent::MuzzleFlashLocator() const
{
    const size_t index = static_cast<size_t>(MuzzleFlashIndex());
    return index < m_muzzleFlashLocators.size() ? m_muzzleFlashLocators[index].get() : nullptr;
}

void AlternatingMuzzleFlashComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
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
    m_particlePlayer->SetPlayPoint(MuzzleFlashLocator());
}
