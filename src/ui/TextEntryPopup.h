#pragma once

#include "base/StandIn.h"

#include <string>

/// Asks the player for a text. It cannot be opened yet.
STAND_IN class TextEntryPopup
{
public:
    static inline std::string DefaultText; // for the next launch
};
