#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPool.h"

#include <memory>
#include <vector>

class ZombieDefinition;

/// Fills the memory with zombies as runs do, and places them in a box.
class ZombieMemTest : public engine::Component
{
    ENGINE_TYPE(ZombieMemTest, engine::Component)

public:
    /// Zombies of one kind, as their template is. Those that are not in use wait far below the world.
    class SimpleZombiePool : public GameObjectPool
    {
    public:
        /// Before Initialise.
        void Init(engine::SceneObject& parent, const ZombieDefinition& definition);

    protected:
        Object InstantiatePoolObject(int index) override;
        void ActivatePoolObject(int index, const Object& object) override;
        void DeactivatePoolObject(int index, const Object& object) override;

    private:
        static constexpr engine::Vector3 INACTIVE_POSITION{0.0f, -3000.0f, 0.0f};
    };

    void SpawnZombie();
    /// All that there are.
    void SpawnAllZombies();
    void DespawnZombie(); // the last one
    void ClearAllZombies();

protected:
    void OnCreate() override;

private:
    static constexpr int POOL_SIZE = 20;

    engine::Vector3 DrawPlace() const;
    /// Tells whether the pool had one left.
    bool Spawn(SimpleZombiePool& pool, const engine::Vector3& place);

    std::vector<engine::Ref<ZombieDefinition>> m_zombieDefinitions;
    engine::Bounds m_spawnBounds;
    std::vector<std::unique_ptr<SimpleZombiePool>> m_pools;
    std::vector<GameObjectPoolReference> m_poolReference;
};
