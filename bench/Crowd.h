/*
 * Keeps a run full of zombies and the player alive in it, for benchmarks that measure or film a
 * crowd. Room is made first, by a handler that raises the limits of the selected level when the
 * game scene loads, so it has to be registered before the run is entered. Filling up and
 * invincibility work on the world of a run and need one that has begun. Zombies are topped up
 * rather than replaced, so a caller repeats the filling as they fall.
 */
#pragma once

#include "engine/assets/Assets.h"
#include "engine/maths/Random.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

inline constexpr size_t Crowd = 60; // as many as the game is made for

/// Few levels ask for so many, and their pools would not have them.
inline void MakeRoomForCrowds()
{
    SteppedGame::UI().OnSceneLoaded.Add(&SteppedGame::UI(), [](std::string_view scene) {
        if (scene != "Game")
            return;
        const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
        const std::string path = "LevelDefinitions/" + profile.GetValue(ProfileKeys::RunLevelSelected).ToString();
        ZombieSpawnDefinition& spawns =
            *engine::Assets::Load<LevelDefinition>("level_definitions", path)->m_zombieSpawnDefinition;
        spawns.m_maxZombies = Crowd;
        spawns.m_maxZombiesPerPool = Crowd;
    });
}

/// Metres ahead of the player.
inline void FillUpCrowd(float nearest = 30.0f, float farthest = 60.0f, size_t size = Crowd)
{
    ZombieManager& zombies = *GameContext::Instance()->ZombieManager;
    const engine::Vector3 player = SteppedGame::World()->m_playerPhysics->Transform().Position();
    // Counts attempts, not successes: with 57 alive and 60 wanted it asks for three, and any that
    // didn't come are asked for at the next call.
    for (size_t count = zombies.Zombies().size(); count < size; ++count)
    {
        ZombieSpawnData zombie;
        zombie.ZombieProx = ZombieProxy::Easy;
        zombie.NewZombiePos = player + engine::Vector3(engine::Random::Range(-12.0f, 12.0f), 0.0f,
                                                       engine::Random::Range(nearest, farthest));
        zombies.SpawnZombie(zombie);
    }
}

inline void MakeInvincible()
{
    PlayerMovement& player = *SteppedGame::World()->m_playerMovement;
    player.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    player.SetDisableFlatWallDeath(true);
}

inline std::string CauseOfDeath()
{
    const PlayerDeath& death = *GameContext::Instance()->PlayerDeath;
    // A player who is still alive was not stopped by a death. Otherwise the killer's name goes
    // before the mere kind of death.
    if (death.IsAlive())
        return "no way on";
    if (const ZombieBehaviour* killer = death.KillerZombie())
        return killer->ZombieDefinition()->Name();
    return base::EnumToText(PlayerDeath::LastDeathResult().deathType);
}
