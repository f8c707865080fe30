/*
 * Builds the zombie pools of a level and takes zombies from them. Initialise makes the static
 * pools, gathers the definitions that sections and zones can ask for, announces them, and then
 * creates the pools. Spawning looks a pool up by prefab name, allocates an object and places it.
 * Shutdown destroys the pools and then unloads the definitions that were loaded for proxies.
 * Missing pools and exhausted ones are reported through invalid references, not exceptions.
 */
#include "zombies/spawning/ZombieSpawner.h"

#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/PendingPropData.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/StaticZombiePrefabs.h"
#include "zombies/spawning/ZombiePool.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

std::string PoolNotFound(const ZombieDefinition& definition)
{
    return "Pool for Prefab " + definition.Name() + " not found";
}

// The pointer is borrowed: the pool stays owned by the list and dies with it. Null means that no
// pool has this name.
ZombiePool* FindPool(const std::vector<std::unique_ptr<ZombiePool>>& pools, const std::string& prefabName)
{
    const auto found = std::ranges::find_if(pools, [&](const auto& pool) { return pool->PrefabName() == prefabName; });
    return found != pools.end() ? found->get() : nullptr;
}

} // namespace

ZombieSpawner::ZombieSpawner() = default;
ZombieSpawner::~ZombieSpawner() = default;

void ZombieSpawner::Initialise(ZombieManager& manager, const LevelDefinition& level,
                               const StaticZombiePrefabList* staticPrefabs,
                               const ZombieSpawnDefinition& spawnDefinition,
                               const std::vector<SectionProxyZombies>& proxyZombies)
{
    // The count is tested here because CreateStaticPools divides by it.
    if (staticPrefabs && staticPrefabs->Count() > 0)
        CreateStaticPools(*staticPrefabs, manager.MaxStaticZombies());
    const Definitions definitions = GetAllPossibleZombieDefsInLevel(level, spawnDefinition, proxyZombies);
    OnZombieDefsSelected.Raise(definitions);
    for (const ZombieDefinition* definition : definitions)
        CreatePoolFromZombieDefinition(manager, *definition, spawnDefinition.m_maxZombiesPerPool);
}

void ZombieSpawner::CreateStaticPools(const StaticZombiePrefabList& prefabs, int zombies)
{
    for (const engine::Ref<SceneObject>& prefab : prefabs.Prefabs())
    {
        auto& pool = m_staticPools.emplace_back(std::make_unique<ZombiePool>());
        pool->m_parent = SceneObject::Create(prefab->Name() + "Static_Pool", GetObject());
        pool->m_prefab = prefab;
        // Whole division drops the remainder: 20 zombies over 3 prefabs make 6 each, 18 in all.
        pool->Initialise(zombies / prefabs.Count());
    }
}

void ZombieSpawner::CreatePoolFromZombieDefinition(ZombieManager& manager, const ZombieDefinition& definition, int size)
{
    // Pools go by prefab name, so two definitions with the same prefab share the pool made for the
    // first, and the second does not enlarge it.
    if (GetPoolFromDef(definition))
        return;
    auto& pool = m_pools.emplace_back(std::make_unique<ZombiePool>());
    pool->Init(*SceneObject::Create(definition.ZombiePrefabName() + "_Pool", GetObject()), definition, manager);
    pool->Initialise(size, false);
}

// Who may come

ZombieSpawner::Definitions ZombieSpawner::GetAllPossibleZombieDefsInLevel(
    const LevelDefinition& level, const ZombieSpawnDefinition& spawnDefinition,
    const std::vector<SectionProxyZombies>& proxyZombies)
{
    if (proxyZombies.size() > 1)
        engine::Log::Error("GetAllPossibleZombieDefsInLevel assumes there's only 1 SectionProxyZombies. Will need "
                           "updating if this error fires");
    // Only the first cast is used, even after the error above. Without one, choices that name just
    // a proxy add nothing.
    const SectionProxyZombies cast = proxyZombies.empty() ? SectionProxyZombies() : proxyZombies.front();
    Definitions definitions;
    for (const auto& placement : spawnDefinition.m_ZombieSpawnSections)
        if (const ZombieSpawnSection* section = placement.Section())
            for (const ZombieChoice& choice : section->m_zombieDefinitions)
                AddDefinitions(definitions, choice, cast);
    // Zones bring their own choices, which need not occur in any section, so their kinds have to
    // be gathered here as well to get a pool.
    for (const PendingTile& tile : level.m_pendingTiles)
        for (const PendingPropData* prop : tile.AllProps())
            if (const auto* zone = dynamic_cast<const PendingZombieZoneData*>(prop))
                for (const ZombieChoice& choice : zone->m_zombieOptions)
                    AddDefinitions(definitions, choice, cast);
    return definitions;
}

