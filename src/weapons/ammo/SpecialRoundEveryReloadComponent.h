#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Makes one round of each clip a special one. None is yet.
STAND_IN class SpecialRoundEveryReloadComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(SpecialRoundEveryReloadComponent, WeaponComponent)

public:
    /// 0: the next one.
    int ShotsToSpecial() const { return 0; }
    bool IsSpecialShotValid() const { return false; }
};
