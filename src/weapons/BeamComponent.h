#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// A beam from the muzzle to the target.
STAND_IN class BeamComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(BeamComponent, WeaponComponent)

public:
    void SetDuration([[maybe_unused]] float seconds) {}
    /// Without a target it points where it did.
    void SetBeamTarget(engine::SceneObject*) {}
};
