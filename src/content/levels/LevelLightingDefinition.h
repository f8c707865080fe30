#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Ref.h"
#include "engine/picture/Grade.h"
#include "engine/picture/SceneLook.h"
#include "engine/picture/effects/ScreenEffects.h"
#include "graphics/quality/QualitySetting.h"
#include "graphics/weather/FogPreset.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class SceneObject;
class Texture;
} // namespace engine
class BloomData;

/// Light, air and background sound of a level. Distances in metres.
class LevelLightingDefinition : public engine::DataAsset
{
    ENGINE_TYPE(LevelLightingDefinition, engine::DataAsset)

public:
    enum class AmbientAudio : int32_t
    {
        Day,
        Night,
        HeavySnow,
        LightRain,
        MediumSnow,
        SwampDay,
        SwampNight,
        SwampRain,
        ForestStormLooming,
        ForestFireMedium,
        ForestFireHeavy,
        Cows,
        Junkyard,
        Netherworld,
        LevelDefined,
        RiverLight,
        CanoeStormHeavy,
        Stream,
        Siren,
        IceCavern,
        HeavyRain,
        DistantBattle,
        Mine,
        ZQ1,
        Bitten,
        BittenWithHeartbeat,
    };
    ENUM_NAMES_IN_CLASS(AmbientAudio, Day, Night, HeavySnow, LightRain, MediumSnow, SwampDay, SwampNight, SwampRain,
                        ForestStormLooming, ForestFireMedium, ForestFireHeavy, Cows, Junkyard, Netherworld,
                        LevelDefined, RiverLight, CanoeStormHeavy, Stream, Siren, IceCavern, HeavyRain, DistantBattle,
                        Mine, ZQ1, Bitten, BittenWithHeartbeat)

    /// How the grass waves.
    struct TerrainWindSettingsOverride
    {
        ENGINE_RECORD(TerrainWindSettingsOverride)

        bool m_enabled = false;
        float m_speed = 0.0f;
        float m_size = 0.0f;
        float m_bending = 0.0f;
    };

    /// Sky, air and ambient light as they are drawn on devices of this quality. The weakest show the fog that lies on
    /// the ground as ordinary fog.
    engine::SceneLook Look(QualitySetting quality) const;

    engine::Ref<engine::SceneObject> m_lightingPrefab; // goes along with the player
    engine::SceneLook m_look;                          // what of it the fields below don't say
    engine::Grade m_grade;
    engine::Colour m_ambientLightColour{41.0f, 44.0f, 50.0f, 1.0f};
    engine::Colour m_fogColour{108.0f, 111.0f, 117.0f, 1.0f}; // of the background, too
    float m_fogStartDistance = 0.0f;
    float m_fogEndDistance = 60.0f;
    float m_colourGradingBlend = 0.485f;
    engine::Ref<engine::Texture> m_colourGradingLookupTexture;
    bool m_overlayBlendModeOverride = false;
    engine::OverlayBlend m_overlayBlendMode = engine::OverlayBlend::Multiply;
    float m_overlayIntensity = -1.0f; // negative: the camera's own
    engine::Ref<engine::Texture> m_overlayTexture;
    bool m_heightFogEnabled = false;
    FogPreset m_heightFogSettings;
    engine::Ref<BloomData> m_bloomOverride; // none: the cameras' own
    TerrainWindSettingsOverride m_terrainWindSettingsOverride;
    AmbientAudio m_ambientAudio = AmbientAudio::Day;
    engine::Ref<engine::Texture> m_sceneCubemap;
    bool m_replaceCustomShaders = false; // on levels with a flashlight
    std::vector<std::string> m_requiredSFX;
};
