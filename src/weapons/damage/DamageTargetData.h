#pragma once

#include "weapons/WeaponComponentData.h"

#include <string>

/// What a hit does to its target.
struct DamageTargetData : WeaponComponentData
{
    ENGINE_RECORD(DamageTargetData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    int m_damage = 100;                        // one hit
    std::string m_zombieDeathAnim = "Default"; // see ZombieAnimationSet
    float m_damageDuration = -1.0f;            // seconds over which the damage is spread; −1: at once
    bool m_applyExplosionDamage = false;
};
