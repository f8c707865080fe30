/*
 * Holds the settings of one ground fog as plain data with defaults; HeightFog takes its colour and
 * blending from them.
 */
#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <cstdint>

namespace engine
{
class Texture;
}

/// Fog that lies on the ground.
struct FogPreset
{
    ENGINE_RECORD(FogPreset)

    enum class FogMode : int32_t
    {
        None,
        HeightFog1,
        HeightFog2,
    };
    ENUM_NAMES_IN_CLASS(FogMode, None, HeightFog1, HeightFog2)

    float m_fogDensity = 0.0f;
    float m_fogHeight = 0.0f; // metres
    float m_fogHeightFalloff = 0.0f;
    float m_fogStart = 0.0f; // metres from the camera
    // When set, HeightFog::Colour returns the colour of the picture's fog instead of m_fogColour.
    bool m_useGlobalFogColour = false;
    bool m_isAdditive = false;
    FogMode m_fogMode = FogMode::HeightFog1;
    // HeightFog takes exact white as no colour of its own, just as if m_useGlobalFogColour were
    // set.
    engine::Colour m_fogColour = engine::Colour::White();
    engine::Ref<engine::Texture> m_fogNoiseTexture;
    float m_fogNoiseTimeScale = 0.0f;
    float m_fogNoiseHeightScale = 0.0f;
    engine::Vector2 m_fogNoiseTile{0.0f, 0.0f};
};
