#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

/// Fires projectiles in place of hitting at once. No weapon has one yet.
STAND_IN class WeaponProjectileComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(WeaponProjectileComponent, WeaponComponent)

public:
    /// Only when something else asks for it, not with each shot.
    bool ManualFiring() const { return false; }
};
