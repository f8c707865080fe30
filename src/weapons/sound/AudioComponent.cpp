/*
 * Turns the callbacks of a weapon into sound events. Init builds the event prefix, and the other
 * methods add a suffix to it, so Init has to come first. PlayAudio drops an event while no level
 * is loaded or a cutscene plays, whereas StopAudio has no such check, so a running sound can be
 * ended at such times too. Shots take one of two paths: a motor, whose current event is remembered
 * so that it can be stopped, or shot and shot-end events steered by m_firing.
 */
#include "weapons/sound/AudioComponent.h"

#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "zombies/DamageInfo.h"

void AudioData::Describe(engine::TypeBuilder<AudioData>& type)
{
    type.Field("m_audioIDOverride", &AudioData::m_audioIDOverride)
        .Field("m_loopShotAudio", &AudioData::m_loopShotAudio);
}

const engine::Type& AudioData::GetComponentType() const
{
    return AudioComponent::StaticType();
}

void AudioComponent::Describe(engine::TypeBuilder<AudioComponent>& type)
{
    type.Field("m_hasImpactEffect", &AudioComponent::m_hasImpactEffect)
        .Field("m_hasCriticalImpactEffect", &AudioComponent::m_hasCriticalImpactEffect)
        .Field("m_avoidAllZombieInpactEffects", &AudioComponent::m_avoidAllZombieInpactEffects)
        .Method("TriggerAudio", &AudioComponent::TriggerAudio)
        .Method("StopTriggeredAudio", &AudioComponent::StopTriggeredAudio);
}

const AudioData& AudioComponent::GetData() const
{
    // Stands in for a weapon without data: no override and no looped shots. It is static because a
    // reference to it is returned.
    static const AudioData Default;
    return m_data ? static_cast<const AudioData&>(*m_data) : Default;
}

void AudioComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    const WeaponDefinition& definition = m_weapon->Definition();
    const std::string& name = GetData().m_audioIDOverride;
    // A weapon named Saw without an override gets SFX/Weapon/Saw/Shot as its shot event.
    m_eventPrefix = "SFX/Weapon/" + (name.empty() ? definition.Name() : name);
    m_shotEvent = GetFormattedAudio("Shot");
    m_shotEndEvent = GetFormattedAudio("ShotEnd");
    m_isEngineMelee =
        definition.m_class == WeaponClass::MOTORIZED && definition.m_specialClass == WeaponSpecialClass::ENGINE_MELEE;
    // The flag is shared by all weapons, so the Init of any one mutes the Equip sound of the
    // others until PlayInitialEquipSound runs.
    s_initialEquipPlayed = false;
    m_animator = GetComponentInParents<engine::Animator>();
    auto& interrupted = m_weapon->PlayerAttack->OnReloadInterruptEvent;
    // Removed before it is added, so that a repeated Init does not leave two subscriptions.
    interrupted.Remove(this, &AudioComponent::OnReloadInterrupt);
    interrupted.Add(this, &AudioComponent::OnReloadInterrupt);
}

bool AudioComponent::IsRunCompleted()
{
    const auto& run = GameContext::Instance()->GameModeManager;
    // Without a game mode manager the run counts as not completed.
    return run && run->m_runCompleted;
}

// Playing

std::string AudioComponent::GetFormattedAudio(std::string_view postFix) const
{
    return StringUtils::Format("{0}/{1}", m_eventPrefix, postFix);
}

const engine::SceneObject* AudioComponent::Source() const
{
    // Without a weapon, the sound comes from the object that moves the player.
    return m_weapon ? m_weapon->PlayerPhysics.get() : GameContext::Instance()->PlayerMovement->GetObject();
}

void AudioComponent::PlayAudio(std::string_view event)
{
    const auto game = GameContext::Instance();
    const bool inCutscene = game->CutsceneManager && game->CutsceneManager->IsPlayingCutscene();
    if (game->WorldManager && game->WorldManager->m_loaded && !inCutscene)
        Audio::PlaySoundEvent(event, Source());
}

void AudioComponent::StopAudio(std::string_view event)
{
    Audio::StopSoundEvent(event, Source());
}

void AudioComponent::TriggerAudio(std::string triggerID)
{
    PlayAudio(GetFormattedAudio(triggerID));
}

void AudioComponent::StopTriggeredAudio(std::string triggerID)
{
    StopAudio(GetFormattedAudio(triggerID));
}

void AudioComponent::TriggerAudioIndexed(std::string_view event, int index)
{
    // Goes straight to Audio, past the level and cutscene checks in PlayAudio.
    Audio::PlaySoundEventWithIndex(GetFormattedAudio(event), index, Source());
}

void AudioComponent::PlayInitialEquipSound()
{
    TriggerAudio("Pickup");
    s_initialEquipPlayed = true;
}

// Motors

