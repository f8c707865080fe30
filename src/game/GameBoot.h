#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"
#include "telemetry/AnalyticsPerformanceTimer.h"

#include <string>

class GameContext;

/// Makes the parts of the game that live as long as it does, in the order in which they need each other. What a scene
/// has brought already stays as it is. The log shows how far it came, and how long each part took.
class GameBoot
{
public:
    explicit GameBoot(GameContext& game) : m_game(game) {}

    /// Throws base::Error when something is missing that the game cannot do without, and a FileError when that is the
    /// save.
    engine::Routine Run();

private:
    engine::Routine OpenBundles();
    engine::Routine CreatePlayer();
    engine::Routine CreateInterface();
    engine::Routine CreatePicture();
    engine::Routine CreateServices();
    engine::Routine CreateMenus();
    engine::Routine CreateLateParts();

    engine::Routine CreateBalancing();
    void CreateProfile();
    engine::Routine CreateOnlineServices();
    engine::Routine LoadColours();

    // Into an empty place only
    template <typename Part>
    void Create(engine::Ref<Part>& part, const std::string& name);
    template <typename Part>
    engine::Routine FromResources(engine::Ref<Part>& part, std::string path);
    template <typename Part>
    engine::Routine FromDefinitions(engine::Ref<Part>& part, std::string name);

    GameContext& m_game;
    AnalyticsPerformanceTimer m_timer{"Bootstrap - Systems Init"};
};
