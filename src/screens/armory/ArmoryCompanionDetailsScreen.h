#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"

class CompanionDefinition;

/// The armory's page about one companion. It cannot be opened yet.
STAND_IN class ArmoryCompanionDetailsScreen
{
public:
    /// A companion was adopted or trained, here or elsewhere: its new level.
    static inline engine::Event<const CompanionDefinition&, int> OnCompanionUpgraded;
};
