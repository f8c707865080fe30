/*
 * Registers the lighting fields and puts together the look that a scene is drawn with. Look starts
 * from the stored m_look and overwrites the parts that have fields of their own, so values set for
 * those parts in m_look have no effect. The quality decides only how fog near the ground is shown:
 * as height fog, or on Low by colouring the ordinary fog.
 */
#include "content/levels/LevelLightingDefinition.h"

#include "engine/objects/SceneObject.h"
#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/camera/BloomData.h"

using engine::TypeBuilder;

void LevelLightingDefinition::TerrainWindSettingsOverride::Describe(TypeBuilder<TerrainWindSettingsOverride>& type)
{
    type.Field("m_enabled", &TerrainWindSettingsOverride::m_enabled)
        .Field("m_speed", &TerrainWindSettingsOverride::m_speed)
        .Field("m_size", &TerrainWindSettingsOverride::m_size)
        .Field("m_bending", &TerrainWindSettingsOverride::m_bending);
}

// Bloom, grading, overlay, wind and sound are registered here too but take no part in Look.
void LevelLightingDefinition::Describe(TypeBuilder<LevelLightingDefinition>& type)
{
    type.Field("m_lightingPrefab", &LevelLightingDefinition::m_lightingPrefab)
        .Field("m_look", &LevelLightingDefinition::m_look)
        .Field("m_grade", &LevelLightingDefinition::m_grade)
        .Field("m_ambientLightColour", &LevelLightingDefinition::m_ambientLightColour)
        .Field("m_fogColour", &LevelLightingDefinition::m_fogColour)
        .Field("m_fogStartDistance", &LevelLightingDefinition::m_fogStartDistance)
        .Field("m_fogEndDistance", &LevelLightingDefinition::m_fogEndDistance)
        .Field("m_colourGradingBlend", &LevelLightingDefinition::m_colourGradingBlend)
        .Field("m_colourGradingLookupTexture", &LevelLightingDefinition::m_colourGradingLookupTexture)
        .Field("m_overlayBlendModeOverride", &LevelLightingDefinition::m_overlayBlendModeOverride)
        .Field("m_overlayBlendMode", &LevelLightingDefinition::m_overlayBlendMode)
        .Field("m_overlayIntensity", &LevelLightingDefinition::m_overlayIntensity)
        .Field("m_overlayTexture", &LevelLightingDefinition::m_overlayTexture)
        .Field("m_heightFogEnabled", &LevelLightingDefinition::m_heightFogEnabled)
        .Field("m_heightFogSettings", &LevelLightingDefinition::m_heightFogSettings)
        .Field("m_bloomOverride", &LevelLightingDefinition::m_bloomOverride)
        .Field("m_terrainWindSettingsOverride", &LevelLightingDefinition::m_terrainWindSettingsOverride)
        .Field("m_ambientAudio", &LevelLightingDefinition::m_ambientAudio)
        .Field("m_sceneCubemap", &LevelLightingDefinition::m_sceneCubemap)
        .Field("m_replaceCustomShaders", &LevelLightingDefinition::m_replaceCustomShaders)
        .Field("m_requiredSFX", &LevelLightingDefinition::m_requiredSFX);
}

engine::SceneLook LevelLightingDefinition::Look(QualitySetting quality) const
{
    const bool isWeak = quality == QualitySetting::Low;
    // A copy, so the asset stays unchanged and can be asked again for another quality.
    engine::SceneLook look = m_look;
    look.ambientUp.colour = m_ambientLightColour;
    // With height fog on, Low gets its colour here and no density below, while other qualities
    // keep m_fogColour and get the density. With it off, m_fogColour and a density of 0 apply to
    // every quality. The start and end distances are those of the ordinary fog in each case.
    look.fog.colour = m_heightFogEnabled && isWeak ? m_heightFogSettings.m_fogColour : m_fogColour;
    look.fogStart = m_fogStartDistance;
    look.fogEnd = m_fogEndDistance;
    look.heightFogDensity = m_heightFogEnabled && !isWeak ? m_heightFogSettings.m_fogDensity : 0.0f;
    // These three are passed on even where the density is 0; the density alone tells whether there
    // is height fog.
    look.heightFogFallOff = m_heightFogSettings.m_fogHeightFalloff;
    look.heightFogGround = m_heightFogSettings.m_fogHeight;
    look.heightFogStart = m_heightFogSettings.m_fogStart;
    return look;
}
