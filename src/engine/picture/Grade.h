#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

#include <cstdint>

namespace engine
{

struct FrameValues;

/// How light becomes what the screen shows.
struct Grade
{
    ENGINE_RECORD(Grade)

    float exposure = 0.98f;
    float contrast = 0.28f;
    float saturation = 1.04f;
    float vignette = 0.5f;
    Vector3 shadows{-0.012f, 0.0f, 0.022f}; // added to the dark
    Vector3 lights{0.02f, 0.01f, -0.02f};   // added to the bright
    float grain = 0.0f;                     // noise, a share of white; only Intensified sets it

    /// Through an image intensifier: one colour, so many times as bright, and grainy. Costs nothing.
    Grade Intensified(const Colour& colour, float gain) const;
    void WriteTo(FrameValues& values, uint32_t frame) const;
};

/// What shines beyond its edges.
struct Glare
{
    ENGINE_RECORD(Glare)

    float strength = 0.085f;
    float threshold = 1.1f; // brightness from which light spills
};

} // namespace engine
