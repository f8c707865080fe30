#pragma once

#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"
#include "game/world/GroundTile.h"
#include "game/world/PropSpawnDistanceSettings.h"
#include "graphics/models/ShaderReplacer.h"

#include <memory>
#include <span>
#include <vector>

namespace engine
{
class ColourGrading;
}
class ChallengeManager;
class CompanionBehaviour;
class CompanionDefinition;
class LevelAdaptiveDifficultyManager;
class LevelGenerator;
class PlayerMovement;
class PendingPropGroup;
class PropSpawner;
class Squad;
class StoryProxyZombies;
class WeaponBehaviour;
class WeaponCrateManager;
class ZombieDamage;
class ZombieManager;

/// The world of one run. Loads the level that the menus chose, then keeps the ground and all that stands on it alive
/// around the player, and no more than that. The run goes towards +Z; distances are in metres.
class WorldManager : public engine::Component
{
    ENGINE_TYPE(WorldManager, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using PropList = std::vector<GameObjectPoolReference>;
    using PropGroups = std::span<PendingPropGroup* const>;
    using SquadEntry = LevelSquadData::SquadMemberLevelData;

    static constexpr float PropSpawnDistance = 100.0f; // ahead of the player; devices may see less far

    enum class SpawnResult
    {
        Spawned,
        NotSpawned,       // there is nothing to spawn, or it came often enough
        NotSpawnedFailed, // its pool had none left
    };

    WorldManager();
    ~WorldManager() override;

    engine::Event<> OnDestructiblePropDestroyed;
    engine::Event<SceneObject&> OnPropActivated;
    engine::Event<GroundTile&> OnGroundTileCreated;
    /// All is there, but nothing moves yet.
    engine::Event<const LevelDefinition&> OnLevelLoaded;
    /// The run begins, behind the loading screen.
    engine::Event<const LevelDefinition&, const LevelDefinitionHeader&> OnLevelInitialized;
    engine::Event<CompanionBehaviour&> OnCompanionInitialized;
    engine::Event<> OnSquadInitialized;
    /// The player sees the level.
    static inline engine::Event<> WorldManagerLoaded;

    // Ground, for whoever lays out a level

    /// All that are left of this pass, where the level has them and without their props.
    void ForceSpawnAllTiles();
    void SortGroundTiles(); // along the run
    /// Lays them end to end from 0 on.
    void FixGroundTilePositions();
    /// One that was made elsewhere; it gets its ground anew.
    void AddTile(GroundTile& tile);
    void RemoveGroundTile(GroundTile& tile);

    // Props

    const PropList& Props() const { return m_props; }
    const PropList& DestructibleProps() const { return m_destructibleProps; }
    /// On the distance at which props appear, for the present quality.
    float CurrentPropSpawnDistanceFactor() const;

    /// None when its pool is empty.
    SceneObject* SpawnProp(const SceneObject& prefab, engine::Vector3 position, const engine::Quaternion& rotation,
                           bool raycastToGround);
    /// On the ground there.
    void SpawnDestructibleProp(const SceneObject& prefab, const engine::Vector3& position);
    /// Objects that cannot be destroyed, or are already, take none.
    void DamageProp(SceneObject& object, float damage, bool fromExplosion, CompanionBehaviour* companion,
                    WeaponBehaviour* weapon);
    /// These give a prop back to its pool, and tell whether there was one. The first leaves the list of destructible
    /// props alone.
    bool RemoveProp(const SceneObject& object);
    bool RemovePropByGameObject(const SceneObject& object);
    bool PropExists(const SceneObject& object) const;
    /// Forgets those that went back to their pools, or were destroyed, without the world being told.
    void RemoveInvalidProps();

    // For laying out a level

    /// On request the prop keeps a copy of its record. It hangs below its group where that is among these.
    SpawnResult SpawnPendingProp(PendingPropData& prop, bool keepRecord = false, PropGroups groups = {});
    /// All that wait, however far away, each with its record.
    void SpawnPendingProps();
    /// Takes away the ground and all that stands on it or is about to.
    void ClearLevel();

    // Light

    /// Shows the level in this light; without one only the lamps go.
    void RefreshLighting(const LevelLightingDefinition* lighting);

    // Companions

    /// During the run.
    void AddEntryToSquad(const SquadEntry& entry);
    void RemoveFirstEntryFromSquad();
    void SetCompanionAbilitiesBlock(bool block);
    /// Only the first companion of a run says hello.
    void PlayCompanionStartAudio(CompanionBehaviour& companion);

    // The end

    /// Frees what only this level needs.
    void PurgeAssets();

    // The level that is being played
    engine::Ref<LevelDefinition> m_levelDefinition;
    engine::Ref<LevelDefinitionHeader> m_levelDefinitionHeader;
    engine::Ref<LevelLightingDefinition> m_levelLightingDefinition;
    bool m_inited = false; // the run goes on, perhaps still behind the loading screen
    bool m_loaded = false; // the player sees it

    // Wired by the scene
    engine::Ref<SceneObject> m_playerPhysics; // stands where the player is
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<ZombieManager> m_zombieManager;
    engine::Ref<ZombieDamage> m_zombieDamage;
    engine::Ref<WeaponCrateManager> m_weaponCrateManager;
    engine::Ref<ChallengeManager> m_challengeManager;
    engine::Ref<LevelAdaptiveDifficultyManager> m_levelAdaptiveDifficultyManager;
    engine::Ref<engine::ColourGrading> m_cameraColourGrading;
    engine::Ref<StoryProxyZombies> m_storyProxyZombies;
    engine::Ref<LevelGenerator> m_levelGenerator; // makes the ground of levels without tiles
    PropSpawnDistanceSettings m_propSpawnDistanceSettings;
    float m_distanceScale = 1.0f;         // from the world to what players read
    float m_worldUpdateFrequency = 0.25f; // seconds between looks at what comes and goes

    // What is there now
    std::vector<engine::Ref<GroundTile>> m_groundTiles; // in the order they came
    engine::Ref<SceneObject> m_companion;               // of the player; none without one
    std::vector<engine::Ref<SceneObject>> m_levelCompanions;
    std::shared_ptr<Squad> m_levelSquad;
    engine::Ref<SceneObject> m_background;
    engine::Ref<SceneObject> m_lightsInstance;
    engine::Ref<PropSpawner> m_propSpawner;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    friend class LevelLoad;
    using QueuedProp = std::unique_ptr<PendingPropData>;
    enum class Side
    {
        Left,
        Right,
    };

    engine::Routine Load();
    engine::Vector3 PlayerPosition() const { return m_playerPhysics->Transform().Position(); }
    bool IsUpdateDue();

    // Ground
    void InitGroundTilePools();
    void UpdateGroundTiles();
    void CullGroundTiles();
    void TakeUpTile(GroundTile& tile);
    void CheckTileSpawning();
    void CheckForwardGroundTileGeneration();
    /// Of this kind, or else of one that the generator chooses.
    void GenerateNewGroundTilesRow(const TileDefinition* definition = nullptr);
    void CheckLeftRightGroundTileGeneration(Side side);
    std::vector<GroundTile*> EdgeTiles(Side side) const;
    void SpawnPendingTileBeside(const GroundTile& neighbour, float x);
    /// `populate` scatters the props of its definition on it.
    void AddTile(const TileDefinition& definition, float x, float z, bool populate,
                 PropsTileDefinition* props = nullptr);
    /// Moved by the offset.
    void SpawnPendingTile(const PendingTile& tile, const engine::Vector3& offset, bool withProps);
    bool IsBeyondTarget(const PendingTile& tile) const;

    // Props
    void PopulatePendingProps(float xOffset, float zOffset);
    void AddPendingTileProps(const PendingTile& tile, const engine::Vector3& offset);
    void UpdateProps();
    void CullProps();
    void CheckSpawnProps();
    void CheckInfiniteLevelWrapProps();
    bool ShouldSpawnProp(const PendingPropData& prop, const engine::Vector3& player) const;
    GameObjectPoolReference InstantiateProp(const SceneObject& prefab, const engine::Vector3& position,
                                            const engine::Quaternion& rotation);
    void ParentSpawnedProp(SceneObject& object, const PendingPropData& prop, PropGroups groups) const;
    GroundTile* TileAt(const engine::Vector3& place) const;

    void RefreshLights(const SceneObject* prefab);

    // Companions
    void CreateCompanion();
    void StartCompanion(int companionIndex);
    engine::Routine BringCompanion(engine::Ref<CompanionDefinition> definition);
    engine::Routine PlayCompanionStartAudioAfterCutscene(engine::Ref<CompanionBehaviour> companion);
    /// Without entries of those whom the level names.
    void CreateSquad(std::vector<SquadEntry> entries = {});
    void ModifySquadData() const;
    void StartSquad(std::vector<SquadEntry> entries);
    engine::Routine StartMembers(std::vector<SquadEntry> entries);
    /// Sees to it that it joins when its time has come.
    engine::Routine StartMember(SquadEntry entry, size_t slot);

    bool m_companionStartAudioPlayed = false;

    LevelLightingResource m_levelLightingResource;
    ShaderReplacer m_flashlightLevelShaders;
    std::vector<const PendingTile*> m_pendingGroundTiles; // of the level, in the order of the run
    size_t m_nextPendingGroundTileIndex = 0;
    float m_levelLength = 0.0f;             // of one pass over these tiles
    float m_currentTileSpawnZOffset = 0.0f; // of the present pass; levels without an end begin anew
    bool m_usingLevelGenerator = false;
    GroundTilePools m_groundTilePools;

    std::vector<QueuedProp> m_pendingProps; // the next to appear first
    PropList m_props;                       // live ones, in the order they came
    PropList m_destructibleProps;           // those of them that can be destroyed, the same loans
    float m_checkForPropWrapZPos = 0.0f;    // within a pass, where the props of the next one are due
    int m_numLoops = 0;                     // passes whose props came
    float m_playerZPosAtLastPropSpawn = 0.0f;

    float m_updateFrequencyTimer = -1.0f;
    bool m_updateFrequencyEnabled = false;
};
