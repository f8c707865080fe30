#pragma once

#include "base/StandIn.h"

#include <string_view>

/// The platform's players on this device. There is only one yet.
STAND_IN class MultiProfileManager
{
public:
    /// Of the present player, for the platform too.
    static void SetLanguage([[maybe_unused]] std::string_view language) {}

    /// The platform's own menu lies over the game.
    static inline bool CorvaneOverlayOpen = false;
};
