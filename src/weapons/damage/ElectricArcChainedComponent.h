#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Stuns whom it hits, and jumps on to those around.
STAND_IN class ElectricArcChainedComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(ElectricArcChainedComponent, WeaponComponent)
};
