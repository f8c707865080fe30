/*
 * Keeps a pool of objects for each prop prefab, from which props are taken during the run.
 * Initialise() first gathers demands from the level's placed props, or the generator's tiles if
 * there are none, and from the drops. It then turns each demand into a pool, its size fitted to
 * the limits for the device's quality. SpawnProp() finds the pool by prefab and asks it for an
 * object. Shutdown() clears pools and demands, after which Initialise() can build a new set.
 */
#include "game/world/PropSpawner.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "content/PoolDefinitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelGenerator.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "core/application/PlatformUtility.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/assets/Assets.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/pools/GameObjectPool.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/Tags.h"
#include "game/world/TileDefinition.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "player/attacking/PlayerAttack.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using engine::SceneObject;

namespace
{

constexpr int AmmoPickupPoolSize = 10;
constexpr int ScatteredPoolSize = 30; // chance decides how many are really there
constexpr int BarrelPoolSize = 20;    // of those that come with groups of zombies
constexpr engine::Vector3 ParkingPlace{0.0f, 0.0f, -500.0f};
constexpr const char* Limits = "level_definitions:PoolDefinitions/PropPoolDefinitions";

/// The weakest phones load faster without.
bool ShouldPrewarm()
{
    using Brenzo::Core::PlatformUtility;
    return PlatformUtility::GetActivePlatform() != PlatformUtility::Platform::Android ||
           DeviceQualityManager::CurrentQuality() != QualitySetting::Low;
}

} // namespace

void PropSpawner::Describe(engine::TypeBuilder<PropSpawner>& type)
{
    type.Field("m_defaultPropMin", &PropSpawner::m_defaultPropMin)
        .Field("m_globalMaxPoolSize", &PropSpawner::m_globalMaxPoolSize);
}

PropSpawner::PropSpawner() = default;
PropSpawner::~PropSpawner() = default;

void PropSpawner::Initialise(const LevelDefinition& level, const WeaponCrateSpawnDefinition* crates,
                             const LevelGenerator* generator)
{
    // Existing pools stay as they are until Shutdown() has cleared them.
    if (!m_pools.empty())
        return;
    // Has to come before the pools are made, since AdjustPoolSizeForPrefab() reads these limits.
    m_poolPropDefinitions = AssetBundleManager::Instance()->LoadAsset<PoolDefinitions>(Limits);
    m_poolsParent = SceneObject::Create("PropPools", GetObject());
    m_poolsParent->Transform().SetPosition(ParkingPlace);

    Log::Info(LogID::GAME_OBJECT_POOL(), "{0} ids, {1} sizes", level.m_propPoolIds.size(),
              level.m_propPoolSizes.size());
    for (const PendingTile& tile : level.m_pendingTiles)
        for (const PendingPropData* prop : tile.AllProps())
            if (prop->m_prefab)
                CountProp(level, *prop);
    // Scattered options count only for a level that brings no tiles of its own.
    if (level.m_pendingTiles.empty() && generator)
        for (const LevelSection& section : generator->m_levelSections)
            for (const LevelTileOption& option : section.m_tileOptions)
                CountScatteredProps(*option.m_tileDefinition);
    CountDrops(crates);

    // Pools wait until all counting is done, so a prefab wanted by several sources gets one pool
    // of the final size.
    for (const Demand& demand : m_demands)
        CreatePool(*demand.prefab, AdjustPoolSizeForPrefab(*demand.prefab, demand.count), demand.spawnLimit);
    const auto game = GameContext::Instance();
    SceneObject* barrel = game->ZombieManager ? game->ZombieManager->ExplodingBarrelPrefab() : nullptr;
    // A barrel that was already counted keeps its pool. Otherwise it gets a fixed size, which
    // bypasses the limits by quality but not the global maximum in CreatePool().
    if (barrel && !FindPool(*barrel))
        CreatePool(*barrel, BarrelPoolSize, GameObjectPool::Unlimited);
}

