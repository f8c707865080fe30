#pragma once

#include "weapons/WeaponComponentData.h"

/// Damage to those who stand beside the target.
struct SplashData : WeaponComponentData
{
    ENGINE_RECORD(SplashData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_splashDamageRadius = -1.0f; // metres
};
