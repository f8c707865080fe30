#pragma once

#include "content/challenges/ChallengeDefinition.h"
#include "game/pools/GameObjectPool.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/abilities/SecondaryFireComponent.h"

#include <string_view>

class AudioComponent;
class BloodCameraEffectComponent;
class ProjectileBehaviour;

/// The way of one missile of a swarm.
struct SwarmLaunchElementData
{
    ENGINE_RECORD(SwarmLaunchElementData)

    float m_guideDelay = 0.0f;                           // seconds straight ahead
    float m_launchDelay = 0.0f;                          // seconds before that
    float m_flightTime = 0.0f;                           // seconds between the climb and the fall
    engine::Vector3 m_direction;                         // degrees; where it turns as it climbs
    engine::Ref<engine::SceneObject> m_locator;          // where it leaves the weapon
    engine::Vector3 m_strikeDistance{3.0f, 0.0f, 20.0f}; // from the player, as it begins to fall
};

/// Fires the whole clip at once. The missiles climb out of sight, and come down ahead of the player; they do so also
/// when the weapon has been put away. Where they kill many, it rains pieces.
class SwarmRocketsAbilityComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(SwarmRocketsAbilityComponent, SecondaryFireComponent)

public:
    static constexpr std::string_view WarningAudioID = "SpecialAttackWarning";
    static constexpr std::string_view ReturnAudioID = "SpecialAttackReturn";

    /// The launch. Called by the clip of the special attack.
    void OnAnimationEnded();
    /// Before Init.
    void SetProjectilePrefab(engine::SceneObject* prefab) { m_projectilePool.m_prefab = prefab; }
    /// Until its last missile is down, or it has killed enough.
    bool LaunchUnderway() const { return m_launchUnderway; }
    // Once for each swarm
    void TriggerWarningAudio();
    void TriggerReentryAudio();

    bool SecondaryFireAvailable() override;
    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnInitialEquip() override { ActionReleased(); }
    void ReloadFinished() override;
    void ActionReleased() override;
    bool CanThrowGrenade() override;

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using Missile = engine::Ref<ProjectileBehaviour>;

    engine::Routine Fly(size_t index);
    ProjectileBehaviour* TakeMissile(size_t index);
    engine::Routine Guide(Missile missile, float speed, float seconds) const;
    engine::Routine Climb(Missile missile, engine::Quaternion heading) const;
    engine::Routine Fall(Missile missile, engine::Vector3 strikeDistance) const;
    void CountDetonation();
    engine::Routine ReloadLater();
    engine::Routine PutAwayLater();

    void OnZombiesExploded(const WeaponTargets& killed, ChallengeDefinition::ChallengeDamageSource source,
                           WeaponBehaviour* weapon);
    engine::Routine RainGiblets();
    void ShowLoaded();

    GameObjectPool m_projectilePool;
    engine::Ref<AudioComponent> m_audioComponent;
    std::vector<SwarmLaunchElementData> m_launchData; // as many as the clip holds
    float m_acceleration = 5.0f;                      // metres a second, gained with each frame
    float m_jumpSpeed = 2.0f;                         // metres a second
    float m_jumpHeight = 10.0f;                       // metres, in the world
    float m_strikeDownHeight = 15.0f;                 // metres above the player; the fall takes half a second
    float m_maxAngleChange = 30.0f;                   // degrees a second
    int m_minNumberOfKills = 5;                       // for the rain
    engine::Vector3 m_particleSystemSpawnPoint;       // of the rain, from the player
    ParticleEffectPool m_gibletPSPool;
    ParticleEffectPool m_cameraEffectPool;
    float m_cameraEffectDelay = 0.0f;   // seconds after the rain begins
    float m_autoWeaponSwapDelay = 1.5f; // seconds after the launch
    float m_reloadDelay = 1.5f;         // the same

    engine::Ref<BloodCameraEffectComponent> m_cameraEffectComponent;
    engine::Ref<engine::SceneObject> m_PSParent; // where the rain falls
    int m_shownMissiles = -1;                    // on its button

    // The latest swarm
    int m_missilesLaunched = 0;
    int m_detonationsCount = 0;
    int m_killCount = 0;
    bool m_launchUnderway = false;
    bool m_warningAudoTriggered = false;
    bool m_reentryAudoTriggered = false;
};
