#pragma once

#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "player/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"
#include "ui/hud/UIHUD.h"

/// The game as it ships, in a run.
class RunTest : public StartedGameTest
{
protected:
    RunTest() { StartMenus(); }

    static PlayerProfile& Profile() { return *GameContext::Instance()->PlayerProfile; }
    static UIHUD& Display() { return *GameContext::Instance()->HUD; }

    /// The player stands where they are, far from all zombies.
    void EnterRun(const std::string& level)
    {
        HandOverStoryRun(Profile(), StoryStage::OfLevel(level).value_or(StoryStage()));
        Profile().SetValue(ProfileKeys::RunLevelSelected, level);
        UI().Trigger("ForceIntoGame");
        StepUntil(
            [] { return GameContext::Instance()->WorldManager && GameContext::Instance()->WorldManager->m_loaded; });
        GameContext::Instance()->PlayerMovement->SetEnabled(false);
        Step(60); // until the player has the controls
    }
};