void AudioComponent::PlayEngine(std::string_view postFix)
{
    // The name is kept because the motor may be playing Pickup, LoadOn or LoadOff, and StopEngine
    // has to know which.
    m_lastMeleeEvent = GetFormattedAudio(postFix);
    PlayAudio(m_lastMeleeEvent);
}

void AudioComponent::StopEngine()
{
    if (!m_lastMeleeEvent.empty())
        StopAudio(m_lastMeleeEvent);
}

// In and out of the hand

void AudioComponent::OnEquip()
{
    if (m_isEngineMelee)
        PlayEngine("Pickup");
    if (s_initialEquipPlayed)
        TriggerAudio("Equip");
}

void AudioComponent::OnUnequip()
{
    if (m_isEngineMelee)
        StopEngine();
    else if (LoopsShots())
        StopAudio(m_shotEvent);
    TriggerAudio("Holster");
}

void AudioComponent::OnPutAwayWeapon()
{
    if (m_isEngineMelee)
        StopEngine();
}

// Shots

bool AudioComponent::LoopsShots() const
{
    return m_weapon->FiringType() == WeaponFireType::AUTOMATIC && GetData().m_loopShotAudio;
}

void AudioComponent::PlayAutomaticShot(bool triggerHeld)
{
    // Looped fire starts its sound on the first call of a pull, after cutting off the tail of the
    // last one, and held calls leave it running. Without looping, each call plays a shot.
    if (LoopsShots())
    {
        if (triggerHeld)
            return;
        StopAudio(m_shotEndEvent);
    }
    PlayAudio(m_shotEvent);
}

void AudioComponent::WeaponAction(bool triggerHeld)
{
    if (m_isEngineMelee)
    {
        if (!triggerHeld)
        {
            // Stopping comes first, as PlayEngine overwrites the name that StopEngine needs.
            StopEngine();
            PlayEngine("LoadOn");
        }
    }
    else
        PlayAutomaticShot(triggerHeld);
    m_firing = true;
}

void AudioComponent::ActionReleased()
{
    if (m_isEngineMelee)
    {
        StopEngine();
        PlayEngine("LoadOff");
    }
    else
    {
        if (LoopsShots())
            StopAudio(m_shotEvent);
        // A release with no shot since the last one has no tail to play.
        if (m_firing)
            PlayAudio(m_shotEndEvent);
    }
    m_firing = false;
}

void AudioComponent::OnCantTrigger(bool wasAttacking)
{
    if (!wasAttacking)
        TriggerAudio("OutOfAmmo");
}

void AudioComponent::OnAimStart()
{
    constexpr float HalfWay = 0.5f;
    // Taking aim again before the weapon has sunk below half way stays silent: at 0.7 nothing
    // plays, at 0.3 Aim does.
    if (m_animator && m_animator->GetFloat(PlayerAnimation::PARAM_AIMING) < HalfWay)
        TriggerAudio("Aim");
}

void AudioComponent::ReloadFinished()
{
    TriggerAudio("Reload");
}

void AudioComponent::OnReloadInterrupt(WeaponBehaviour* equippedWeapon)
{
    // The event comes from the player's attack and names a weapon, so each component answers only
    // for its own. The second test keeps out a null that would equal an empty m_weapon.
    if (equippedWeapon == m_weapon.get() && equippedWeapon)
        for (const std::string& sound : equippedWeapon->Definition().m_soundsToStopOnReloadInterrupt)
            StopAudio(GetFormattedAudio(sound));
}

// Hits

void AudioComponent::PostZombieDamaged(engine::SceneObject&, const DamageInfo& damageInfo)
{
    const WeaponDefinition& weapon = m_weapon->Definition();
    if (m_avoidAllZombieInpactEffects)
        return;
    // The first match wins: a critical hit on a weapon that has only its own ordinary impact plays
    // Impact. A mounted weapon with neither effect is heard here only when it is heavy and the hit
    // kills.
    if (m_hasCriticalImpactEffect && damageInfo.isCriticalHit)
        TriggerAudio("CriticalImpact");
    else if (m_hasImpactEffect)
        TriggerAudio("Impact");
    else if (!weapon.IsMounted())
        Audio::PlaySoundEvent(damageInfo.isCriticalHit ? Audio::WeaponImpactCritical : Audio::WeaponImpact, Source());
    else if (damageInfo.fatal && weapon.m_weight == WeaponWeight::HEAVY)
        Audio::PlaySoundEvent(GetFormattedAudio("ZombieDeath"), Source());
    // Comes on top of whichever impact was chosen, even if none was.
    PlayAmmoSound();
}

void AudioComponent::PlayAmmoSound()
{
    // An ammunition name not seen before gets an empty entry, which marks it to be formatted once;
    // later hits reuse the text.
    std::string& event = m_ammoEventStringCache[m_weapon->Ammo->AmmoDefinitionName()];
    if (event.empty())
        event = StringUtils::Format("SFX/Weapon/Ammo/{0}/Shot", m_weapon->Ammo->AmmoDefinitionName());
    PlayAudio(event);
}
