#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"

class WeaponDefinition;
class WeaponLevelDefinition;

/// The armory's page about one weapon. It cannot be opened yet.
STAND_IN class ArmoryWeaponDetailsScreen
{
public:
    /// A weapon was built or upgraded, here or elsewhere: its level's definition, if it has one, and the level.
    static inline engine::Event<const WeaponDefinition&, const WeaponLevelDefinition*, int> OnWeaponUpgraded;
};
