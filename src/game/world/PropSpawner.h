#pragma once

#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"

#include <memory>
#include <vector>

class GameObjectPool;
class LevelDefinition;
class LevelGenerator;
class PendingPropData;
class PoolDefinitions;
class TileDefinition;
class WeaponCrateSpawnDefinition;

/// Makes everything that can stand on a level while the level loads, and hands it out during the run.
class PropSpawner : public engine::Component
{
    ENGINE_TYPE(PropSpawner, engine::Component)

public:
    PropSpawner();
    ~PropSpawner() override;

    /// One pool for each template that the level may need. The generator is that of levels without tiles of their own.
    void Initialise(const LevelDefinition& level, const WeaponCrateSpawnDefinition* crates,
                    const LevelGenerator* generator);
    /// Not valid when the pool has nothing to give. A template without a pool is an error.
    GameObjectPoolReference SpawnProp(const engine::SceneObject& prefab, const engine::Vector3& position,
                                      const engine::Quaternion& rotation);
    void Shutdown();
    /// The templates that the level asks for, in the order of their pools.
    std::vector<engine::SceneObject*> PrefabList() const;

private:
    using SceneObject = engine::SceneObject;

    /// How many of a template the level asks for.
    struct Demand
    {
        engine::Ref<SceneObject> prefab;
        int count;
        int spawnLimit; // on the whole level; −1: any number
    };

    Demand& DemandFor(SceneObject& prefab, int spawnLimit);
    void CountProp(const LevelDefinition& level, const PendingPropData& prop);
    void CountScatteredProps(const TileDefinition& tile);
    /// What does not stand on a tile, and comes whenever the run wants it.
    void CountDrops(const WeaponCrateSpawnDefinition* crates);
    /// One more of it. None, and an error, without a template.
    Demand* Add(SceneObject* prefab);
    /// Within the limits that content sets for the template on this device.
    int AdjustPoolSizeForPrefab(const SceneObject& prefab, int size) const;
    void CreatePool(SceneObject& prefab, int size, int spawnLimit);
    engine::Routine PrewarmAnimations(GameObjectPool* pool);
    GameObjectPool* FindPool(const SceneObject& prefab) const;

    engine::Ref<PoolDefinitions> m_poolPropDefinitions;
    int m_defaultPropMin = 3; // size of a pool for which content sets no limits, at least
    int m_globalMaxPoolSize = 50;
    engine::Ref<SceneObject> m_poolsParent;
    std::vector<Demand> m_demands; // in the order they were first met
    std::vector<std::unique_ptr<GameObjectPool>> m_pools;
};
