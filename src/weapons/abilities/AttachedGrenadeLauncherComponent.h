#pragma once

#include "base/StandIn.h"
#include "weapons/abilities/SecondaryFireComponent.h"

/// A launcher under the barrel, with one grenade.
STAND_IN class AttachedGrenadeLauncherComponent : public SecondaryFireComponent
{
    ENGINE_TYPE_PLAIN(AttachedGrenadeLauncherComponent, SecondaryFireComponent)
};
