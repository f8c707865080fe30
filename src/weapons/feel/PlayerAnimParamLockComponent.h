#pragma once

#include "weapons/WeaponComponent.h"

/// Steadies the player's head where they carry a torch.
class PlayerAnimParamLockComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(PlayerAnimParamLockComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
};
