#pragma once

#include "engine/maths/Colour.h"

struct FogPreset;

/// The colour of the fog that lies on the ground, for all shaders. How thick it is stands in the picture's look.
class HeightFog
{
public:
    /// The strength is that of the air, so that both fogs are as bright.
    static void SetFromFogPreset(const FogPreset& preset, float strength);
    /// Without one of its own, the colour of the air.
    static const engine::Colour& Colour();
    static void SetColour(const engine::Colour& colour);

private:
    static void Publish();

    static inline engine::Colour s_colour;
    static inline float s_strength = 1.0f;
    static inline bool s_hasColour = false;
    static inline bool s_addsLight = false; // and hides nothing
};
