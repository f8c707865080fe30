#pragma once

#include "engine/objects/Component.h"
#include "utils/GameObjectPoolReference.h"

#include <memory>
#include <vector>

class GameObjectPool;
class LevelDefinition;
class PoolDefinitions;
class WeaponCrateSpawnDefinition;

/// Makes everything that can stand on a level while the level loads, and hands it out during the run.
class PropSpawner : public engine::Component
{
    ENGINE_TYPE_PLAIN(PropSpawner, engine::Component)

public:
    using Prefab = engine::Ref<engine::SceneObject>;

    PropSpawner();
    ~PropSpawner() override;

    /// One pool for each template that the level may need.
    void Initialise(const LevelDefinition& level, const WeaponCrateSpawnDefinition* crates);
    /// Not valid when the pool has nothing to give. A template without a pool is an error.
    GameObjectPoolReference SpawnProp(const engine::SceneObject& prefab, const engine::Vector3& position,
                                      const engine::Quaternion& rotation);
    void Shutdown();

    /// The templates, in the order of their pools.
    const std::vector<Prefab>& PrefabList() const { return m_prefabList; }

private:
    std::vector<Prefab> m_prefabList;
    std::vector<std::unique_ptr<GameObjectPool>> m_pools;
};
