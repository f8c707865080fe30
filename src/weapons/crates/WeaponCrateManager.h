#pragma once

#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"
#include "utils/random/ShuffleBag.h"
#include "weapons/crates/CrateContentChances.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Collider;
}
class CrateAudioManager;
class GrenadeAttack;
class LevelDefinition;
class LevelDefinitionHeader;
class PendingTile;
class PlayerAttack;
class PlayerProfile;
class WeaponBehaviour;
class WeaponCrate;
class ZombieManager;

/// Puts crates on the road ahead of the player, and hands out what is in them. Where they stand is decided while the
/// level loads, what they hold when they are collected: a bag, filled once, says which weapon each is for, and how much
/// is drawn by the chances of the game mode. Metres.
class WeaponCrateManager : public engine::Component
{
    ENGINE_TYPE(WeaponCrateManager, engine::Component)

public:
    using WeaponCrateSpawnSection = WeaponCrateSpawnDefinition::WeaponCrateSpawnSection;

    static constexpr float AboveAll = 100.0f; // crates are dropped from here

    /// Whom a crate is for.
    enum class WeaponCrateContentsItem : int32_t
    {
        PrimaryWeaponAmmo,
        SecondaryWeaponAmmo,
        Grenade,
    };

    /// A crate, or ammunition that lay on the road.
    engine::Event<> OnWeaponCrateCollected;
    static inline engine::Event<> WeaponCrateCollected; // crates only
    static inline engine::Event<engine::SceneObject&> WeaponCrateSpawned;
    static inline engine::Event<int> GrenadeCollected; // how many

    /// Once for each level, while it loads.
    void Init(const LevelDefinition& levelDefinition, const LevelDefinitionHeader& levelDefinitionHeader,
              WeaponCrateSpawnDefinition& weaponCrateSpawnDef);
    const WeaponCrateSpawnDefinition* SpawnDefinition() const { return m_spawnDefinition.get(); }
    const CrateAudioManager* Audio() const { return m_audio.get(); }
    uint32_t CrateSpawningLayerMask() const { return m_crateSpawningLayerMask; }
    const WeaponCrateSpawnSection* GetSectionAtZPos(float zPos) const;
    /// From 0 to 1; −1 in a section without end.
    static float GetSectionProgress(const WeaponCrateSpawnSection& section, float zPos);
    /// Names of the run's weapons: the primary, then the secondary.
    const std::vector<std::string>& WeaponCrateOptions() const { return m_weaponCrateOptions; }

    /// The player ran into it.
    void CollectWeaponCrate(engine::Collider& weaponCrateCollider);
    /// Without a crate. The index is that of the weapon in WeaponCrateOptions.
    void AwardCrateContents(const CrateContents& contents, size_t weaponOptionIndex);
    void AwardOnlyGrenadeFromContents(const CrateContents& contents);

    /// Name of the weapon that a crate carries which the world has just handed out; empty for none.
    std::string GetCrateContents(WeaponCrate& weaponCrate);
    void AddWeaponCrateSpawnVoid(const GameObjectPoolReference& spawnRef) { m_spawnVoids.push_back(spawnRef); }
    /// Moves the position to where a crate has room, beside or behind what is in the way. Tells whether it found any.
    /// The direction is that in which it leaves voids: 1 to the right, −1 to the left, 0 towards the player.
    bool FindSpawnPosNear(engine::Vector3& spawnPos, int attemptsMade = 0, float direction = 0.0f) const;
    /// The same, and further down the road where the way is too narrow there, or barred just before or behind it.
    bool FindSpawnPosFrom(engine::Vector3& spawnPos) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct PendingWeaponCrateSpawn
    {
        float m_spawnZ;
        float m_spawnXDistance; // to the right
        const WeaponCrateSpawnSection* m_spawnSection;
    };
    /// What makes crates favour a weapon.
    struct WeaponInfo
    {
        bool hasPerk = false; // special ammunition
        bool isNew = false;   // has killed nobody yet, or is forced on the player
        bool Boosted() const { return hasPerk || isNew; }
    };

