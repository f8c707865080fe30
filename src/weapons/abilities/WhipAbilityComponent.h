#pragma once

#include "base/StandIn.h"
#include "weapons/abilities/SecondaryFireComponent.h"

/// Lashes everything in a box before the player.
STAND_IN class WhipAbilityComponent : public SecondaryFireComponent
{
    ENGINE_TYPE_PLAIN(WhipAbilityComponent, SecondaryFireComponent)

public:
    bool UsesRegularAmmo() const { return false; }
};
