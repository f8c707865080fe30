#pragma once

#include "weapons/targeting/TargeterComponent.h"

/// Looks ahead in a box, perhaps with a narrower one inside whose targets come first.
class BoxTargeterComponent : public TargeterComponent
{
    ENGINE_TYPE_PLAIN(BoxTargeterComponent, TargeterComponent)

protected:
    void FindPossibleTargets(WeaponTargets& results) override;
};
