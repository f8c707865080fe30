#pragma once

#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"

#include <string>

/// The game as it ships, on its way from the menus into runs.
class StartedRunTest : public StartedGameTest
{
protected:
    static PlayerProfile& Profile() { return *GameContext::Instance()->PlayerProfile; }
    static engine::Ref<WorldManager> World() { return GameContext::Instance()->WorldManager; }

    /// What the menus write before a run; any level, also one that the story does not have.
    static void ChooseLevel(const std::string& level)
    {
        HandOverStoryRun(Profile(), StoryStage::OfLevel(level).value_or(StoryStage()));
        Profile().SetValue(ProfileKeys::RunLevelSelected, level);
    }
    /// Into the chosen level; false when it does not load.
    bool LoadLevel()
    {
        UI().Trigger("ForceIntoGame");
        return StepUntil([] { return World() && World()->m_loaded; });
    }
};
