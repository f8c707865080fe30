#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Those who are thrown hurt whom they hit.
STAND_IN class KnockbackCollateralComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(KnockbackCollateralComponent, WeaponComponent)
};
