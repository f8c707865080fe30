#pragma once

#include "weapons/targeting/TargeterComponent.h"

/// Looks ahead in stretches that widen or narrow.
class MultiTrapezoidAiming : public TargeterComponent
{
    ENGINE_TYPE_PLAIN(MultiTrapezoidAiming, TargeterComponent)

protected:
    void FindPossibleTargets(WeaponTargets& results) override;
};
