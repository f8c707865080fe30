#include "engine/picture/SceneLook.h"

#include "engine/picture/drawing/FrameValues.h"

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
    values.fogHeight = {heightFogDensity, std::max(heightFogFallOff, 0.001f), heightFogGround, heightFogStart};

    for (size_t i = 0; i < sky.size(); ++i)
        values.skyColours[i] = Vector4(sky[i].Light(), skyStops[i]);
    values.skyGlow = Vector4(skyGlow.Light(), skyGlowWidthPower);
    values.skyDisc = Vector4(moonDirection.Normalised(), std::max(moonRadius, 0.001f));
    values.skyDiscColour = Vector4(moon.Light(), stars);
    values.skyHaze = {skyFogTop, skyGlowHeightPower, 0.0f, 0.0f};
}

} // namespace engine
