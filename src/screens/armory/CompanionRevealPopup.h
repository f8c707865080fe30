#pragma once

#include "base/StandIn.h"

#include <string>

/// Presents a companion that the player has just adopted. It cannot be opened yet.
STAND_IN class CompanionRevealPopup
{
public:
    // For the next launch: the companion's name and index.
    static inline std::string CompanionUnlockID;
    static inline int CompanionUnlockIndexID = 0;
};
