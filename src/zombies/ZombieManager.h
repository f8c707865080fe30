#pragma once

#include "content/levels/LevelDefinition.h"
#include "content/spawning/ProxyZombies.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"
#include "game/pools/WeightedGameObjectPool.h"
#include "graphics/models/ZombieMaterialData.h"
#include "weapons/targeting/TargeterData.h"
#include "weapons/targeting/WeaponTargetHelper.h"
#include "zombies/spawning/StaticZombiePrefabs.h"
#include "zombies/spawning/ZombieSpawnData.h"

#include <string>
#include <vector>

class LevelDefinitionHeader;
class PlayerAttack;
class PlayerDeath;
class PlayerMovement;
class WorldManager;
class ZombieAnimationManager;
class ZombieBehaviour;
class ZombieSpawner;

/// The zombies of a level. Brings them ahead of the player as the level's spawn sections say, takes away those that the
/// player has passed, and answers where they are. Metres and seconds.
///
/// Whoever wants a zombie asks for it with PushZombieForSpawn; they come a few at a time, the last asked first.
class ZombieManager : public engine::Component
{
    ENGINE_TYPE(ZombieManager, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using Vector3 = engine::Vector3;
    using Quaternion = engine::Quaternion;
    using Handles = std::vector<GameObjectPoolReference>;
    using Targets = std::vector<engine::Ref<SceneObject>>;
    using ZombieSpawnSectionPlacement = ZombieSpawnDefinition::ZombieSpawnSectionPlacement;

    /// How often zombies groan, and when.
    struct ZombieAudioConfig
    {
        ENGINE_RECORD(ZombieAudioConfig)

        float m_groanCheckFrequency = 2.0f;
        float m_groanStartVariance = 1.0f;
        float m_groanIdleChance = 0.25f;
        float m_groanAlertChance = 0.2f;
        float m_groanAttackChance = 0.3f;
        float m_groanMinDistance = 30.0f; // farther away they are silent
        float m_soundCooldown = 2.0f;
    };

    /// The zombie, and whether the hit killed it.
    engine::Event<ZombieBehaviour&, bool> OnZombieDamaged;
    engine::Event<SceneObject&> OnZombieKilled;
    engine::Event<> OnCriticalHit;
    static inline engine::Event<ZombieBehaviour&> OnZombieSpawned;
    static inline engine::Event<ZombieBehaviour&> OnZombieCreated; // for its pool

    /// Once for each level, before it is played.
    void Initialise(ProxyZombiesResource* proxyZombieResource, const LevelDefinition& levelDef,
                    const LevelDefinitionHeader& levelHeader, ZombieSpawnDefinition& zombieSpawnDefinition);
    /// Takes them anew from the game mode: they may change during the run.
    void SetupDifficultyMultipliers();

    // Spawning

    void PushZombieForSpawn(const ZombieSpawnData& zombie);
    /// At once; none when there is no place or no zombie for it.
    SceneObject* SpawnZombie(ZombieSpawnData zombie);
    /// The chances and the distance of all of them; −1 leaves them to the manager.
    struct GroupSettings
    {
        float lyingDownChance = -1.0f;
        float lyingDownStandUpDistance = -1.0f;
        float eatingChance = -1.0f;
        float alertChance = -1.0f;
    };
    /// As many as the level has room for; positions beyond that are taken off the list. Without options, whoever
    /// belongs there. Rotations and speeds may be left out.
    void SpawnZombiesAtGivenPositions(std::vector<Vector3>& positions, const std::vector<ZombieChoice>& options,
                                      const std::vector<Quaternion>& rotations, const std::vector<float>& speeds,
                                      const GroupSettings& settings);
    /// One of the options, or else whoever belongs there. Tells whether the level has room for it.
    bool SpawnHoseZombie(ZombieSpawnData zombie, const std::vector<ZombieChoice>& options);
    /// A prop with a ZombieSpawnVoid. It counts until it goes back to its pool.
    void AddZombieSpawnVoid(const GameObjectPoolReference& prop) { m_zombieSpawnVoids.push_back(prop); }
    bool IsPositionInZombieSpawnVoid(const Vector3& position);
    float HoseSpawnMultiplier() const { return m_hoseSpawnMultiplier; } // on the time between two
    float SpawnZoneMaxZombiesMultiplier() const { return m_spawnZoneZombiesMultiplier; }
    /// The one that is shown killing the player.
    SceneObject* SpawnDeathZombie(const Vector3& playerPosition);
    void SpawnCorpse(const Vector3& position, const Quaternion& rotation);
    /// Where in its gait a zombie begins, as a share: anywhere, but out of step with those who began just before.
    float DrawStep();
    /// The next zombie of the section comes at once.
    void ResetNextZombieTimer();
    /// The last placement that begins before a place on the way; none before the first.
    const ZombieSpawnSectionPlacement* GetSectionContainingZPos(float zPos) const;
    /// One that can come now. Where a class has none left, an easier one is taken.
    const ZombieDefinition* ChooseZombieDefinitionFromProxy(ZombieProxy proxy);

    // What happens to them

    void RegisterZombieDamaged(ZombieBehaviour& zombie, bool dead) { OnZombieDamaged.Raise(zombie, dead); }
    void RegisterZombieKilled(SceneObject& zombie) { OnZombieKilled.Raise(zombie); }
    void CriticalHit() { OnCriticalHit.Raise(); }
    void MoveZombieToDeadList(const SceneObject& zombie);
    /// Gives it back to its pool.
    void DestroyZombie(const SceneObject& zombie);
    void PauseZombies(bool pause);
    void StopAllZombies();
    void SetCanZombiesDetectPlayer(bool can);
    /// For good. Who is held by one is free.
    void RemoveAllZombies();

    const Handles& Zombies() const { return m_zombies; } // alive
    const Handles& DeadZombies() const { return m_deadZombies; }
    ZombieSpawnDefinition* ZombieSpawn() const { return m_zombieSpawn.get(); }
    /// Who comes for each class, with the level's own changes.
    const std::vector<SectionProxyZombies>& ProxyZombies() const { return m_proxyZombies; }
    bool ZombiesPaused() const { return m_zombiesPaused; }
    bool CanDetectPlayer() const { return m_canDetectPlayer; }

    // Who is where: living zombies and, where asked for, props that can be destroyed. Angles in degrees, full openings.
    // Those with a list empty it first, but for the trapezoids, which add to it.

    /// The box begins and ends so far ahead of its position. The nearest come first, but before them those within the
    /// inner width; props count as a little nearer than they are.
    void GetZombiesInBoxNonAlloc(Targets& results, const Vector3& boxPosition, const Quaternion& boxRotation,
                                 float boxWidth, float boxEnd, float boxStart, float boxHeight,
                                 float innerBoxWidth) const;
    Targets GetZombiesInBox(const Vector3& boxPosition, const Quaternion& boxRotation, float boxWidth, float boxEnd,
                            float boxStart, float boxHeight, float innerBoxWidth, bool zombiesOnly) const;
    /// The nearest first. Whoever was hit a moment ago counts also beyond the range.
    void GetZombiesInWedgeNonAlloc(Targets& results, const Vector3& origin, const Vector3& forward, float wedgeAngle,
                                   float wedgeRange, float wedgeHeight) const;
    Targets GetZombiesInCone(const Vector3& origin, const Vector3& forward, float coneAngle, float coneRange,
                             bool zombiesOnly) const;
    /// In no order.
    void GetZombiesInSphereNonAlloc(Targets& results, const Vector3& origin, float radius,
                                    bool includeDestructibles) const;
    Targets GetZombiesInSphere(const Vector3& origin, float radius, bool includeDestructibles) const;
    /// By shape, then from the start outwards.
    void GetZombiesInMultipleTrapezoidsNonAlloc(
        Targets& results, const Vector3& startPosition, const Quaternion& rotation,
        const std::vector<MultiTrapezoidAimingData::ShapeDefinition>& shapes) const;

    // Settings of others

    engine::Ref<SceneObject> CompanionForwardCollider;
    engine::Ref<SceneObject> GlobalTargetOverride; // what they hunt in place of the player
    const ZombieMaterialData* ExtraMaterialData = nullptr;
    std::vector<std::string> ZombieWoundGroups; // of the run's weapons
    /// Whether zombies head for where the player will be.
    bool PlayerLeading() const { return m_playerLeading; }
    void SetPlayerLeading(bool leading) { m_playerLeading = leading; }
    bool IgnoreVoidZones() const { return m_ignoreVoidZones; }
    void SetIgnoreVoidZones(bool ignore) { m_ignoreVoidZones = ignore; }

    // Settings of the level's scene

    float SpawnZDistanceFromPlayer() const { return m_spawnZDistanceFromPlayer; }
    float SpawnLyingChance() const { return m_spawnLyingChance; }
    float EatingChance() const { return m_eatingChance; }
    float EatingAlertModifier() const { return m_eatingAlertModifier; }
    float AlertTransitionSpeed() const { return m_alertTransitionSpeed; }
    float AlertTurningSpeed() const { return m_alertTurningSpeed; }
    float AlertAccelerationDuration() const { return m_alertAccelerationDuration; }
    float MinKnockbackSeparation() const { return m_minKnockbackSeparation; }
    uint32_t PinnableSurfacesLayers() const { return m_pinnableSurfacesLayers; }
    const Vector3& HeadRestriction() const { return m_headRestrictions; }
    const ZombieAudioConfig& AudioConfig() const { return m_zombieAudioConfig; }
    int MaxStaticZombies() const { return m_maxStaticZombies; }
    float StaticSpawnZDistanceFromPlayer() const { return m_staticSpawnZDistanceFromPlayer; }
    ZombieAnimationManager* ZombieAnimations() const { return m_zombieAnimations.get(); }
    SceneObject* ExplodingBarrelPrefab() const { return m_explodingBarrelPrefab.get(); }
    SceneObject* PlayerPhysics() const { return m_playerPhysics.get(); }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using Section = ZombieSpawnSection;

    struct Posture
    {
        bool lying;
        bool eating;
    };
    /// What a query may give.
    struct Candidate
    {
        SceneObject* object; // none once it was given
        float distanceSq;
    };

    // Set-up
    void MergeProxyZombies(const ProxyZombiesResource* resource, const LevelDefinition& level);
    void EaseForLosses(const WorldManager& world);
    void HardenWithGoals(const WorldManager& world);
    void FollowEventTier();
    void OnBulletFired(float noiseDistance);
    void OnExplosion();

    // Despawning
    void DropZombies();
    void DespawnPassed(Handles& zombies, float distance);

    // Spawning
    void SpawnSections();
    void SpawnNewZombie();
    void SpawnBarrel(const Section& section, float progress, const std::vector<Vector3>& positions);
    Vector3 ChooseNewZombieSpawnPosition(const Section& section, float progress, float targetZ) const;
    std::vector<Vector3> GetZombieSpawnPositions(int count, const Section& section, float progress, float targetZ,
                                                 float radius) const;
    void PopZombieForSpawn();
    static void TakeChoice(ZombieSpawnData& zombie, const ZombieChoice& choice);
    void ChooseZombieForZPos(ZombieSpawnData& zombie) const;
    bool FallBackToProxy(ZombieSpawnData& zombie);
    bool ChooseDefinition(ZombieSpawnData& zombie);
    Posture ChoosePosture(const ZombieSpawnData& zombie) const;
    void ShowState(ZombieBehaviour& zombie) const;
    void StartZombie(ZombieBehaviour& zombie, const ZombieSpawnData& data, Posture posture);
    bool HasRoom() const;

    // Static zombies
    void SpawnStaticZombies();
    void SpawnNewStaticZombie();

    // Queries
    const Handles& DestructibleProps() const;
    void FindInBox(Targets& results, const Vector3& position, const Quaternion& rotation, const TargetBox& box,
                   bool zombiesOnly) const;
    template <typename Test>
    void FindInRange(Targets& results, const Vector3& origin, float range, bool zombiesOnly,
                     const Test& liesInAngle) const;
    void AddCandidate(SceneObject& object, const Vector3& offset) const;

    // Wired by the scene
    engine::Ref<SceneObject> m_playerPhysics; // stands where the player is
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<WorldManager> m_worldManager;
    engine::Ref<ZombieSpawner> m_zombieSpawner;
    engine::Ref<ZombieAnimationManager> m_zombieAnimations;
    engine::Ref<SceneObject> m_explodingBarrelPrefab;
    engine::Ref<SceneObject> m_zombieDebugPrefrab; // shows developers what each zombie is up to
    bool m_zombieStateDebugActive = false;
    engine::Ref<ZombieMovementDefinition> m_walkerZMD; // of runners that lie or eat
    uint32_t m_zombieSpawningLayerMask = 0;            // what zombies can stand on, or what takes their place
    uint32_t m_pinnableSurfacesLayers = 0;
    WeightedGameObjectPool m_corpsePool;
    StaticZombiePrefabs m_staticZombiePrefabs;
    ZombieAudioConfig m_zombieAudioConfig;

    float m_spawnZDistanceFromPlayer = 60.0f;
    float m_despawnDistance = 1.0f; // behind the player
    float m_spawnLyingChance = 0.1f;
    float m_eatingChance = 0.05f;
    float m_eatingAlertModifier = 1.25f;     // on how far eating zombies hear
    float m_maxZombieAlertDistanceX = 10.0f; // farther aside they start standing
    float m_alertTransitionSpeed = -1.0f;    // limits of a zombie that has just noticed the player; −1: none
    float m_alertTurningSpeed = -1.0f;
    float m_alertAcceleration = -1.0f;
    float m_alertAccelerationDuration = 2.0f; // for so long
    float m_barrelZBiasDistance = 7.0f;
    float m_minZombieSeparationSq = 1.0f;
    int m_corpsePoolSize = 2;
    Vector3 m_headRestrictions; // degrees that heads turn
    float m_minKnockbackSeparation = 0.5f;
    bool m_useDoubleBoxTargeting = true;
    int m_maxStaticZombies = 60;
    float m_staticSpawnZDistanceFromPlayer = 60.0f;
    float m_despawnStaticDistance = 1.0f;
    float m_staticSpawnDelayMin = 2.0f;
    float m_staticSpawnDelayMax = -1.0f;
    float m_staticSpawnXDistanceMin = 3.0f;
    float m_staticSpawnXDistanceMax = 10.0f;
    float m_staticSpawnOnLeftChance = 0.5f;
    int m_spawnEventSize = 5;     // zombies that come in one frame
    int m_spawnEventInterval = 2; // frames

    // This level
    engine::Ref<ZombieSpawnDefinition> m_zombieSpawn;
    std::vector<SectionProxyZombies> m_proxyZombies; // only the first counts
    Handles m_zombies;
    Handles m_deadZombies;
    Handles m_staticZombies;
    Handles m_corpses;
    Handles m_zombieSpawnVoids;
    float m_spawnNextZombieTimer = -1.0f;
    float m_spawnNextStaticZombieTimer = -1.0f;
    float m_spawnNextZombieTimerMultiplier = 1.0f;
    float m_clumpChanceMultiplier = 1.0f;
    float m_hoseSpawnMultiplier = 1.0f;
    float m_spawnZoneZombiesMultiplier = 1.0f;
    float m_lastClumpSpawnPosition = 0.0f;
    float m_lastStep = 0.0f;
    bool m_despawnFrame = false; // spawning and despawning take turns
    std::vector<std::vector<ZombieSpawnData>> m_zombieSpawnStack;
    bool m_zombiesPaused = false;
    bool m_canDetectPlayer = true;
    bool m_playerLeading = true;
    bool m_ignoreVoidZones = false;

    // Kept for their memory: weapons ask in every frame.
    mutable std::vector<WeaponTargetHelper> m_tempWeaponTargetHelpers;
    mutable std::vector<Candidate> m_cachedHelpers;
    std::vector<ProxyZombieOption*> m_proxyZombieOptions;
};
