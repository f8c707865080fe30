#pragma once

#include "weapons/WeaponComponent.h"

/// Whoever picks this weapon up keeps the night vision that they had with their own.
class NVGRetainComponent : public WeaponComponent
{
    ENGINE_TYPE(NVGRetainComponent, WeaponComponent)

public:
    void SetNightVisionOn(bool on);

    void OnEquip() override;
    void OnPutAwayWeapon() override { SetNightVisionOn(false); }
    void OnUnequip() override { SetNightVisionOn(false); }
};
