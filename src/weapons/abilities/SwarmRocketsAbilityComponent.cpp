/*
 * Fires the whole clip as a salvo of missiles that climb and then come down around the player.
 * TriggerSecondaryFire starts the arms' animation, and OnAnimationEnded resets the counters,
 * starts one Fly routine per round and empties the clip. Fly takes its missile through Guide,
 * Climb and Fall to the detonation. Meanwhile OnZombiesExploded adds up the kills while
 * m_launchUnderway holds, and enough of them start RainGiblets. Reload, weapon change and button
 * follow the clip's count.
 */
#include "weapons/abilities/SwarmRocketsAbilityComponent.h"

#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/impacts/BloodCameraEffectComponent.h"
#include "weapons/projectiles/ExplosiveProjectileComponent.h"
#include "weapons/projectiles/FlightAudioProjectileComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "weapons/projectiles/TrailProjectileComponent.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieDamage.h"

#include <utility>

using engine::Quaternion;
using engine::Time;
using engine::Vector3;

namespace
{

constexpr int MissilesInPool = 12; // three salvos

void Shift(engine::Component& missile, const Vector3& way)
{
    missile.Transform().SetPosition(missile.Transform().Position() + way);
}

// Trail and sound are both optional, and start only when Guide is over.
void Ignite(ProjectileBehaviour& missile)
{
    if (auto* trail = missile.GetComponent<TrailProjectileComponent>())
        trail->LaunchProjectile();
    if (auto* sound = missile.GetComponent<FlightAudioProjectileComponent>())
        sound->LaunchProjectile();
}

} // namespace

void SwarmLaunchElementData::Describe(engine::TypeBuilder<SwarmLaunchElementData>& type)
{
    type.Field("m_guideDelay", &SwarmLaunchElementData::m_guideDelay)
        .Field("m_launchDelay", &SwarmLaunchElementData::m_launchDelay)
        .Field("m_flightTime", &SwarmLaunchElementData::m_flightTime)
        .Field("m_direction", &SwarmLaunchElementData::m_direction)
        .Field("m_locator", &SwarmLaunchElementData::m_locator)
        .Field("m_strikeDistance", &SwarmLaunchElementData::m_strikeDistance);
}

void SwarmRocketsAbilityComponent::Describe(engine::TypeBuilder<SwarmRocketsAbilityComponent>& type)
{
    using Self = SwarmRocketsAbilityComponent;
    type.Field("m_projectilePool", &Self::m_projectilePool)
        .Field("m_audioComponent", &Self::m_audioComponent)
        .Field("m_launchData", &Self::m_launchData)
        .Field("m_acceleration", &Self::m_acceleration)
        .Field("m_jumpSpeed", &Self::m_jumpSpeed)
        .Field("m_jumpHeight", &Self::m_jumpHeight)
        .Field("m_strikeDownHeight", &Self::m_strikeDownHeight)
        .Field("m_maxAngleChange", &Self::m_maxAngleChange)
        .Field("m_minNumberOfKills", &Self::m_minNumberOfKills)
        .Field("m_particleSystemSpawnPoint", &Self::m_particleSystemSpawnPoint)
        .Field("m_gibletPSPool", &Self::m_gibletPSPool)
        .Field("m_cameraEffectPool", &Self::m_cameraEffectPool)
        .Field("m_cameraEffectDelay", &Self::m_cameraEffectDelay)
        .Field("m_autoWeaponSwapDelay", &Self::m_autoWeaponSwapDelay)
        .Field("m_reloadDelay", &Self::m_reloadDelay)
        .Method("OnAnimationEnded", &Self::OnAnimationEnded);
}

void SwarmRocketsAbilityComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Returning here keeps the pools from being set up again and the kill handler from being added
    // again.
    if (m_PSParent) // the model served another weapon before
        return;
    m_cameraEffectComponent = GetComponent<BloodCameraEffectComponent>();
    m_PSParent = engine::SceneObject::Create("GibletRainParent");
    m_projectilePool.Initialise(MissilesInPool);
    m_gibletPSPool.Initialise(m_PSParent.get());
    m_cameraEffectPool.Initialise(m_PSParent.get());
    GameContext::Instance()->ZombieDamage->OnZombiesExploded.Add(this,
                                                                 &SwarmRocketsAbilityComponent::OnZombiesExploded);
}

void SwarmRocketsAbilityComponent::OnDestroy()
{
    m_gibletPSPool.Cleanup();
    m_cameraEffectPool.Cleanup();
}

// The launch

bool SwarmRocketsAbilityComponent::SecondaryFireAvailable()
{
    // Unlimited ammo does not help an empty clip, as the missiles come from the clip alone.
    return Super::SecondaryFireAvailable() && m_weapon->AmmoCount() > 0;
}

void SwarmRocketsAbilityComponent::TriggerSecondaryFire()
{
    PlaySpecialAttack();
    // The charge is kept, so the clip's count is what limits the ability.
    m_abilityActive = true;
    ShowAvailability();
}

