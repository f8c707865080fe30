#pragma once

#include "base/StandIn.h"

/// The platform's players on this device. There is only one yet.
STAND_IN class MultiProfileManager
{
public:
    /// The platform's own menu lies over the game.
    static inline bool CorvaneOverlayOpen = false;
};
