// A level's zombies from its load to its end: set-up, lists, and orders to all of them.

#include "zombies/ZombieManager.h"

#include "content/dailymode/DailyDifficultyMultiplierDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/LevelAdaptiveDifficultyManager.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/spawning/ZombieSpawner.h"

#include <algorithm>
#include <ranges>

using engine::SceneObject;

namespace
{

// The match is by address, not by equality, and gives end() when the object is not in this list,
// so callers compare before they use the result.
auto FindHandle(ZombieManager::Handles& handles, const SceneObject& object)
{
    return std::ranges::find_if(handles, [&object](const auto& handle) { return handle.Instance() == &object; });
}

// Null for a handle that is no longer valid, so a list may hold stale handles and its readers need
// only check the pointer.
ZombieBehaviour* ZombieOf(const GameObjectPoolReference& handle)
{
    return handle.IsValid() ? handle.Instance()->GetComponent<ZombieBehaviour>() : nullptr;
}

/// For each that lives; what is called may change the list.
template <typename Order>
void ForEachZombie(const ZombieManager::Handles& zombies, const Order& order)
{
    // The index and the size are read anew in each pass, because an order may add to the list and
    // make it move in memory, which would break an iterator. Zombies added at the end during the
    // loop get the order too.
    for (size_t i = 0; i < zombies.size(); ++i)
        if (ZombieBehaviour* zombie = ZombieOf(zombies[i]))
            order(*zombie);
}

} // namespace

void ZombieManager::ZombieAudioConfig::Describe(engine::TypeBuilder<ZombieAudioConfig>& type)
{
    type.Field("m_groanCheckFrequency", &ZombieAudioConfig::m_groanCheckFrequency)
        .Field("m_groanStartVariance", &ZombieAudioConfig::m_groanStartVariance)
        .Field("m_groanIdleChance", &ZombieAudioConfig::m_groanIdleChance)
        .Field("m_groanAlertChance", &ZombieAudioConfig::m_groanAlertChance)
        .Field("m_groanAttackChance", &ZombieAudioConfig::m_groanAttackChance)
        .Field("m_groanMinDistance", &ZombieAudioConfig::m_groanMinDistance)
        .Field("m_soundCooldown", &ZombieAudioConfig::m_soundCooldown);
}