// One demand per prefab, starting at 0. The spawn limit is taken from the first caller only: if
// the first prop says 2 and a later one 5, the pool gets 2.
PropSpawner::Demand& PropSpawner::DemandFor(SceneObject& prefab, int spawnLimit)
{
    const auto found = std::ranges::find(m_demands, &prefab, [](const Demand& demand) { return demand.prefab.get(); });
    return found != m_demands.end() ? *found : m_demands.emplace_back(&prefab, 0, spawnLimit);
}

// The level's ids are hashes of prefab names, so a renamed prefab no longer finds its size and is
// counted prop by prop instead.
void PropSpawner::CountProp(const LevelDefinition& level, const PendingPropData& prop)
{
    Demand& demand = DemandFor(*prop.m_prefab, prop.m_spawnLimit);
    // Levels may bring the number that is really needed at once.
    const auto id = std::ranges::find(level.m_propPoolIds, static_cast<int>(base::HashText(prop.m_prefab->Name())));
    // Ids and sizes pair up by position. An id beyond the end of the sizes counts as unknown.
    const auto index = static_cast<size_t>(id - level.m_propPoolIds.begin());
    const int known =
        id != level.m_propPoolIds.end() && index < level.m_propPoolSizes.size() ? level.m_propPoolSizes[index] : 0;
    // A known size replaces the count: three props with a known size of 2 ask for 2, without one
    // for 3.
    demand.count = known > 0 ? known : demand.count + 1;
}

// Sets the count instead of adding to it, so a prefab offered by ten tiles still asks for 30.
void PropSpawner::CountScatteredProps(const TileDefinition& tile)
{
    if (const PropsTileDefinition* props = tile.m_propsTileDefinition.get())
        for (const PropSpawnBehaviour& behaviour : props->m_propSpawnBehaviour)
            for (const auto& option : behaviour.m_prefabOptions)
                if (option.m_prefab)
                    DemandFor(*option.m_prefab, option.m_spawnLimit).count = ScatteredPoolSize;
}

void PropSpawner::CountDrops(const WeaponCrateSpawnDefinition* crates)
{
    const PlayerAttack& player = *GameContext::Instance()->PlayerAttack;
    // Without a crate definition, Add() gets null, logs an error, and the other drops are still
    // counted.
    Add(crates ? crates->m_prefab.get() : nullptr);
    if (Demand* pickups = Add(player.AmmoPickupPrefab()))
        pickups->count = AmmoPickupPoolSize;
    Add(player.AmmoCratePrefab());
}

// Raises the demand by one on top of what the level asked for: four placed crates and one drop
// make 5. Null is logged and handed back as null.
PropSpawner::Demand* PropSpawner::Add(SceneObject* prefab)
{
    if (!prefab)
    {
        Log::Error(LogID::GAME_OBJECT_POOL(), "Prefab is NULL - have you committed a Prefab with Pending Prop set?");
        return nullptr;
    }
    Demand& demand = DemandFor(*prefab, GameObjectPool::Unlimited);
    ++demand.count;
    return &demand;
}

// In the order in which the prefabs were first counted. The zombies' barrel is missing if its pool
// was made without a demand.
std::vector<SceneObject*> PropSpawner::PrefabList() const
{
    std::vector<SceneObject*> prefabs;
    for (const Demand& demand : m_demands)
        prefabs.push_back(demand.prefab.get());
    return prefabs;
}

