#pragma once

#include "weapons/WeaponComponent.h"

/// Fires from the moment it is in hand until its clip is empty.
class AlwaysFireComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(AlwaysFireComponent, WeaponComponent)

public:
    void OnEquip() override;
    bool CanReleaseTrigger() override;
    void OnPutAwayWeapon() override;
};
