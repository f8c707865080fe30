#pragma once

#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedRun.h"
#include "ui/hud/UIHUD.h"

/// The game as it ships, in a run.
class RunTest : public StartedRunTest
{
protected:
    RunTest() { StartMenus(); }

    static UIHUD& Display() { return *GameContext::Instance()->HUD; }
};