void ZombieSpawner::AddDefinitions(Definitions& definitions, const ZombieChoice& choice,
                                   const SectionProxyZombies& proxyZombies)
{
    // Skips null and keeps each definition once, in the order of first appearance.
    const auto add = [&definitions](const ZombieDefinition* definition) {
        if (definition && std::ranges::find(definitions, definition) == definitions.end())
            definitions.push_back(definition);
    };
    if (choice.m_selectionWeight <= 0.0f)
        return;
    // A definition given directly takes precedence, and the proxy beside it is then ignored.
    if (choice.m_zombieDefinition)
    {
        add(choice.m_zombieDefinition.get());
        return;
    }
    // Takes every option of the matching proxy that has a positive weight, so a proxy with three
    // such options can lead to three pools. A resource already in m_loadedResources was added when
    // it was first loaded. This relies on the list being empty when Initialise starts, or the
    // definition would be left out. Loading the stored element, not the option, gives Shutdown the
    // same object to unload.
    for (const ProxyZombies& known : proxyZombies.m_proxyZombies)
        for (const ProxyZombieOption& option : known.m_zombieOptions)
            if (known.m_proxy == choice.m_zombieProxy && option.m_selectionWeight > 0.0f &&
                std::ranges::find(m_loadedResources, option.m_zombieDefinition) == m_loadedResources.end())
                add(m_loadedResources.emplace_back(option.m_zombieDefinition).Load(true));
}

// Who comes

ZombiePool* ZombieSpawner::GetPoolFromDef(const ZombieDefinition& definition) const
{
    return FindPool(m_pools, definition.ZombiePrefabName());
}

ZombiePool* ZombieSpawner::GetStaticPoolFromPrefab(const SceneObject& prefab) const
{
    return FindPool(m_staticPools, prefab.Name());
}

bool ZombieSpawner::CanSpawnZombie(const ZombieDefinition* definition) const
{
    // Without any pools the answer is a plain no, and nothing is logged.
    if (!definition || m_pools.empty())
        return false;
    if (const ZombiePool* pool = GetPoolFromDef(*definition))
        return pool->HasFreeObject();
    // The world and its level only add a name to the message, so either may be absent.
    const auto& world = GameContext::Instance()->WorldManager;
    const LevelDefinitionHeader* level = world ? world->m_levelDefinitionHeader.get() : nullptr;
    engine::Log::Error(PoolNotFound(*definition) + (level ? ". Level " + level->Name() : ""));
    return false;
}

GameObjectPoolReference ZombieSpawner::SpawnZombie(const ZombieDefinition& definition, const engine::Vector3& position,
                                                   const engine::Quaternion& rotation)
{
    ZombiePool* pool = GetPoolFromDef(definition);
    if (!pool)
    {
        engine::Log::Error(PoolNotFound(definition));
        return {};
    }
    GameObjectPoolReference zombie = pool->AllocateGameObject();
    // An exhausted pool is an ordinary result and returns without a log entry, unlike the missing
    // pool above.
    if (!zombie.IsValid())
        return zombie;
    SceneObject& object = *zombie.Instance();
    object.Transform().SetPosition(position);
    // Where there is a ZombieBehaviour the rotation goes through it, and the transform is turned
    // directly only without one.
    if (auto* behaviour = object.GetComponent<ZombieBehaviour>())
        behaviour->SetRotation(rotation);
    else
        object.Transform().SetRotation(rotation);
    return zombie;
}

GameObjectPoolReference ZombieSpawner::SpawnStaticZombie(const engine::Vector3& position,
                                                         const engine::Quaternion& rotation)
{
    // Each pool with a free object is listed once, so the draw is between pools: one with a single
    // zombie left counts as much as a full one.
    std::vector<ZombiePool*> free;
    for (const auto& pool : m_staticPools)
        if (pool->HasFreeObject())
            free.push_back(pool.get());
    if (free.empty())
    {
        engine::Log::Warning("No static zombies available to spawn. Pool size too small");
        return {};
    }
    GameObjectPoolReference zombie =
        free[static_cast<size_t>(RNGUtils::Next(static_cast<int>(free.size())))]->AllocateGameObject();
    if (zombie.IsValid())
        zombie.Instance()->Transform().SetPositionAndRotation(position, rotation);
    return zombie;
}

// The end

void ZombieSpawner::Shutdown()
{
    // The pools were made from these definitions, so they go before the resources are unloaded.
    // Both lists end up empty, which makes a second call harmless.
    for (auto* pools : {&m_pools, &m_staticPools})
    {
        for (const auto& pool : *pools)
            pool->Destroy();
        pools->clear();
    }
    for (ZombieDefinitionResource& resource : m_loadedResources)
        resource.Unload();
    m_loadedResources.clear();
}

void ZombieSpawner::OnDestroy()
{
    // Covers an owner that did not call Shutdown. After one that did, there is nothing left to do.
    Shutdown();
}
