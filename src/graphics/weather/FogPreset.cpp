/*
 * Ties the fields of FogPreset to names in the engine's type description.
 */
#include "graphics/weather/FogPreset.h"

#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

// The description knows just the fields listed here, so a new member needs an entry of its own.
// Each string spells the name of the member it is tied to, and both have to be changed together.
void FogPreset::Describe(TypeBuilder<FogPreset>& type)
{
    type.Field("m_fogDensity", &FogPreset::m_fogDensity)
        .Field("m_fogHeight", &FogPreset::m_fogHeight)
        .Field("m_fogHeightFalloff", &FogPreset::m_fogHeightFalloff)
        .Field("m_fogStart", &FogPreset::m_fogStart)
        .Field("m_useGlobalFogColour", &FogPreset::m_useGlobalFogColour)
        .Field("m_isAdditive", &FogPreset::m_isAdditive)
        .Field("m_fogMode", &FogPreset::m_fogMode)
        .Field("m_fogColour", &FogPreset::m_fogColour)
        .Field("m_fogNoiseTexture", &FogPreset::m_fogNoiseTexture)
        .Field("m_fogNoiseTimeScale", &FogPreset::m_fogNoiseTimeScale)
        .Field("m_fogNoiseHeightScale", &FogPreset::m_fogNoiseHeightScale)
        .Field("m_fogNoiseTile", &FogPreset::m_fogNoiseTile);
}
