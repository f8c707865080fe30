#pragma once

#include "engine/types/Type.h"

/// Tuning of one weapon component, and whether the weapon has it. Each kind names the component that it tunes.
struct WeaponComponentData
{
    ENGINE_RECORD(WeaponComponentData)

    virtual ~WeaponComponentData() = default;

    virtual bool ShouldCreateComponent() const { return m_active; }
    virtual const engine::Type& GetComponentType() const;
    /// Whether an alternate firing mode goes on with the component that the weapon has already.
    virtual bool KeepAltModeInstance() const { return false; }

    void Disable() { m_active = false; }

    bool m_active = false;
};
