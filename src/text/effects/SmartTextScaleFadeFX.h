#pragma once

#include "text/effects/SmartTextFadeFX.h"

/// Letters also grow or shrink as they come and go.
class SmartTextScaleFadeFX final : public SmartTextFadeFX
{
    ENGINE_TYPE(SmartTextScaleFadeFX, SmartTextFadeFX)

public:
    float FadeInScale() const { return m_fadeInScale; }
    void SetFadeInScale(float scale);
    float FadeOutScale() const { return m_fadeOutScale; }
    void SetFadeOutScale(float scale);

protected:
    void SetShaderValues(engine::ShaderValues& values) const override;

private:
    float m_fadeInScale = 0.0f;  // at which they begin
    float m_fadeOutScale = 2.0f; // at which they end
};
