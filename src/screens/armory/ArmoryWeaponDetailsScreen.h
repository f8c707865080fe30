#pragma once

#include "base/StandIn.h"
#include "profile/ArmoryEvents.h"

/// The armory's page about one weapon. It cannot be opened yet.
STAND_IN class ArmoryWeaponDetailsScreen
{
public:
    /// A weapon was built or upgraded, here or elsewhere: its level's definition, if it has one, and the level.
    static constexpr auto& OnWeaponUpgraded = ArmoryEvents::OnWeaponUpgraded;
};
