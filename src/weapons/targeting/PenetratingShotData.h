#pragma once

#include "weapons/WeaponComponentData.h"

/// Bullets that go on through the first target.
struct PenetratingShotData : WeaponComponentData
{
    ENGINE_RECORD(PenetratingShotData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    bool m_overideAmmo = false; // changes nothing: only piercing ammunition says how wide the way is
};
