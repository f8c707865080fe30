#pragma once

#include "weapons/WeaponComponentData.h"

/// How many of the bullets glow.
struct TracerData : WeaponComponentData
{
    ENGINE_RECORD(TracerData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    int m_tracerFrequency = 3; // one of so many shots
};
