#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"

/// All about an event: its prizes and its ranks. It cannot be opened yet.
STAND_IN class EventLeaderboardPopup
{
public:
    static inline engine::Event<> AOnPopupExit;
};
