#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "game/WorldManager.h"
#include "graphics/camera/BloomData.h"
#include "graphics/camera/BloomOptimized.h"
#include "graphics/lighting/LightingChanges.h"
#include "graphics/weather/Wind.h"
#include "ui/layout/SafeAreaHelper.h"
#include "utils/scene/AssetMemory.h"

using engine::Picture;
using engine::SceneObject;

void WorldManager::RefreshLighting(const LevelLightingDefinition* lighting)
{
    RefreshLights(lighting ? lighting->m_lightingPrefab.get() : nullptr);
    if (!lighting)
        return;
    LightingChanges::ApplyLook(*lighting);
    const LevelLightingDefinition::TerrainWindSettingsOverride& wind = lighting->m_terrainWindSettingsOverride;
    WindZone::SetWaves(wind.m_enabled ? WindZone::Waves{wind.m_speed, wind.m_size, wind.m_bending} : WindZone::Waves());
    Picture::Grade() = lighting->m_grade;
    if (m_cameraColourGrading)
    {
        m_cameraColourGrading->SetContribution(lighting->m_colourGradingBlend);
        m_cameraColourGrading->SetLookup(lighting->m_colourGradingLookupTexture.get());
    }
    for (engine::Camera* camera : engine::Camera::All())
    {
        if (!camera->GetComponent<SafeAreaHelper>())
            camera->SetBackgroundColour(lighting->m_heightFogEnabled ? lighting->m_heightFogSettings.m_fogColour
                                                                     : lighting->m_fogColour);
        if (auto* bloom = camera->GetComponent<BloomOptimized>(); bloom && lighting->m_bloomOverride)
            bloom->SetData(lighting->m_bloomOverride.get());
    }
    const engine::Camera* camera = engine::Camera::Main();
    if (auto* overlay = camera ? camera->GetComponent<engine::ScreenOverlay>() : nullptr)
    {
        if (lighting->m_overlayBlendModeOverride)
            overlay->SetBlend(lighting->m_overlayBlendMode);
        if (lighting->m_overlayIntensity >= 0.0f)
            overlay->SetIntensity(lighting->m_overlayIntensity);
        if (lighting->m_overlayTexture)
            overlay->SetOverlayTexture(lighting->m_overlayTexture.get());
    }
}

/// They go along with the player.
void WorldManager::RefreshLights(const SceneObject* prefab)
{
    if (m_lightsInstance && (!prefab || m_lightsInstance->Name() != prefab->Name()))
    {
        Utils::InitiateTheDestructionHack(m_lightsInstance.get());
        engine::DestroyNow(m_lightsInstance.get());
    }
    if (m_lightsInstance || !prefab)
        return;
    m_lightsInstance = engine::Instantiate(*prefab, m_playerPhysics.get());
    m_lightsInstance->SetName(prefab->Name());
}
