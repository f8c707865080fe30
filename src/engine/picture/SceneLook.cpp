/*
 * Describes the look of air and sky to the type system and packs it into the values of a frame.
 * WriteTo turns tints into linear light and puts single numbers into the fourth component beside
 * them. It reads the eye's height from the same values it fills, so the eye has to be there first.
 * Limits on some inputs keep extreme settings from causing a division by zero or endless density.
 */
#include "engine/picture/SceneLook.h"

#include "base/Math.h"
#include "engine/picture/drawing/FrameValues.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void Tint::Describe(TypeBuilder<Tint>& type)
{
    type.Field("colour", &Tint::colour).Field("strength", &Tint::strength);
}

void SceneLook::Describe(TypeBuilder<SceneLook>& type)
{
    type.Field("ambientUp", &SceneLook::ambientUp)
        .Field("ambientDown", &SceneLook::ambientDown)
        .Field("rim", &SceneLook::rim)
        .Field("fog", &SceneLook::fog)
        .Field("fogSunwards", &SceneLook::fogSunwards)
        .Field("fogSunwardsPower", &SceneLook::fogSunwardsPower)
        .Field("fogStart", &SceneLook::fogStart)
        .Field("fogEnd", &SceneLook::fogEnd)
        .Field("fogExponent", &SceneLook::fogExponent)
        .Field("fogThickest", &SceneLook::fogThickest)
        .Field("heightFogDensity", &SceneLook::heightFogDensity)
        .Field("heightFogFallOff", &SceneLook::heightFogFallOff)
        .Field("heightFogGround", &SceneLook::heightFogGround)
        .Field("heightFogStart", &SceneLook::heightFogStart)
        .Field("sky", &SceneLook::sky)
        .Field("skyStops", &SceneLook::skyStops)
        .Field("skyGlow", &SceneLook::skyGlow)
        .Field("skyGlowWidthPower", &SceneLook::skyGlowWidthPower)
        .Field("skyGlowHeightPower", &SceneLook::skyGlowHeightPower)
        .Field("skyFogTop", &SceneLook::skyFogTop)
        .Field("stars", &SceneLook::stars)
        .Field("moon", &SceneLook::moon)
        .Field("moonDirection", &SceneLook::moonDirection)
        .Field("moonRadius", &SceneLook::moonRadius)
        .Field("clouds", &SceneLook::clouds)
        .Field("cloudsDark", &SceneLook::cloudsDark)
        .Field("cloudsBright", &SceneLook::cloudsBright)
        .Field("fogBanks", &SceneLook::fogBanks);
}

void SceneLook::WriteTo(FrameValues& values) const
{
    values.ambientUp = Vector4(ambientUp.Light(), 0.0f);
    values.ambientDown = Vector4(ambientDown.Light(), 0.0f);
    // Sets w alone; the colour itself is left as it was.
    values.sunColour.w = rim;

    values.fogColour = Vector4(fog.Light(), 0.0f);
    values.fogSunColour = Vector4(fogSunwards.Light(), fogSunwardsPower);
    // The second number is one over the fog's length: 7 to 105 gives 1 / 98, about 0.0102. An end
    // at or before the start counts as a length of 0.01.
    values.fogRange = {fogStart, 1.0f / std::max(fogEnd - fogStart, 0.01f), fogExponent, fogThickest};
    const float fallOff = std::max(heightFogFallOff, 0.001f);
    // Density is worked out at the eye: 1 above the ground, 0.02 * exp(-0.9) gives about 0.0081.
    // Below ground it grows, so depth stops counting at 2, where the same settings reach about
    // 0.121.
    const float aboveGround = std::max(values.eye.y - heightFogGround, -2.0f);
    values.fogHeight = {heightFogDensity * base::Exp(-fallOff * aboveGround), fallOff, 0.0f, heightFogStart};

    // Each stop travels in w of its colour, so both arrays must keep the same length.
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
