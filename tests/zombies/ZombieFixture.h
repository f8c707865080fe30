/*
 * Starts a run of a chosen level with its spawning turned down, holds the player still and
 * unharmed, and gives tests short ways to spawn, hit, reuse and observe zombies. The constructor
 * hooks into the loading of the scene before it enters the run, then settles the player at the
 * origin. The static helpers reach the managers through GameContext::Instance(), so they need the
 * run that the constructor has started.
 */
#pragma once

#include "content/levels/LevelDefinition.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "game/WorldManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/InGameAudio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedRun.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

/// A level as it ships, on which nobody comes by themselves. The player stands where the test puts them, and lives.
class ZombieTest : public StartedRunTest
{
protected:
    using Vector3 = engine::Vector3;

    explicit ZombieTest(const std::string& level = "Country", int zombies = 0)
    {
        StartMenus();
        // Added before EnterRun(), so that the definition is changed while the scene loads. Level
        // and zombies are captured by value because the handler may outlive the constructor's
        // arguments.
        UI().OnSceneLoaded.Add(&UI(), [level, zombies](std::string_view scene) {
            if (scene != "Game")
                return;
            auto* definition = engine::Assets::Load<LevelDefinition>("level_definitions", "LevelDefinitions/" + level);
            definition->m_zombieSpawnDefinition->m_maxZombies = zombies;
            // A chance below zero cannot be met by a roll, so no crate brings guards.
            for (auto& crates : definition->m_weaponCrateSpawnDefinition->m_WeaponCrateSpawnSections)
                crates.m_guardsChance = -1.0f;
        });
        EnterRun(level);
        PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
        // With movement off, the player stays where PutPlayer() last put them.
        player.SetEnabled(false);
        player.GetComponent<PlayerCollisionHandler>()->SetInvincible(true);
        // Who was just heard is not taken away yet, and they groan when they like.
        engine::DestroyNow(GameContext::Instance()->InGameAudio.get());
        PutPlayer(0.0f);
    }

    static ZombieManager& Manager() { return *GameContext::Instance()->ZombieManager; }
    static ZombieDamage& Damage() { return *GameContext::Instance()->ZombieDamage; }
    static void PutPlayer(float z, float x = 0.0f)
    {
        GameContext::Instance()->PlayerMovement->Transform().SetPosition({x, 0.0f, z});
    }
    // The fraction is cut off: 0.5 seconds give 25 frames, 0.05 give 2, and less than one frame
    // gives none.
    void Wait(float seconds) { Step(static_cast<int>(seconds / 0.02f)); }

    /// One that stands on its feet and minds nobody, unless the changes say otherwise.
    static ZombieBehaviour& Spawn(float z, ZombieSpawnData wanted = {}, float x = 0.0f)
    {
        // Any position already in the wanted data is overwritten; place a zombie through z and x,
        // or move it after spawning.
        wanted.NewZombiePos = {x, 0.0f, z};
        if (wanted.ZombieProx == ZombieProxy::Undefined)
            wanted.ZombieProx = ZombieProxy::Easy;
        // Negative overrides become 0, while a positive one such as 1.1 passes unchanged. Pointers
        // are listed because a list of the values would hold copies, and the data would stay as it
        // was.
        for (float* chance : {&wanted.LyingDownChanceOverride, &wanted.EatingChanceOverride, &wanted.AlertOverride})
            *chance = std::max(*chance, 0.0f);
        return *Manager().SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    }
    /// Gives it back, and takes from the pools until it comes again.
    static void Reuse(ZombieBehaviour& zombie, const ZombieSpawnData& wanted = {})
    {
        Manager().DestroyZombie(*zombie.GetObject());
        // Up to 200 spawns are tried, and the loop ends as soon as the wanted object is active
        // again. Each other zombie that turns up is moved out to z 200, with its own x, to keep it
        // away from the scene.
        for (int i = 0; i < 200 && !zombie.IsActivated(); ++i)
            if (ZombieBehaviour& other = Spawn(20.0f, wanted); &other != &zombie)
                other.Transform().SetPosition({static_cast<float>(i), 0.0f, 200.0f});
        // A failure here leaves only this helper; the calling test runs on, marked as failed.
        ASSERT_TRUE(zombie.IsActivated());
    }
    static float DistanceToPlayer(const ZombieBehaviour& zombie)
    {
        return engine::Distance(zombie.Transform().Position(),
                                GameContext::Instance()->PlayerMovement->Transform().Position());
    }
    static bool StandsIdle(const ZombieBehaviour& zombie)
    {
        // One playing clip whose name starts with "idle" is enough, even if others play beside it.
        const engine::ClipPlayer& clips = *zombie.AnimationComponent();
        return std::ranges::any_of(clips.ClipNames(), [&](const std::string& name) {
            return name.starts_with("idle") && clips.IsPlaying(name);
        });
    }
    static DamageInfo Hit(float damage)
    {
        DamageInfo info;
        info.damageAmount = damage;
        return info;
    }
};
