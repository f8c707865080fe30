#pragma once

#include "base/StandIn.h"
#include "online/requests/OnlineRequests.h"

#include <memory>

class EventDefinition;

/// How the player came off in an event that is over, beside the best three, and what it brings. It shows nothing yet,
/// and is collected at once.
STAND_IN class EventEndedPopup
{
public:
    using RankedRewardResult = Brenzo::Orbalt::Services::RankedRewardResult;

    /// Before it is opened by the trigger of its name.
    static void SetContents(std::shared_ptr<const EventDefinition> /*event*/, RankedRewardResult /*result*/,
                            Online::Leaderboards::Scores /*top3*/)
    {}
    /// The player has pressed the button.
    static inline bool s_collecting = true;
};