// A prefab without an entry gets at least m_defaultPropMin. With an entry, only that entry's
// limits apply, not the default minimum.
int PropSpawner::AdjustPoolSizeForPrefab(const SceneObject& prefab, int size) const
{
    const PoolDefinition* limits = nullptr;
    if (m_poolPropDefinitions)
    {
        const auto& all = m_poolPropDefinitions->m_poolDefinitions;
        const auto found = std::ranges::find(all, prefab.Name(), &PoolDefinition::m_prefabName);
        limits = found != all.end() ? &*found : nullptr;
    }
    if (!limits)
        return std::max(m_defaultPropMin, size);

    const QualitySetting quality = DeviceQualityManager::CurrentQuality();
    // None switches the prefab off at each quality. A size of 0 still leads to a pool, so
    // FindPool() finds it and SpawnProp() does not throw for want of one.
    if (limits->m_activeAtQualitySetting == QualitySetting::None || quality < limits->m_activeAtQualitySetting)
    {
        Log::Info(LogID::GAME_OBJECT_POOL(), "Pool {0} disabled due to Quality Setting. quality string = {1}",
                  prefab.Name(), DeviceQuality::GetKrellQualityFromQualitySetting(quality));
        return 0;
    }
    // A negative maximum means no upper limit. The minimum comes last and wins: with at most 10
    // and at least 4, a demand of 25 gives 10 and one of 1 gives 4.
    if (limits->m_maxCount >= 0)
        size = std::min(size, limits->m_maxCount);
    return std::max(size, limits->m_minCount);
}

void PropSpawner::CreatePool(SceneObject& prefab, int size, int spawnLimit)
{
    auto pool = std::make_unique<GameObjectPool>();
    SceneObject* holder = SceneObject::Create(prefab.Name() + "_Pool");
    holder->SetTag(Constants::TagPropPool);
    pool->m_prefab = &prefab;
    pool->m_parent = holder;
    pool->SetSpawnLimit(spawnLimit);
    // Applied after the limits for the prefab, so it also cuts a minimum that lies above it.
    if (size > m_globalMaxPoolSize)
    {
        Log::Warning(LogID::GAME_OBJECT_POOL(),
                     "Pool {0} exceeds global maximum pool size for Props. (size: {1}, global: {2}).  You can use "
                     "PoolDefinitions/PropPoolDefinitions resources to enforce a max size less than this and remove "
                     "this warning",
                     holder->Name(), size, m_globalMaxPoolSize);
        size = m_globalMaxPoolSize;
    }
    pool->Initialise(size);
    holder->SetParent(m_poolsParent.get(), engine::Keep::Local); // with all that it holds now
    // The routine keeps a plain pointer, which stays valid when the pool moves into m_pools below,
    // as only the ownership changes hands.
    if (ShouldPrewarm())
        StartRoutine(PrewarmAnimations(pool.get()));
    m_pools.push_back(std::move(pool));
    Log::Info(LogID::GAME_OBJECT_POOL(), "Created Pool {0} with {1} items", holder->Name(), size);
}

/// Over three frames, so that the first use of an animated prop does not stall the run.
engine::Routine PropSpawner::PrewarmAnimations(GameObjectPool* pool)
{
    pool->SetPoolObjectsActive(true);
    co_await engine::NextFrame();
    pool->PrewarmAnimations();
    co_await engine::NextFrame();
    pool->SetPoolObjectsActive(false);
}

// Compares instance ids, so it needs the prefab itself, not an object made from it. Null if there
// is no pool.
GameObjectPool* PropSpawner::FindPool(const SceneObject& prefab) const
{
    const auto found = std::ranges::find(m_pools, prefab.InstanceId(), &GameObjectPool::GetPrefabId);
    return found != m_pools.end() ? found->get() : nullptr;
}

// Makes no pool on demand: a prefab that Initialise() did not come across throws KeyNotFoundError.
GameObjectPoolReference PropSpawner::SpawnProp(const SceneObject& prefab, const engine::Vector3& position,
                                               const engine::Quaternion& rotation)
{
    GameObjectPool* pool = FindPool(prefab);
    if (!pool)
        throw base::KeyNotFoundError("Pool for Prefab " + prefab.Name() + " not found");
    return pool->AllocateGameObject(position, rotation);
}

void PropSpawner::Shutdown()
{
    // Routines stop first, because a prewarm still under way holds a pointer to a pool that is
    // about to go.
    StopAllRoutines();
    for (const auto& pool : m_pools)
        pool->Destroy();
    m_pools.clear();
    // Left in place, the old counts would add to those of the next level.
    m_demands.clear();
    engine::Assets::Unload(m_poolPropDefinitions.get());
    m_poolPropDefinitions = nullptr;
}