void ZombieManager::Describe(engine::TypeBuilder<ZombieManager>& type)
{
    // Only wiring and settings are described here. What belongs to the running level, such as the
    // zombie lists, the timers and the spawn stack, stays out. The hose and spawn zone multipliers
    // are described, so they can start from a value other than 1.
    type.Field("m_playerPhysics", &ZombieManager::m_playerPhysics)
        .Field("m_playerMovement", &ZombieManager::m_playerMovement)
        .Field("m_playerAttack", &ZombieManager::m_playerAttack)
        .Field("m_playerDeath", &ZombieManager::m_playerDeath)
        .Field("m_worldManager", &ZombieManager::m_worldManager)
        .Field("m_zombieSpawner", &ZombieManager::m_zombieSpawner)
        .Field("m_zombieAnimations", &ZombieManager::m_zombieAnimations)
        .Field("m_explodingBarrelPrefab", &ZombieManager::m_explodingBarrelPrefab)
        .Field("m_zombieDebugPrefrab", &ZombieManager::m_zombieDebugPrefrab)
        .Field("m_zombieStateDebugActive", &ZombieManager::m_zombieStateDebugActive)
        .Field("m_walkerZMD", &ZombieManager::m_walkerZMD)
        .Field("m_zombieSpawningLayerMask", &ZombieManager::m_zombieSpawningLayerMask)
        .Field("m_pinnableSurfacesLayers", &ZombieManager::m_pinnableSurfacesLayers)
        .Field("m_corpsePool", &ZombieManager::m_corpsePool)
        .Field("m_staticZombiePrefabs", &ZombieManager::m_staticZombiePrefabs)
        .Field("m_zombieAudioConfig", &ZombieManager::m_zombieAudioConfig)
        .Field("m_spawnZDistanceFromPlayer", &ZombieManager::m_spawnZDistanceFromPlayer)
        .Field("m_despawnDistance", &ZombieManager::m_despawnDistance)
        .Field("m_spawnLyingChance", &ZombieManager::m_spawnLyingChance)
        .Field("m_eatingChance", &ZombieManager::m_eatingChance)
        .Field("m_eatingAlertModifier", &ZombieManager::m_eatingAlertModifier)
        .Field("m_maxZombieAlertDistanceX", &ZombieManager::m_maxZombieAlertDistanceX)
        .Field("m_alertTransitionSpeed", &ZombieManager::m_alertTransitionSpeed)
        .Field("m_alertTurningSpeed", &ZombieManager::m_alertTurningSpeed)
        .Field("m_alertAcceleration", &ZombieManager::m_alertAcceleration)
        .Field("m_alertAccelerationDuration", &ZombieManager::m_alertAccelerationDuration)
        .Field("m_barrelZBiasDistance", &ZombieManager::m_barrelZBiasDistance)
        .Field("m_minZombieSeparationSq", &ZombieManager::m_minZombieSeparationSq)
        .Field("m_corpsePoolSize", &ZombieManager::m_corpsePoolSize)
        .Field("m_headRestrictions", &ZombieManager::m_headRestrictions)
        .Field("m_minKnockbackSeparation", &ZombieManager::m_minKnockbackSeparation)
        .Field("m_useDoubleBoxTargeting", &ZombieManager::m_useDoubleBoxTargeting)
        .Field("m_hoseSpawnMultiplier", &ZombieManager::m_hoseSpawnMultiplier)
        .Field("m_spawnZoneZombiesMultiplier", &ZombieManager::m_spawnZoneZombiesMultiplier)
        .Field("m_maxStaticZombies", &ZombieManager::m_maxStaticZombies)
        .Field("m_staticSpawnZDistanceFromPlayer", &ZombieManager::m_staticSpawnZDistanceFromPlayer)
        .Field("m_despawnStaticDistance", &ZombieManager::m_despawnStaticDistance)
        .Field("m_staticSpawnDelayMin", &ZombieManager::m_staticSpawnDelayMin)
        .Field("m_staticSpawnDelayMax", &ZombieManager::m_staticSpawnDelayMax)
        .Field("m_staticSpawnXDistanceMin", &ZombieManager::m_staticSpawnXDistanceMin)
        .Field("m_staticSpawnXDistanceMax", &ZombieManager::m_staticSpawnXDistanceMax)
        .Field("m_staticSpawnOnLeftChance", &ZombieManager::m_staticSpawnOnLeftChance)
        .Field("m_spawnEventSize", &ZombieManager::m_spawnEventSize)
        .Field("m_spawnEventInterval", &ZombieManager::m_spawnEventInterval);
}

void ZombieManager::OnCreate()
{
    // Makes the manager reachable for code that knows only the game context; without a context
    // nothing is registered.
    if (const auto game = GameContext::Instance())
        game->ZombieManager = this;
}

// Set-up

