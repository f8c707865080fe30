#pragma once

#include "weapons/WeaponComponentData.h"

/// Rounds that come back by themselves.
struct AmmoRechargeData : WeaponComponentData
{
    ENGINE_RECORD(AmmoRechargeData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_ammoRechargeRate = 1.0f; // seconds for each; 0 or less: none come
};