void SwarmRocketsAbilityComponent::OnAnimationEnded()
{
    const auto game = GameContext::Instance();
    // Noted before the clip is emptied below, as the later steps count against it. A clip of 4
    // starts Fly(0) to Fly(3) and then takes 4 rounds away.
    m_missilesLaunched = m_weapon->AmmoCount();
    m_detonationsCount = 0;
    m_killCount = 0;
    // An empty clip starts no missile whose detonation could end the launch, so the launch does
    // not begin.
    m_launchUnderway = m_missilesLaunched > 0;
    m_warningAudoTriggered = false;
    m_reentryAudoTriggered = false;
    // WorldManager runs the routines, since the flight goes on whatever weapon is in hand by then.
    for (int i = 0; i < m_missilesLaunched; ++i)
        game->WorldManager->StartRoutine(Fly(static_cast<size_t>(i)));

    m_weapon->AmmoComponent()->IncrementAmmo(-m_missilesLaunched, true, false);
    game->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_AMMO_COUNT, 0);
    ShowAvailability();
    game->WorldManager->StartRoutine(ReloadLater());
    if (m_weapon->AmmoStored() < 1)
        game->WorldManager->StartRoutine(PutAwayLater());
}

engine::Routine SwarmRocketsAbilityComponent::ReloadLater()
{
    co_await engine::Seconds(m_reloadDelay);
    // Asked after the wait, because the player may have changed weapons or begun to reload in the
    // meantime.
    if (IsInHand() && !m_weapon->Reloading())
        m_weapon->CheckForReload();
}

engine::Routine SwarmRocketsAbilityComponent::PutAwayLater()
{
    co_await engine::Seconds(m_autoWeaponSwapDelay);
    if (IsInHand())
        m_weapon->CheckWeaponFinished();
}

// One missile

engine::Routine SwarmRocketsAbilityComponent::Fly(size_t index)
{
    // No missile comes for a round beyond m_launchData or when the pool gives none; the count
    // below still has to include it, or the launch would not end.
    if (const Missile missile = TakeMissile(index))
    {
        // A reference kept across the waits, so m_launchData must not change while missiles are in
        // the air.
        const SwarmLaunchElementData& way = m_launchData[index];
        const float speed = m_weapon->PlayerMovement->Speed();
        missile->Transform().SetPosition(way.m_locator->Transform().Position());
        missile->Transform().SetRotation(Quaternion::Identity());
        if (way.m_launchDelay > 0.0f)
            co_await engine::Seconds(way.m_launchDelay);
        co_await Guide(missile, speed, way.m_guideDelay);
        Ignite(*missile);
        co_await Climb(missile, Quaternion::Euler(way.m_direction));
        TriggerWarningAudio();
        co_await engine::Seconds(way.m_flightTime);
        TriggerReentryAudio();
        co_await Fall(missile, way.m_strikeDistance);
        missile->Detonate();
    }
    // Comes after Detonate, so kills reported during the last blast still fall within the launch.
    CountDetonation();
}

ProjectileBehaviour* SwarmRocketsAbilityComponent::TakeMissile(size_t index)
{
    if (index >= m_launchData.size())
    {
        engine::Log::Error("The clip of " + Name() + " holds more missiles than its m_launchData has entries");
        return nullptr;
    }
    ProjectileBehaviour* missile = ProjectileBehaviour::TakeFrom(m_projectilePool, m_weapon.get(), Name());
    // A missile from the pool may have served before, so weapon and damage are set anew on each
    // take, the damage from the weapon's current level.
    if (auto* payload = missile ? missile->GetComponent<ExplosiveProjectileComponent>() : nullptr)
    {
        payload->SetWeaponBehaviour(m_weapon.get());
        payload->SetDamageOverride(
            static_cast<float>(m_weapon->LevelDefinition().m_componentLoader.m_targetDamageData.m_damage));
    }
    return missile;
}

engine::Routine SwarmRocketsAbilityComponent::Guide(Missile missile, float speed, float seconds) const
{
    // The end is fixed in level time on entry; a delay of zero skips the loop. The missile moves
    // along the world's forward axis, not its own.
    for (const float end = Time::Level() + seconds; Time::Level() < end;)
    {
        Shift(*missile, Vector3::Forward() * speed * Time::Delta());
        if (Time::Delta() > 0.0f) // not in a pause
            speed += m_acceleration;
        co_await engine::NextFrame();
    }
}

engine::Routine SwarmRocketsAbilityComponent::Climb(Missile missile, Quaternion heading) const
{
    while (missile->Transform().Position().y < m_jumpHeight)
    {
        auto& place = missile->Transform();
        // The turn is limited per frame: with m_maxAngleChange at 90 and a frame of 0.02 s, it is
        // at most 1.8.
        place.SetRotation(engine::RotateTowards(place.Rotation(), heading, m_maxAngleChange * Time::Delta()));
        // The player's present speed is added, so the missiles keep pace with a run.
        Shift(*missile,
              (place.Forward() * m_jumpSpeed + Vector3::Forward() * m_weapon->PlayerMovement->Speed()) * Time::Delta());
        co_await engine::NextFrame();
    }
}

