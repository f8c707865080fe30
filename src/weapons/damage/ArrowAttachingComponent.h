#pragma once

#include "base/StandIn.h"
#include "utils/Constants.h"
#include "weapons/WeaponComponent.h"

/// Arrows that stick in what they hit. Heads stay on for them.
STAND_IN class ArrowAttachingComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(ArrowAttachingComponent, WeaponComponent)

public:
    /// Where an arrow goes; none when the target has no such place.
    static engine::SceneObject* GetArrowLocator(engine::SceneObject& target, bool isCrit)
    {
        return target.FindBelowByTag(isCrit ? Constants::TagLocatorTargetHead : Constants::TagLocatorBloodSplatter);
    }
};
