#pragma once

#include "weapons/WeaponComponentData.h"

/// Rounds that can be taken back from the dead.
struct AmmoRecoverData : WeaponComponentData
{
    ENGINE_RECORD(AmmoRecoverData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_chanceToRecoverAmmo = -1.0f; // 0 to 1; −1: never
};
