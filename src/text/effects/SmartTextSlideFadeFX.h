#pragma once

#include "text/effects/SmartTextFadeFX.h"

/// Letters also slide into their places, and out of them.
class SmartTextSlideFadeFX final : public SmartTextFadeFX
{
    ENGINE_TYPE(SmartTextSlideFadeFX, SmartTextFadeFX)

public:
    float SlideGap() const { return m_slideGap; }
    void SetSlideGap(float units);

protected:
    void SetShaderValues(engine::ShaderValues& values) const override;

private:
    float m_slideGap = 20.0f; // how far, in units of the canvas
};
