#pragma once

#include "weapons/explosions/Explosion.h"

/// Tears apart those at its very middle, and nobody else.
class GibbingByDistanceExplosion : public Explosion
{
    ENGINE_TYPE(GibbingByDistanceExplosion, Explosion)

public:
    float GetGibChanceForTarget(const SceneObject& target) const override;

private:
    float m_gibbingDistanceThreshold = 0.1f; // share of the radius
};
