#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Arrows that stick in what they hit. Heads stay on for them.
STAND_IN class ArrowAttachingComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(ArrowAttachingComponent, WeaponComponent)
};
