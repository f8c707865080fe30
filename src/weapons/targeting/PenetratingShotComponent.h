#pragma once

#include "weapons/WeaponComponent.h"

/// Lets piercing bullets go on through the first target, to whoever stands behind.
class PenetratingShotComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(PenetratingShotComponent, WeaponComponent)

public:
    bool GetTargetsToDamageWithShot(WeaponTargets& targets) override;
};
