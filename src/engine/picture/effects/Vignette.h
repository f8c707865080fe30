#pragma once

#include "engine/picture/effects/ScreenEffect.h"

namespace engine
{

/// Darkens the corners and lets colours part towards them.
class Vignette final : public ScreenEffect
{
    ENGINE_TYPE(Vignette, ScreenEffect)

public:
    void AddTo(ScreenEffects& effects) const override;

private:
    float m_intensity = 0.3f;  // added to that of the look
    float m_aberration = 0.0f; // pixels between red and blue in the corners, at 720 lines
};

} // namespace engine