void ZombieManager::Initialise(ProxyZombiesResource* proxyZombieResource, const LevelDefinition& levelDef,
                               const LevelDefinitionHeader& levelHeader, ZombieSpawnDefinition& zombieSpawnDefinition)
{
    // Zombies stop the player with their hands, not with their bodies, and reach for nobody else.
    const int playerLayer = m_playerPhysics->Layer();
    engine::Physics::SetLayersMeet(playerLayer, Constants::LayerNoPlayerCollision, false);
    // Goes through all 32 layers, so that each of the two meets the player's layer and no other.
    // If the player were on layer 8, layer 8 would be switched on for both and the other 31 off,
    // including the pairs of these two with themselves and each other.
    for (int layer = 0; layer < 32; ++layer)
        for (const int playersOwn : {Constants::LayerZombieContact, Constants::LayerRoadEdge})
            engine::Physics::SetLayersMeet(layer, playersOwn, layer == playerLayer);
    if (m_playerAttack)
        m_playerAttack->OnBulletFiredEvent.Add(this,
                                               [this](bool, WeaponBehaviour* weapon, const PlayerAttack::Kills&, bool) {
                                                   // The distance is read from the weapon at the moment
                                                   // of the shot, not when subscribing, so a change of
                                                   // weapon or of its level counts at once.
                                                   OnBulletFired(weapon->LevelDefinition().m_noiseDistance);
                                               });
    if (const auto game = GameContext::Instance(); game && game->ZombieDamage)
        game->ZombieDamage->OnZombiesExploded.Add(this,
                                                  [this](const Targets&, auto, WeaponBehaviour*) { OnExplosion(); });
    // Requests still waiting from an earlier level must not be served in this one.
    m_zombieSpawnStack.clear();
    CompanionForwardCollider = nullptr;
    // Without a single prefab and without options there is nothing to make corpses from, so the
    // pool is set up with size 0.
    const bool hasCorpses = m_corpsePool.m_prefab || !m_corpsePool.PrefabOptions().empty();
    m_corpsePool.Initialise(hasCorpses ? m_corpsePoolSize : 0);

    // From here on OnUpdate does its work; while this is null it returns at once.
    m_zombieSpawn = &zombieSpawnDefinition;
    zombieSpawnDefinition.Init(levelHeader.m_targetDistance, true);
    // A static member, so a value left in it would outlast the level that set it.
    ZombieSpawnDefinition::TempOverride = nullptr;
    MergeProxyZombies(proxyZombieResource, levelDef);
    // The spawner is handed the merged classes, so MergeProxyZombies has to run before this.
    m_zombieSpawner->Initialise(*this, levelDef,
                                m_staticZombiePrefabs.GetStaticZombiesForType(levelHeader.m_proxyZombiesType),
                                zombieSpawnDefinition, m_proxyZombies);
    SetupDifficultyMultipliers();
}

/// The level's own classes take the place of the same ones of the cast.
void ZombieManager::MergeProxyZombies(const ProxyZombiesResource* resource, const LevelDefinition& level)
{
    // A copy, because the loop below writes into it and the shared resource must stay as it is for
    // other levels. Without a resource the list starts empty and the level's sections are appended
    // whole.
    m_proxyZombies = resource ? resource->m_proxyZombies : std::vector<SectionProxyZombies>();
    const auto& overrides = level.m_proxyZombieOverrides;
    for (size_t i = 0; i < overrides.size(); ++i)
    {
        if (i >= m_proxyZombies.size())
        {
            m_proxyZombies.push_back(overrides[i]);
            continue;
        }
        auto& merged = m_proxyZombies[i].m_proxyZombies;
        // Say the cast has classes A and B, and the level brings its own B and C: the result is A,
        // the level's B, then C. Were the level to name C twice here, the later one would replace
        // the earlier. The leading :: in the projection is needed because the method ProxyZombies
        // hides the type of that name inside this class.
        for (const auto& own : overrides[i].m_proxyZombies)
            if (const auto same = std::ranges::find(merged, own.m_proxy, &::ProxyZombies::m_proxy);
                same != merged.end())
                *same = own;
            else
                merged.push_back(own);
    }
}

// Can be called again during the run. Needs a game context with a profile and, for story and daily
// runs, a world manager, none of which is checked.
void ZombieManager::SetupDifficultyMultipliers()
{
    // Back to neutral first, so that a mode without a case, or one that finds no definition, ends
    // at 1 and not at what an earlier call left. The hose and spawn zone multipliers are not
    // reset.
    m_spawnNextZombieTimerMultiplier = 1.0f;
    m_clumpChanceMultiplier = 1.0f;
    const auto game = GameContext::Instance();
    switch (game->PlayerProfile->GetCurrentGameMode())
    {
    case GameMode::Story:
        EaseForLosses(*game->WorldManager);
        break;
    case GameMode::Daily:
        HardenWithGoals(*game->WorldManager);
        break;
    case GameMode::Event:
        FollowEventTier();
        break;
    }
}

