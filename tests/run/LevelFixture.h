#pragma once

#include "engine/assets/Assets.h"
#include "support/StartedRun.h"

/// Runs along the shipped levels, with a player who is put where the test wants.
class LevelTest : public StartedRunTest
{
protected:
    LevelTest() { StartMenus(); }

    /// Changes what the run is about to load.
    template <typename Change>
    static void Prepare(Change change)
    {
        UI().OnSceneLoaded.Add(&UI(), [change](std::string_view scene) {
            if (scene != "Game")
                return;
            auto* header =
                engine::Assets::Load<LevelDefinitionHeader>("definitions:LevelDefinitions/Headers/CountryHeader");
            auto* level = engine::Assets::Load<LevelDefinition>("level_definitions:LevelDefinitions/Country");
            change(*level, *header);
        });
    }
};
