#pragma once

#include "weapons/targeting/TargeterComponent.h"

/// Looks all around, as far as its angle reaches.
class ConeTargeterComponent : public TargeterComponent
{
    ENGINE_TYPE_PLAIN(ConeTargeterComponent, TargeterComponent)

protected:
    void FindPossibleTargets(WeaponTargets& results) override;
};
