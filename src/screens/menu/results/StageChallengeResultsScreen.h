#pragma once

#include "base/StandIn.h"
#include "ui/UIScreen.h"

/// What a stage of the story brought. RoundScreen stands in its place yet.
STAND_IN class StageChallengeResultsScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(StageChallengeResultsScreen, UIScreen)

public:
    /// From the row of this number to the counter.
    void LaunchGold([[maybe_unused]] const engine::SceneObject& start, [[maybe_unused]] int index) {}
};