void ZombieManager::EaseForLosses(const WorldManager& world)
{
    const auto& adaptive = world.m_levelAdaptiveDifficultyManager;
    // Without a manager or a current modification, all multipliers stay as they are.
    if (const DifficultyDefinition* difficulty = adaptive ? adaptive->GetCurrentDifficultyModification() : nullptr)
    {
        m_spawnNextZombieTimerMultiplier = difficulty->ZombieSpawnDelayMultiplier;
        m_clumpChanceMultiplier = difficulty->ZombieClumpChanceMultiplier;
        // These two are changed by the story mode alone; daily and event runs keep what was there.
        m_hoseSpawnMultiplier = difficulty->HoseSpawnMultiplier;
        m_spawnZoneZombiesMultiplier = difficulty->SpawnZoneZombiesMultiplier;
    }
}

void ZombieManager::HardenWithGoals(const WorldManager& world)
{
    const DailyModeDefinition* day = DailyModeDefinitions::DayOfRun();
    const auto& goals = world.m_challengeManager;
    if (!day || !day->m_difficultyMultiplier)
        return;
    // The step depends on how many challenges are complete, so a new call after a completed one
    // can give other values. Without a challenge manager the count is 0.
    if (const auto* now =
            day->m_difficultyMultiplier->GetCurrentMulitplier(goals ? goals->GetNumOfChallengesComplete() : 0))
    {
        m_spawnNextZombieTimerMultiplier = now->ZombieSpawnDelayMultiplier;
        m_clumpChanceMultiplier = now->ZombieClumpChanceMultiplier;
    }
}

void ZombieManager::FollowEventTier()
{
    const SurvivalEventManager& event = *GameContext::Instance()->SurvivalEventManager;
    m_spawnNextZombieTimerMultiplier = event.GetZombieSpawnDelayMultiplier();
    m_clumpChanceMultiplier = event.GetZombieClumpChanceMultiplier();
}

// Each frame

void ZombieManager::OnUpdate()
{
    // Once the player is dead nothing more comes or goes: despawning stops as well, and waiting
    // requests stay on the stack.
    if (!m_zombieSpawn || !m_playerDeath || !m_playerDeath->IsAlive())
        return;
    // The flag starts false and flips on each frame that gets this far, so the first one spawns,
    // the second despawns, and so on. This spreads the cost over two frames.
    if (m_despawnFrame)
    {
        DespawnPassed(m_zombies, m_despawnDistance);
        DespawnPassed(m_deadZombies, m_despawnDistance);
        DespawnPassed(m_corpses, m_despawnDistance);
        DespawnPassed(m_staticZombies, m_despawnStaticDistance);
    }
    else
    {
        SpawnSections();
        SpawnStaticZombies();
    }
    m_despawnFrame = !m_despawnFrame;
    // With an interval of 2, the stack is served on frames 0, 2, 4 and so on. An interval of 0
    // would divide by zero, hence the separate case, which leaves only frame 0.
    const bool isSpawnFrame =
        m_spawnEventInterval != 0 ? engine::Time::Frame() % m_spawnEventInterval == 0 : engine::Time::Frame() == 0;
    if (isSpawnFrame && !m_zombieSpawnStack.empty())
        PopZombieForSpawn();
}

// Takes a list and its own distance, as static zombies may stay longer or shorter than the rest.
// Handles that are no longer valid are dropped on the way, without being disposed.
void ZombieManager::DespawnPassed(Handles& zombies, float distance)
{
    const float playerZ = m_playerPhysics->Transform().Position().z;
    Handles passed;
    std::erase_if(zombies, [&](const GameObjectPoolReference& handle) {
        if (!handle.IsValid())
            return true;
        // The player runs towards greater z. With a distance of 1, a zombie at z 50 stays while
        // the player is at 51 or less and goes beyond that.
        if (playerZ <= handle.Instance()->Transform().Position().z + distance)
            return false;
        const ZombieBehaviour* zombie = ZombieOf(handle);
        // Kept for now, so that its sound is not cut off; it is asked again at the next despawn
        // turn. An object without a ZombieBehaviour does not wait.
        if (zombie && zombie->SoundPlayedRecently())
            return false;
        // The handle is copied out, because erase_if overwrites its place in the list.
        passed.push_back(handle);
        return true;
    });
    // Only now, as whoever hears of it may change the list.
    for (GameObjectPoolReference& handle : passed | std::views::reverse)
        handle.Dispose();
}

