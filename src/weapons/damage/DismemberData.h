#pragma once

#include "weapons/WeaponComponentData.h"

/// How often hits take limbs off; chances from 0 to 1.
struct DismemberData : WeaponComponentData
{
    ENGINE_RECORD(DismemberData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_armDismemberChance = 0.2f;
    float m_legDismemberChance = 0.2f;
    float m_torsoDismemberChance = 0.0f;
};
