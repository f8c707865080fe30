#pragma once

#include "weapons/WeaponComponent.h"

/// One shot for each pull of the trigger.
class SingleShotComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(SingleShotComponent, WeaponComponent)

public:
    bool CanTriggerWeapon(bool triggerHeld) override { return !(triggerHeld && Enabled()); }
};
