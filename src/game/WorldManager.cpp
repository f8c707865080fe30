/*
 * Carries the world of one level from loading to teardown. OnStart hands the work to LevelLoad; if
 * that throws, the UI takes the player out of the level. OnUpdate does nothing until m_inited is
 * set, then renews the ground and after it the props, at first every frame and later at intervals.
 * OnDestroy empties the pools and lets go of the level's assets.
 */
#include "game/WorldManager.h"

#include "content/companions/CompanionDefinition.h"
#include "content/levels/LevelGenerator.h"
#include "content/spawning/StoryProxyZombies.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/LevelAdaptiveDifficultyManager.h"
#include "game/LevelLoad.h"
#include "game/pools/GameObjectPool.h"
#include "game/world/PropSpawner.h"
#include "graphics/quality/WorldDeviceQuality.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "player/running/PlayerMovement.h"
#include "ui/UIManager.h"
#include "utils/timing/Timers.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/explosions/ExplosionGroupData.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

void WorldManager::Describe(engine::TypeBuilder<WorldManager>& type)
{
    type.Field("m_playerPhysics", &WorldManager::m_playerPhysics)
        .Field("m_playerMovement", &WorldManager::m_playerMovement)
        .Field("m_zombieManager", &WorldManager::m_zombieManager)
        .Field("m_zombieDamage", &WorldManager::m_zombieDamage)
        .Field("m_challengeManager", &WorldManager::m_challengeManager)
        .Field("m_levelAdaptiveDifficultyManager", &WorldManager::m_levelAdaptiveDifficultyManager)
        .Field("m_cameraColourGrading", &WorldManager::m_cameraColourGrading)
        .Field("m_storyProxyZombies", &WorldManager::m_storyProxyZombies)
        .Field("m_levelGenerator", &WorldManager::m_levelGenerator)
        .Field("m_weaponCrateManager", &WorldManager::m_weaponCrateManager)
        .Field("m_propSpawnDistanceSettings", &WorldManager::m_propSpawnDistanceSettings)
        .Field("m_flashlightLevelShaders", &WorldManager::m_flashlightLevelShaders)
        .Field("m_distanceScale", &WorldManager::m_distanceScale)
        .Field("m_worldUpdateFrequency", &WorldManager::m_worldUpdateFrequency);
}

WorldManager::WorldManager() = default;
WorldManager::~WorldManager() = default;

void WorldManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->WorldManager = this;
    GetObject()->AddComponent<WorldDeviceQuality>();
}

void WorldManager::OnStart()
{
    StartRoutine(Load());
}

engine::Routine WorldManager::Load()
{
    try
    {
        LevelLoad load(*this);
        co_await load.Run();
    }
    catch (const std::exception&)
    {
        // This has to stay inside the handler, because it logs the exception being handled.
        engine::Log::CurrentException("The level cannot be loaded");
        UIManager& ui = *GameContext::Instance()->UIManager;
        // The routine is started on the UI and not on this component, which belongs to the level
        // that is being left.
        ui.StartRoutine(ui.LeaveDamagedLevel());
    }
}

void WorldManager::OnUpdate()
{
    if (!m_inited || !IsUpdateDue())
        return;
    // Ground comes before props: laying a tile can queue props, and those can then appear in the
    // same update.
    UpdateGroundTiles();
    UpdateProps();
    // With the default of 0.25 the world is looked at about four times a second once the interval
    // is in force.
    m_updateFrequencyTimer = m_worldUpdateFrequency;
    m_playerZPosAtLastPropSpawn = PlayerPosition().z;
    if (CompetitiveEndgameModeManager::IsEnabled())
        CompetitiveEndgameModeManager::Instance()->UpdateProps();
}

/// Every frame behind the loading screen, then now and again.
bool WorldManager::IsUpdateDue()
{
    // As long as the interval is off, the timer is not even touched and each frame is due.
    return !m_updateFrequencyEnabled || Utils::UpdateTimer(m_updateFrequencyTimer, engine::Time::Delta());
}

void WorldManager::OnDestroy()
{
    // This goes first because it reads the level's header to find the companions, and the header
    // is unloaded below.
    PurgeAssets();
    ExplosionGroupData::ForgetAll();
    m_levelLightingResource.Unload();
    engine::Assets::Unload(m_levelDefinition.get());
    engine::Assets::Unload(m_levelDefinitionHeader.get());
    if (m_cameraColourGrading)
        m_cameraColourGrading->SetLookup(nullptr);
}

void WorldManager::PurgeAssets()
{
    // The header and the spawner are checked because a load that stopped early may have left
    // either of them unset.
    if (m_levelDefinitionHeader)
        for (const auto& member : m_levelDefinitionHeader->m_levelSquadData.m_companions)
            if (member.m_companionDefinition)
                member.m_companionDefinition->UnloadCompanionPrefab();
    if (m_propSpawner)
        m_propSpawner->Shutdown();
    for (const auto& [name, pool] : m_groundTilePools)
        pool->Destroy();
    m_groundTilePools.clear();
    if (CompetitiveEndgameModeManager::IsEnabled())
        CompetitiveEndgameModeManager::Instance()->PurgeAssets();
    // Comes last, when companions, props and pools have let go of what they held; earlier, those
    // assets could still count as used.
    engine::Assets::UnloadUnused();
}