    // The plan
    void PlanCrates(const LevelDefinition& level);
    void ChooseHandPlacedContents(const PendingTile& tile);
    WeaponInfo GetWeaponInfo(int slot) const;
    bool GenerateNextPendingCrate(float z, bool first);
    bool IsBeyondLastCrate(float z) const;
    void PrepareContentsBag();
    int PrimaryAmmoCrates(int ammoCrates);

    // Spawning
    float PlayerX() const;
    float PlayerZ() const;
    /// False when it has to be tried again later.
    bool SpawnPendingCrate(const PendingWeaponCrateSpawn& crate);
    void SpawnZombieGuards(const WeaponCrateSpawnSection& section, const engine::Vector3& cratePosition) const;
    const engine::SceneObject* SpawnVoidAt(const engine::Vector3& position) const;
    bool IsRoadFree(const engine::Vector3& position, float direction) const;
    float MoveBeside(const engine::SceneObject& obstacle, int attemptsMade, engine::Vector3& position) const;

    // Collecting
    std::optional<WeaponCrateContentsItem> DrawItem();
    void AwardWeapon(const WeaponCrate& crate);
    bool AwardForcedContents(WeaponCrate& crate);
    void AwardDrawnContents(WeaponCrate& crate);
    void SuccessfulCratePickup(const CrateContents& contents, const engine::SceneObject* crate,
                               size_t weaponOptionIndex);
    void AwardGrenades(const CrateContents& contents);
    void AwardSmallCrate(const WeaponBehaviour& weapon, float share);

    // Wired by the scene
    engine::Ref<engine::SceneObject> m_playerPhysics; // stands where the player is
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<GrenadeAttack> m_grenadeAttack;
    engine::Ref<ZombieManager> m_zombieManager;
    engine::Ref<CrateAudioManager> m_audio;

    int m_numGrenadesInShuffleBag = 1;
    int m_numGrenadesInShuffleBagWithBothWeaponPerks = 0;
    float m_ammoForPerkWeaponProportion = 0.6f; // share of the crates with ammunition
    float m_ammoForNewWeaponProportion = 0.6f;
    int m_numCratesToOverrideForNewWeapon = 2; // the first ones; counts down
    float m_smallAmmoCrateChanceMultiplierWithPerk = 0.5f;
    float m_smallAmmoCrateChanceMultiplierWithNewWeapon = 0.0f;
    uint32_t m_crateSpawningLayerMask = 0; // what crates can stand on, or what takes their place
    float m_noCratesEndOfLevelDistance = 200.0f;
    float m_infiniteLevelDistance = 30000.0f;
    float m_weaponCrateModelXSize = 1.3f; // from its middle
    float m_weaponCrateModelZSize = 1.3f;
    engine::Vector3 m_weaponCrateSpawnOffset{0.0f, 0.0f, 0.0f};
    float m_offsetPadding = 0.1f;
    CrateContentChances m_crateContentStory;
    CrateContentChances m_crateContentEvent;
    CrateContentChances m_crateContentDaily;

    // This level
    engine::Ref<PlayerProfile> m_playerProfile;
    engine::Ref<WeaponCrateSpawnDefinition> m_spawnDefinition;
    const CrateContentChances* m_currentCrateContents = nullptr; // of the game mode
    int m_levelLength = -1;
    std::vector<std::string> m_weaponCrateOptions;
    std::vector<std::string> m_handPlacedCrateContents; // weapons, in the order of the level; empty for other contents
    WeaponInfo m_primaryWeapon;
    WeaponInfo m_secondaryWeapon;
    float m_smallAmmoChanceMultiplier = 1.0f;
    std::vector<PendingWeaponCrateSpawn> m_pendingCrates; // the nearest first
    std::optional<ShuffleBag<std::optional<WeaponCrateContentsItem>>> m_weaponCrateContentsShuffleBag; // with crates
    bool m_spawningCrate = false;                                                                      // a planned one
    mutable std::vector<GameObjectPoolReference> m_spawnVoids;
};
