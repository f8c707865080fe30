#pragma once

#include "weapons/WeaponComponent.h"

/// Hits also whoever stands around the first target.
class SplashComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(SplashComponent, WeaponComponent)

public:
    bool GetTargetsToDamageWithShot(WeaponTargets& targets) override;
};
