/*
 * Brings a level's lighting into the global look, the ground fog and the effects on the player's
 * camera, as a whole or part by part. The parts for ambient light and fog copy just their own
 * fields from the look for this device's quality, while BlendAir mixes colours and distances
 * straight from two definitions. ShiningLights remembers which lights and meshes were on, so that
 * they can go off and come back without waking the others.
 */
#include "graphics/lighting/LightingChanges.h"

#include "content/levels/LevelLightingDefinition.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "graphics/camera/BloomData.h"
#include "graphics/camera/BloomOptimized.h"
#include "graphics/camera/PostEffectsFog.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "graphics/weather/HeightFog.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"

using engine::Picture;
using engine::SceneLook;

namespace
{

SceneLook LookOnThisDevice(const LevelLightingDefinition& lighting)
{
    return lighting.Look(DeviceQualityManager::CurrentQuality());
}

// Works out the look once, then the fold assigns each member it was given: with fogStart and
// fogEnd that makes two assignments, and the rest of the current look stays.
template <typename... Values>
void TakeFromLook(const LevelLightingDefinition& lighting, Values SceneLook::*... values)
{
    const SceneLook look = LookOnThisDevice(lighting);
    ((Picture::Look().*values = look.*values), ...);
}

// Null while there is no game or no player's camera, so callers have to check.
engine::Camera* EyesOfPlayer()
{
    const auto game = GameContext::Instance();
    return game && game->PlayerCamera ? game->PlayerCamera->Camera() : nullptr;
}

void ApplyGroundFog(const LevelLightingDefinition& lighting)
{
    HeightFog::SetFromFogPreset(lighting.m_heightFogSettings, lighting.m_look.fog.strength);
    const engine::Camera* camera = EyesOfPlayer();
    // The camera may well lack this component, which destroys itself on devices with basic fog.
    if (auto* swathes = camera ? camera->GetComponent<PostEffectsFog>() : nullptr)
        swathes->SetFromFogPreset(lighting.m_heightFogSettings);
}

} // namespace

// Keeps what is enabled at this moment, so it must be called before the lights are switched off;
// afterwards they would be missing from the list. Needs a game with a world manager, but without
// an instance of the lights the list is just empty.
ShiningLights ShiningLights::OfLevel()
{
    ShiningLights shining;
    const auto keepEnabled = [&](const auto& components) {
        for (engine::Component* component : components)
            if (component->Enabled())
                shining.m_lightsAndMeshes.emplace_back(component);
    };
    if (const engine::SceneObject* lights = GameContext::Instance()->WorldManager->m_lightsInstance.get())
    {
        keepEnabled(lights->GetComponentsInChildren<engine::Light>());
        keepEnabled(lights->GetComponentsInChildren<engine::MeshRenderer>());
    }
    return shining;
}

void ShiningLights::Switch(bool on) const
{
    // A component may have gone since the list was made, so each reference is tested.
    for (const auto& component : m_lightsAndMeshes)
        if (component)
            component->SetEnabled(on);
}

// The copy comes back inactive, so that the caller decides when it starts to shine. Null means
// that the definition has no prefab; with one, the game and its PlayerMovement must exist.
engine::SceneObject* LightingChanges::MakeLights(const LevelLightingDefinition& lighting)
{
    if (!lighting.m_lightingPrefab)
        return nullptr;
    engine::SceneObject* lights =
        engine::Instantiate(*lighting.m_lightingPrefab, GameContext::Instance()->PlayerMovement->GetObject());
    lights->SetActive(false);
    return lights;
}

void LightingChanges::ApplyLook(const LevelLightingDefinition& lighting)
{
    // Replaces the whole look, so whatever BlendAir or a single part had set in it is lost. Grade,
    // lookup table and bloom have their own methods.
    Picture::Look() = LookOnThisDevice(lighting);
    ApplyGroundFog(lighting);
}

void LightingChanges::ApplyAmbientLight(const LevelLightingDefinition& lighting)
{
    TakeFromLook(lighting, &SceneLook::ambientUp, &SceneLook::ambientDown);
}

void LightingChanges::ApplyFogColour(const LevelLightingDefinition& lighting)
{
    TakeFromLook(lighting, &SceneLook::fog, &SceneLook::fogSunwards, &SceneLook::fogBanks);
}

void LightingChanges::ApplyFogDistance(const LevelLightingDefinition& lighting)
{
    TakeFromLook(lighting, &SceneLook::fogStart, &SceneLook::fogEnd);
}

void LightingChanges::ApplyHeightFog(const LevelLightingDefinition& lighting)
{
    TakeFromLook(lighting, &SceneLook::heightFogDensity, &SceneLook::heightFogFallOff, &SceneLook::heightFogGround,
                 &SceneLook::heightFogStart);
    ApplyGroundFog(lighting);
}

void LightingChanges::ApplyColourGrading(const LevelLightingDefinition& lighting)
{
    // The grade is global and needs no camera, so it is set before the camera is looked for.
    Picture::Grade() = lighting.m_grade;
    const engine::Camera* camera = EyesOfPlayer();
    auto* grading = camera ? camera->GetComponent<engine::ColourGrading>() : nullptr;
    engine::Texture* table = lighting.m_colourGradingLookupTexture.get();
    if (!grading || grading->Contribution() == lighting.m_colourGradingBlend || grading->Lookup() == table)
        return;
    grading->SetContribution(lighting.m_colourGradingBlend);
    grading->SetLookup(table);
}

void LightingChanges::ApplyBloom(const LevelLightingDefinition& lighting)
{
    const engine::Camera* camera = EyesOfPlayer();
    // Also called for a level without an override, which then passes null.
    if (auto* bloom = camera ? camera->GetComponent<BloomOptimized>() : nullptr)
        bloom->SetData(lighting.m_bloomOverride.get());
}

// A share of 0 gives from and 1 gives to: fog that ends at 100 and at 200 ends at 125 for a share
// of 0.25. Of the ambient light and the fog only the colour is written, so other values such as
// the fog's strength stay as the last applied look left them.
void LightingChanges::BlendAir(const LevelLightingDefinition& from, const LevelLightingDefinition& to, float share)
{
    SceneLook& look = Picture::Look();
    look.ambientUp.colour = Lerp(from.m_ambientLightColour, to.m_ambientLightColour, share);
    look.fog.colour = Lerp(from.m_fogColour, to.m_fogColour, share);
    look.fogStart = engine::Lerp(from.m_fogStartDistance, to.m_fogStartDistance, share);
    look.fogEnd = engine::Lerp(from.m_fogEndDistance, to.m_fogEndDistance, share);
}
