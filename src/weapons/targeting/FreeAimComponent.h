#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Lets the player aim freely for as long as they hold the weapon.
STAND_IN class FreeAimComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(FreeAimComponent, WeaponComponent)
};