// Lists

void ZombieManager::MoveZombieToDeadList(const SceneObject& zombie)
{
    const auto handle = FindHandle(m_zombies, zombie);
    // Not among the living, perhaps because it was moved before: a second call adds no second
    // entry.
    if (handle == m_zombies.end())
        return;
    // Copied before the erase, which makes the iterator invalid. From now on orders to all pass
    // this zombie by, but OnUpdate still despawns it.
    m_deadZombies.push_back(*handle);
    m_zombies.erase(handle);
}

void ZombieManager::DestroyZombie(const SceneObject& zombie)
{
    for (Handles* list : {&m_zombies, &m_deadZombies, &m_staticZombies})
        if (const auto found = FindHandle(*list, zombie); found != list->end())
        {
            // The handle leaves the list before it is disposed, so whoever reacts to the disposal
            // no longer finds it there. The copy is needed because the erase destroys the entry.
            // Corpses are not searched.
            GameObjectPoolReference handle = *found;
            list->erase(found);
            handle.Dispose();
            return;
        }
}

void ZombieManager::RemoveAllZombies()
{
    // The player is let go first, while the zombies and their pools are still there.
    if (const auto game = GameContext::Instance(); game && game->PlayerLastChance)
        game->PlayerLastChance->BreakFree();
    DropZombies();
}

void ZombieManager::DropZombies()
{
    // The pools go with them, so no more can come.
    m_zombieSpawn = nullptr;
    m_zombieSpawnStack.clear();
    if (m_zombieSpawner)
        m_zombieSpawner->Shutdown();
    m_corpsePool.Destroy();
    // Cleared without disposing each handle, since the pools they would go back to have just been
    // shut down.
    for (Handles* list : {&m_zombies, &m_deadZombies, &m_staticZombies, &m_corpses})
        list->clear();
}

void ZombieManager::OnDestroy()
{
    DropZombies();
    // Only here, not in DropZombies, so the static prefabs stay loaded after RemoveAllZombies.
    // They go after the zombies made from them.
    m_staticZombiePrefabs.Unload();
}

// Orders to all

void ZombieManager::PauseZombies(bool pause)
{
    // The order reaches only those now in the living list; the flag keeps the state for whoever
    // asks through ZombiesPaused later.
    m_zombiesPaused = pause;
    ForEachZombie(m_zombies, [pause](ZombieBehaviour& zombie) { zombie.SetMovementPaused(pause); });
}

void ZombieManager::StopAllZombies()
{
    // Shares its flag with PauseZombies, so a later PauseZombies(false) clears it.
    m_zombiesPaused = true;
    ForEachZombie(m_zombies, [](ZombieBehaviour& zombie) { zombie.StopMovement(); });
}

void ZombieManager::SetCanZombiesDetectPlayer(bool can)
{
    // Sight and movement go together here: a zombie that may not detect the player is also paused
    // and stops turning. The manager's own paused flag is left alone.
    m_canDetectPlayer = can;
    ForEachZombie(m_zombies, [can](ZombieBehaviour& zombie) {
        zombie.SetCanZombiesDetectPlayer(can);
        zombie.SetMovementPaused(!can);
        zombie.SetTurnToFaceTarget(can);
        const bool isOnItsFeet = zombie.State() == ZombieState::IDLE || zombie.State() == ZombieState::ALERT;
        // Ends the work for this zombie only, not the loop. In any state but IDLE and ALERT the
        // speed is left as it is.
        if (!can || !isOnItsFeet)
            return;
        zombie.SetSpeed(zombie.GetMovementSpeed());
        zombie.FollowSpeed(); // who came meanwhile stands idle
    });
}

void ZombieManager::OnBulletFired(float noiseDistance)
{
    // Every living zombie is told, however far away; the distance is passed on for each to judge
    // by.
    ForEachZombie(m_zombies, [noiseDistance](ZombieBehaviour& zombie) { zombie.OnBulletFired(noiseDistance); });
}

void ZombieManager::OnExplosion()
{
    ForEachZombie(m_zombies, [](ZombieBehaviour& zombie) { zombie.OnExplosion(); });
}
