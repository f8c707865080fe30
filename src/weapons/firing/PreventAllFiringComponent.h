#pragma once

#include "weapons/WeaponComponent.h"

/// A weapon that neither fires nor aims.
class PreventAllFiringComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(PreventAllFiringComponent, WeaponComponent)

public:
    bool CanTriggerWeapon(bool) override { return false; }
    bool CanAimWeapon(bool) override { return false; }
};
