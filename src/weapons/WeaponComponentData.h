#pragma once

#include "engine/types/Type.h"

/// Tuning of one weapon component, and whether the weapon has it.
struct WeaponComponentData
{
    ENGINE_RECORD(WeaponComponentData)

    bool m_active = false;
};
