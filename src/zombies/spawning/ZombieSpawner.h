/*
 * Keeps two sets of pools, one looked up by a definition's prefab and one for static zombies, and
 * lends out their objects as references. Initialise has to come before any spawning, and Shutdown
 * or destruction ends the use of all pools.
 */
#pragma once

#include "content/spawning/ProxyZombies.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"

#include <memory>
#include <vector>

class LevelDefinition;
class StaticZombiePrefabList;
class ZombieManager;
// Only declared here, so code that uses a returned pool must include its header.
class ZombiePool;
class ZombieSpawnDefinition;
struct ZombieChoice;

/// Makes all zombies of a level while it loads, in one pool for each kind, and hands them out.
class ZombieSpawner : public engine::Component
{
    ENGINE_TYPE_PLAIN(ZombieSpawner, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using Definitions = std::vector<const ZombieDefinition*>;

    // Defined in the source file, where ZombiePool is complete, because the unique_ptr members
    // must be able to delete it.
    ZombieSpawner();
    ~ZombieSpawner() override;

    /// The kinds of a level are known, and their pools are about to be made.
    static inline engine::Event<const Definitions&> OnZombieDefsSelected;

    // The static prefabs may be null or empty, and then no static pools are made.
    void Initialise(ZombieManager& manager, const LevelDefinition& level, const StaticZombiePrefabList* staticPrefabs,
                    const ZombieSpawnDefinition& spawnDefinition, const std::vector<SectionProxyZombies>& proxyZombies);
    void Shutdown();

    // Accepts null and answers false. A definition without a pool is also logged as an error.
    bool CanSpawnZombie(const ZombieDefinition* definition) const;
    /// Not valid when all of its kind are out.
    GameObjectPoolReference SpawnZombie(const ZombieDefinition& definition, const engine::Vector3& position,
                                        const engine::Quaternion& rotation);
    GameObjectPoolReference SpawnStaticZombie(const engine::Vector3& position, const engine::Quaternion& rotation);
    // Null if there is none. The spawner keeps ownership, so the pointer must not outlive
    // Shutdown.
    ZombiePool* GetPoolFromDef(const ZombieDefinition& definition) const;
    ZombiePool* GetStaticPoolFromPrefab(const SceneObject& prefab) const;

protected:
    void OnDestroy() override;

private:
    void CreateStaticPools(const StaticZombiePrefabList& prefabs, int zombies);
    void CreatePoolFromZombieDefinition(ZombieManager& manager, const ZombieDefinition& definition, int size);
    Definitions GetAllPossibleZombieDefsInLevel(const LevelDefinition& level,
                                                const ZombieSpawnDefinition& spawnDefinition,
                                                const std::vector<SectionProxyZombies>& proxyZombies);
    // Also loads the definitions behind a proxy and records them in m_loadedResources.
    void AddDefinitions(Definitions& definitions, const ZombieChoice& choice, const SectionProxyZombies& proxyZombies);

    std::vector<std::unique_ptr<ZombiePool>> m_pools;
    std::vector<std::unique_ptr<ZombiePool>> m_staticPools;
    // Holds only what was loaded for proxies; definitions that a choice names directly are not
    // unloaded here.
    std::vector<ZombieDefinitionResource> m_loadedResources;
};
