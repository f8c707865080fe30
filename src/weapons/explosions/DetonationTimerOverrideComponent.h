#pragma once

#include "weapons/WeaponComponent.h"

/// The delayed explosions of its weapon wait at least this long.
class DetonationTimerOverrideComponent : public WeaponComponent
{
    ENGINE_TYPE(DetonationTimerOverrideComponent, WeaponComponent)

public:
    float MinDelayOverride() const { return m_minDelayOverride; }

private:
    float m_minDelayOverride = 0.0f; // seconds
};
