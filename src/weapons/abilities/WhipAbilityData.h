#pragma once

#include "weapons/WeaponComponentData.h"

/// How hard and how far a whip lashes.
struct WhipAbilityData : WeaponComponentData
{
    ENGINE_RECORD(WhipAbilityData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_whipDamage = 1.0f;
    float m_whipBoxWidth = 10.0f;  // metres
    float m_whipBoxLength = 10.0f; // metres ahead of the player
};
