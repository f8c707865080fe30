#pragma once

#include "weapons/WeaponComponent.h"

/// For weapons with a halo: has the player's eyes show those, and may say how.
class GhostGlowComponent : public WeaponComponent
{
    ENGINE_TYPE(GhostGlowComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

private:
    bool m_overrideGhostGlowProperties = false;
    float m_intensityOverride = 1.0f;
    float m_blurSizeOverride = 1.0f;
    int m_blurIterationsOverride = 2;
    float m_fogFadeDistanceMultiplierOverride = 1.0f;
};
