#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

#include <optional>
#include <string>

class PlayerProfile;
class ProxyZombiesResource;
class WeaponCrateSpawnDefinition;
class WorldManager;
class ZombieManager;
class ZombieSpawnDefinition;

/// Turns what the menus chose into a level to play, a piece a frame, so that the loading bar moves.
class LevelLoad
{
public:
    explicit LevelLoad(WorldManager& world) : m_world(world) {}

    engine::Routine Run();

private:
    // However the load ends, what it stopped goes on.
    struct PhysicsStop
    {
        PhysicsStop();
        ~PhysicsStop();
    };
    struct TimeStop
    {
        TimeStop();
        ~TimeStop();
    };

    /// Takes the bar one of its steps on.
    void MoveBar(const std::string& textKey);
    /// The same, and lets it be seen.
    engine::Routine Advance(std::string textKey);

    bool LoadDefinitions();
    engine::Routine WarmUpShaders();
    void LoadProxyZombies();
    std::string ProxyZombiesPath() const;
    void LoadSpawnDefinitions();
    void SetManagersActive(bool active) const;
    engine::Routine PrepareZombieDamage();
    void PrepareCrates();
    void LoadWounds(ZombieManager& zombies) const;
    void PrepareZombies();
    void PrepareChallenges();
    void PlacePlayer();
    void TakeTiles();
    void LoadLighting();
    void StartLevelGenerator();
    void BeginRun();
    void ShowLevel();
    void LeaveForMenus() const;

    WorldManager& m_world;
    engine::Ref<PlayerProfile> m_profile;
    engine::Ref<ProxyZombiesResource> m_proxyZombies;
    engine::Ref<WeaponCrateSpawnDefinition> m_crates;
    engine::Ref<ZombieSpawnDefinition> m_zombies;
    float m_stepsDone = 0.0f;
    std::optional<PhysicsStop> m_physicsStop;
    std::optional<TimeStop> m_timeStop;
};
