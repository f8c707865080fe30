#pragma once

#include "base/StandIn.h"

/// The ranks of an event. No backend keeps any yet.
STAND_IN class EventLeaderboard
{
public:
    /// The next reader asks the backend again.
    void Invalidate() {}
};
