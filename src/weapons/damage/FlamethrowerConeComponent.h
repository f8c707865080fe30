#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Scorches and stuns whom it hits.
STAND_IN class FlamethrowerConeComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(FlamethrowerConeComponent, WeaponComponent)
};
