#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

#include <array>

namespace engine
{

struct FrameValues;

/// A colour as content names it, times a factor that lets it be brighter than the screen.
struct Tint
{
    ENGINE_RECORD(Tint)

    Colour colour = Colour::White();
    float strength = 1.0f;

    Tint() = default;
    Tint(const Colour& colour_, float strength_ = 1.0f) : colour(colour_), strength(strength_) {}

    Vector3 Light() const
    {
        const Colour linear = colour.Linear();
        return Vector3(linear.r, linear.g, linear.b) * strength;
    }
};

/// The air, the sky and the light that comes from everywhere: one set for all loaded scenes. Distances in metres.
struct SceneLook
{
    ENGINE_RECORD(SceneLook)

    Tint ambientUp{Colour::FromBytes(0x86, 0xA3, 0xB8), 0.72f};
    Tint ambientDown{Colour::FromBytes(0x5C, 0x62, 0x66), 0.62f};
    float rim = 2.4f; // brightens edges that face the sun

    Tint fog{Colour::FromBytes(0x72, 0x8A, 0x99), 0.8f};
    Tint fogSunwards{Colour::FromBytes(0xC2, 0xC7, 0xBF), 0.98f};
    float fogSunwardsPower = 6.0f; // higher: a narrower bright part
    float fogStart = 7.0f;
    float fogEnd = 105.0f;
    float fogExponent = 0.72f;
    float fogThickest = 0.97f;
    float heightFogDensity = 0.02f;
    float heightFogFallOff = 0.9f;
    float heightFogGround = 0.2f;
    float heightFogStart = 8.0f;

    std::array<Tint, 4> sky{Tint{Colour::FromBytes(0xBC, 0xC4, 0xBF)}, Tint{Colour::FromBytes(0x8F, 0xA4, 0xAD)},
                            Tint{Colour::FromBytes(0x4F, 0x6B, 0x7C)}, Tint{Colour::FromBytes(0x20, 0x34, 0x47)}};
    std::array<float, 4> skyStops{0.0f, 0.09f, 0.27f, 0.72f}; // sine of the elevation
    Tint skyGlow{Colour::FromBytes(0xDC, 0xCF, 0xB8), 0.36f}; // over the sun's side
    float skyGlowWidthPower = 14.0f;
    float skyGlowHeightPower = 9.0f;
    float skyFogTop = 0.07f; // sine of the elevation up to which fog covers the sky
    float stars = 0.0f;
    Tint moon{Colour::White(), 0.0f};
    Vector3 moonDirection = Vector3::Forward();
    float moonRadius = 0.03f; // radians

    float clouds = 0.5f; // opacity of the streaks, 0 for a clear sky
    Tint cloudsDark{Colour::FromBytes(0x7D, 0x8F, 0x97)};
    Tint cloudsBright{Colour::FromBytes(0xD9, 0xD2, 0xB8)};
    Tint fogBanks{Colour::FromBytes(0xB4, 0xBF, 0xB8), 1.0f}; // drift over the ground; strength 0: none

    /// After the eye was written.
    void WriteTo(FrameValues& values) const;
};

} // namespace engine
