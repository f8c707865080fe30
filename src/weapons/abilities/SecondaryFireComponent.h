#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// What a weapon can do besides firing, with a button of its own.
STAND_IN class SecondaryFireComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(SecondaryFireComponent, WeaponComponent)

public:
    virtual bool SecondaryFireAvailable() { return false; }
    virtual void TriggerSecondaryFire() {}
};
