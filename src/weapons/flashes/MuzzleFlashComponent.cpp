/*
 * Plays a particle effect at the weapon's muzzle, set off either by the weapon's action or by the
 * fire events of its animations. Init settles the place and the particle player; equipping then
 * loads that player with the place and with a prefab from the ammunition or from the weapon's own
 * setting. Both triggers end in Play, which drops a flash that follows too soon on the last, while
 * OnUpdate runs down the timer it goes by.
 */
#include "weapons/flashes/MuzzleFlashComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticlePlayer.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/models/WeaponAnimations.h"

using engine::SceneObject;

void MuzzleFlashComponent::Describe(engine::TypeBuilder<MuzzleFlashComponent>& type)
{
    type.Field("m_muzzleFlashPrefab", &MuzzleFlashComponent::m_muzzleFlashPrefab)
        .Field("m_muzzleFlashLocator", &MuzzleFlashComponent::m_muzzleFlashLocator)
        .Field("m_particlePlayer", &MuzzleFlashComponent::m_particlePlayer)
        .Field("m_triggerEvent", &MuzzleFlashComponent::m_triggerEvent)
        .Field("m_ammoOverrideOptions", &MuzzleFlashComponent::m_ammoOverrideOptions)
        .Field("m_minTimeBetweenEffects", &MuzzleFlashComponent::m_minTimeBetweenEffects)
        .Field("m_followPlayerModelsRotation", &MuzzleFlashComponent::m_followPlayerModelsRotation);
}

void MuzzleFlashComponent::FindLocator(const WeaponBehaviour& weapon)
{
    // A locator that is already set wins over the tag, so once an early call has found the node,
    // the call in Init changes nothing.
    if (!m_muzzleFlashLocator)
        m_muzzleFlashLocator = weapon.WeaponModel->FindBelowByTag("MuzzleFlashLocater");
}

void MuzzleFlashComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    if (weapon)
        FindLocator(*weapon);
    Super::Init(weapon, data);
    // ParticlePlayerOfAttack goes through m_weapon and not the argument, so m_weapon must be set
    // by this point.
    if (weapon && !m_particlePlayer)
        m_particlePlayer = ParticlePlayerOfAttack();
    WeaponAnimations* animations = GetComponent<WeaponAnimations>();
    if (m_triggerEvent != TriggerEvent::OnFireAnimEvent || !animations)
        return;
    for (engine::Event<>* fired : {&animations->FireEvent, &animations->FireAutomatic})
    {
        // Removing first keeps a single subscription when Init runs again; otherwise one shot
        // would trigger the flash twice.
        fired->Remove(this, &MuzzleFlashComponent::TriggerMuzzleFlash);
        fired->Add(this, &MuzzleFlashComponent::TriggerMuzzleFlash);
    }
}

ParticlePlayer* MuzzleFlashComponent::ParticlePlayerOfAttack() const
{
    return m_weapon->PlayerAttack->GetComponent<ParticlePlayer>();
}

SceneObject* MuzzleFlashComponent::GetMuzzleflashPrefab() const
{
    const auto muzzleEffectOf = [](const AmmoDefinition* ammo) { return ammo ? ammo->m_muzzleEffect.get() : nullptr; };
    SceneObject* effect = nullptr;
    if (m_weapon && m_ammoOverrideOptions == AmmoOverride::All)
        effect = m_weapon->Ammo->MuzzleEffect();
    else if (m_weapon && m_ammoOverrideOptions == AmmoOverride::AmmoPerksOnly)
        effect = muzzleEffectOf(m_weapon->Ammo->WeaponBoostAmmo());
    else if (m_weapon && m_ammoOverrideOptions == AmmoOverride::PermanentAmmoOnly)
        effect = muzzleEffectOf(m_weapon->Ammo->WeaponPermanentAmmo());
    // Ammunition that brings no effect, or the lack of a weapon, falls back to the weapon's own
    // prefab, which may itself be null.
    return effect ? effect : m_muzzleFlashPrefab.get();
}

void MuzzleFlashComponent::Load(ParticlePlayer& player, SceneObject* playPoint, SceneObject* prefab)
{
    player.SetPlayPoint(playPoint);
    player.SetParticlePrefab(prefab);
    player.Init();
}

// The player may be the one on PlayerAttack, which other weapons can load too, so this has to run
// at each equip and not just once.
void MuzzleFlashComponent::LoadMuzzleEffect()
{
    if (MuzzleFlashLocator() && m_particlePlayer)
        Load(*m_particlePlayer, m_muzzleFlashLocator.get(), GetMuzzleflashPrefab());
}

void MuzzleFlashComponent::WeaponAction(bool)
{
    if (m_triggerEvent == TriggerEvent::OnWeaponAction)
        TriggerMuzzleFlash();
}

void MuzzleFlashComponent::TriggerMuzzleFlash()
{
    Play(m_particlePlayer.get());
}

void MuzzleFlashComponent::Play(ParticlePlayer* player)
{
    // A flash that comes too soon is dropped, not put off, and does not restart the timer. With a
    // minimum of 0.1 s, a trigger 0.05 s after the last flash shows nothing.
    if (Utils::IsTimerRunning(m_currentTime) || !player)
        return;
    const FreeAimingModeNoSnapping* freeAim =
        m_followPlayerModelsRotation && m_weapon ? m_weapon->PlayerAttack->FreeAim() : nullptr;
    if (freeAim)
        player->PlayParticleEffectRotated(freeAim->CurrentAngle());
    else
        player->PlayParticleEffect();
    m_currentTime = m_minTimeBetweenEffects;
}

void MuzzleFlashComponent::OnUpdate()
{
    Utils::UpdateTimer(m_currentTime, engine::Time::Delta());
}