engine::Routine SwarmRocketsAbilityComponent::Fall(Missile missile, Vector3 strikeDistance) const
{
    constexpr float BurstHeight = 1.0f; // metres
    const auto player = [this] { return m_weapon->PlayerPhysics->Transform().Position(); };
    // The place is fixed once, when the fall begins; afterwards just the player's height is
    // followed.
    missile->Transform().SetPosition(player() + strikeDistance + Vector3::Up() * m_strikeDownHeight);
    missile->Transform().SetRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
    while (missile->Transform().Position().y > player().y + BurstHeight)
    {
        // The speed is twice the drop height per second, so a fall takes just under half a second.
        // From 50 m above a player who stays level, with no vertical strike distance, it is 49 /
        // 100 = 0.49 s.
        Shift(*missile, Vector3::Up() * (-2.0f * m_strikeDownHeight * Time::Delta()));
        co_await engine::NextFrame();
    }
}

void SwarmRocketsAbilityComponent::CountDetonation()
{
    // Rounds that found no missile count too. Of 4 launched, the fourth to finish closes the
    // launch, and later kills are ignored.
    if (++m_detonationsCount == m_missilesLaunched)
        m_launchUnderway = false;
}

void SwarmRocketsAbilityComponent::TriggerWarningAudio()
{
    // The exchange returns the old value while setting the new, so just the first missile of a
    // launch sounds the warning; OnAnimationEnded resets the flag.
    if (!std::exchange(m_warningAudoTriggered, true) && m_audioComponent)
        m_audioComponent->TriggerAudio(std::string(WarningAudioID));
}

void SwarmRocketsAbilityComponent::TriggerReentryAudio()
{
    if (!std::exchange(m_reentryAudoTriggered, true) && m_audioComponent)
        m_audioComponent->TriggerAudio(std::string(ReturnAudioID));
}

// What comes of it

void SwarmRocketsAbilityComponent::OnZombiesExploded(const WeaponTargets& killed,
                                                     ChallengeDefinition::ChallengeDamageSource,
                                                     WeaponBehaviour* weapon)
{
    // Kills by other weapons, or after the launch has ended, do not count.
    if (!m_launchUnderway || weapon != m_weapon.get())
        return;
    // Kills add up over the blasts: with m_minNumberOfKills at 5, blasts of 3 and 2 reach it.
    m_killCount += static_cast<int>(killed.size());
    if (m_killCount < m_minNumberOfKills)
        return;
    // Ended early, so further blasts of this salvo cannot start a second rain.
    m_launchUnderway = false;
    GameContext::Instance()->WorldManager->StartRoutine(RainGiblets());
}

engine::Routine SwarmRocketsAbilityComponent::RainGiblets()
{
    m_PSParent->Transform().SetPosition(m_weapon->PlayerPhysics->Transform().Position() + m_particleSystemSpawnPoint);
    // The parent is placed first, because the effect takes its transform on the first frame and
    // does not follow it after that.
    m_gibletPSPool.PlayEffect(*m_PSParent, ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    co_await engine::Seconds(m_cameraEffectDelay);
    if (m_cameraEffectComponent)
        m_cameraEffectComponent->PlayEffect(m_cameraEffectPool);
}

// Its button

void SwarmRocketsAbilityComponent::RefreshHUD(bool active)
{
    // The two-argument form with inputOnly leaves the mode switch alone, and does not come back to
    // this override.
    RefreshHUD(active, true);
    EnableIcon(active);
    ShowLoaded();
    AnimatePress();
}

void SwarmRocketsAbilityComponent::ShowLoaded()
{
    // Remembered so that OnUpdate redraws the count just when it changes.
    m_shownMissiles = m_weapon->AmmoCount();
    ShowCharges(m_shownMissiles, m_shownMissiles > 0);
}

void SwarmRocketsAbilityComponent::OnUpdate()
{
    if (IsInHand() && m_weapon->AmmoCount() != m_shownMissiles)
        ShowLoaded();
}

void SwarmRocketsAbilityComponent::ActionReleased()
{
    if (IsInHand())
        ShowAvailability();
}

/// The clip may hear of it only after this.
void SwarmRocketsAbilityComponent::ReloadFinished()
{
    // An empty clip with 4 rounds due in the next already shows the button as active.
    if (IsInHand())
        RefreshHUD(SecondaryFireAvailable() || m_weapon->AmmoComponent()->AmmoInNextClip() > 0);
}

bool SwarmRocketsAbilityComponent::CanThrowGrenade()
{
    return m_weapon->Reloading();
}
