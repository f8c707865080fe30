#pragma once

#include "weapons/WeaponComponent.h"

/// A weapon that is taken out empty is reloaded on the way up.
class QuickSwapReloadComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(QuickSwapReloadComponent, WeaponComponent)

public:
    void OnEquip() override;
};
