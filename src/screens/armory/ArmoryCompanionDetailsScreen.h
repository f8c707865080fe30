#pragma once

#include "base/StandIn.h"
#include "profile/ArmoryEvents.h"

/// The armory's page about one companion. It cannot be opened yet.
STAND_IN class ArmoryCompanionDetailsScreen
{
public:
    /// A companion was adopted or trained, here or elsewhere: its new level.
    static constexpr auto& OnCompanionUpgraded = ArmoryEvents::OnCompanionUpgraded;
};
