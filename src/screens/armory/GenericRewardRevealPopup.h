#pragma once

#include "base/StandIn.h"
#include "game/GameContext.h"
#include "profile/Prize.h"
#include "ui/UIManager.h"

/// Shows a prize that the player has been given. Its popup does not tell which yet.
STAND_IN class GenericRewardRevealPopup
{
public:
    static void LaunchPrizeFlow(const Prize&, [[maybe_unused]] bool triggerBuild, IncrementContext)
    {
        GameContext::Instance()->UIManager->Trigger("LaunchGenericRewards");
    }
};
