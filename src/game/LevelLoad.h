#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

#include <optional>
#include <string>

class PlayerProfile;
class ProxyZombiesResource;
class WeaponCrateSpawnDefinition;
class WorldManager;
class ZombieSpawnDefinition;

/// Turns what the menus chose into a level to play, a piece a frame, so that the loading bar moves.
class LevelLoad
{
public:
    explicit LevelLoad(WorldManager& world) : m_world(world) {}

    /// Throws when something is missing that the level cannot do without.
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

    // In this order
    engine::Routine LoadDefinitions();
    engine::Routine CompileNewShaders();
    engine::Routine WarmUpShaders();
    engine::Routine PrepareManagers();
    engine::Routine PrepareScenery();
    void BeginRun();
    void ShowLevel();

    // Managers
    void SetManagersActive(bool active) const;
    void LoadProxyZombies();
    std::string ProxyZombiesPath() const;
    void PrepareCrates();
    void PlacePlayer();
    void LoadZombieSpawnDefinition();
    void LoadAdditionalWeaponData() const;
    void PrepareZombies() const;

    // Scenery
    void TakeTiles();
    void MeasureLevel();
    void LoadLightingDefinition();
    void StartLevelGenerator();

    WorldManager& m_world;
    engine::Ref<PlayerProfile> m_profile;
    engine::Ref<ProxyZombiesResource> m_proxyZombies;
    engine::Ref<WeaponCrateSpawnDefinition> m_crates;
    engine::Ref<ZombieSpawnDefinition> m_zombies;
    float m_stepsDone = 0.0f;
    std::optional<PhysicsStop> m_physicsStop;
    std::optional<TimeStop> m_timeStop;
};
