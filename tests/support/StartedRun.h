#pragma once

#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"

/// A test that goes on from the menus into runs.
class StartedRunTest : public StartedGameTest
{
protected:
    using StartedGameTest::StartedGameTest;

    /// Keeps the player at the start, far from all zombies, until they have the controls.
    void StandStill()
    {
        GameContext::Instance()->PlayerMovement->SetEnabled(false);
        Step(60);
    }
};
