#pragma once

#include "base/StandIn.h"
#include "profile/ArmoryEvents.h"

/// Presents a companion that the player has just adopted. It cannot be opened yet.
STAND_IN class CompanionRevealPopup
{
public:
    // For the next launch: the companion's name and index.
    static constexpr auto& CompanionUnlockID = ArmoryEvents::CompanionUnlockID;
    static constexpr auto& CompanionUnlockIndexID = ArmoryEvents::CompanionUnlockIndexID;
};
