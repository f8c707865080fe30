#pragma once

#include "engine/picture/effects/ScreenEffect.h"

namespace engine
{

/// What is brighter than a white wall shines beyond its edges. Takes the place of the scenes' own glare.
class Bloom : public ScreenEffect
{
    ENGINE_TYPE(Bloom, ScreenEffect)

public:
    void SetStrength(float strength) { m_strength = strength; }
    void SetThreshold(float brightness) { m_threshold = brightness; }

    void SetSpread(const GlareSpread& spread) { m_spread = spread; }

    void AddTo(ScreenEffects& effects) const override;

private:
    float m_strength = 0.085f;
    float m_threshold = 1.1f; // 1 is a white wall
    GlareSpread m_spread;
};

} // namespace engine
