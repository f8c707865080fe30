/*
 * Keeps the ground fog's colour in static state and hands it to the shaders. Both setters store
 * first and then call Publish; SetColour leaves strength and blending as the last preset set them.
 */
#include "graphics/weather/HeightFog.h"

#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"
#include "graphics/weather/FogPreset.h"

using engine::Picture;

void HeightFog::SetFromFogPreset(const FogPreset& preset, float strength)
{
    s_colour = preset.m_fogColour;
    s_strength = strength;
    s_hasColour = !preset.m_useGlobalFogColour && !(preset.m_fogColour == engine::Colour::White());
    s_addsLight = preset.m_isAdditive;
    Publish();
}

const engine::Colour& HeightFog::Colour()
{
    return s_hasColour ? s_colour : Picture::Look().fog.colour;
}

void HeightFog::SetColour(const engine::Colour& colour)
{
    s_colour = colour;
    s_hasColour = true;
    Publish();
}

void HeightFog::Publish()
{
    const engine::Vector3 light = engine::Tint(s_colour, s_strength).Light();
    // The fourth component tells shaders whether the fog has a colour of its own (1) or not (0).
    Picture::GlobalValues().Set("_HeightFogColour", engine::Vector4(light, s_hasColour ? 1.0f : 0.0f));
    Picture::GlobalValues().Set("_IsAdditive", s_addsLight ? 1.0f : 0.0f);
}
