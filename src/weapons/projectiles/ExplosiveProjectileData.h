#pragma once

#include "weapons/WeaponComponentData.h"

#include <string>

/// What a launcher fires.
struct ExplosiveProjectileData : WeaponComponentData
{
    ENGINE_RECORD(ExplosiveProjectileData, WeaponComponentData)

    bool ShouldCreateComponent() const override { return m_active && !m_explosiveShellPrefabName.empty(); }
    const engine::Type& GetComponentType() const override;
    bool KeepAltModeInstance() const override { return true; }

    std::string m_explosiveShellPrefabName; // below Weapons/Prefabs/Projectiles
    bool m_manualFiring = false;            // not with the weapon's shots, only on request
    int m_projectileCount = 1;              // that can be under way at once
    int m_explosionRadius = -1;             // metres; −1: the explosion's own
    int m_damageOverride = -1; // −1: that of the weapon's hits, or when fired on request the explosion's own
};
