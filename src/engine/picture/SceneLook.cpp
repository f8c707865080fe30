#include "engine/picture/SceneLook.h"

#include "engine/picture/drawing/FrameValues.h"

#include "base/Math.h"

#include <algorithm>

namespace engine
{

void SceneLook::WriteTo(FrameValues& values) const
{
    values.ambientUp = Vector4(ambientUp.Light(), 0.0f);
    values.ambientDown = Vector4(ambientDown.Light(), 0.0f);
    values.sunColour.w = rim;

    values.fogColour = Vector4(fog.Light(), 0.0f);
    values.fogSunColour = Vector4(fogSunwards.Light(), fogSunwardsPower);
    values.fogRange = {fogStart, 1.0f / std::max(fogEnd - fogStart, 0.01f), fogExponent, fogThickest};
    const float fallOff = std::max(heightFogFallOff, 0.001f);
    const float aboveGround = std::max(values.eye.y - heightFogGround, -2.0f);
    values.fogHeight = {heightFogDensity * base::Exp(-fallOff * aboveGround), fallOff, 0.0f, heightFogStart};

    for (size_t i = 0; i < sky.size(); ++i)
        values.skyColours[i] = Vector4(sky[i].Light(), skyStops[i]);
    values.skyGlow = Vector4(skyGlow.Light(), skyGlowWidthPower);
    values.skyDisc = Vector4(moonDirection.Normalised(), std::max(moonRadius, 0.001f));
    values.skyDiscColour = Vector4(moon.Light(), stars);
    values.cloudsDark = Vector4(cloudsDark.Light(), clouds);
    values.cloudsBright = Vector4(cloudsBright.Light(), 0.0f);
    values.skyHaze = {skyFogTop, skyGlowHeightPower, 0.0f, 0.0f};
}

} // namespace engine
