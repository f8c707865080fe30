/*
 * Splits the view between two cameras, so that props with certain shaders are drawn with a
 * replacement. Init builds the second camera and takes the layer away from the player's camera;
 * VerifyPropShader then sorts a prop's renderers onto that layer or off it. Init has to come
 * first, because it looks up the layer index that the sorting uses.
 */
#include "graphics/models/ShaderReplacer.h"

#include "content/AssetNames.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Material.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/sight/PlayerCamera.h"

#include <algorithm>

using engine::Camera;
using engine::SceneObject;

void ShaderReplacer::Describe(engine::TypeBuilder<ShaderReplacer>& type)
{
    type.Field("m_replacementShaderPath", &ShaderReplacer::m_replacementShaderPath)
        .Field("m_originalShaders", &ShaderReplacer::m_originalShaders)
        .Field("m_gameobjectLayer", &ShaderReplacer::m_gameobjectLayer);
}

void ShaderReplacer::Init()
{
    constexpr std::string_view ReplacementTag = "Replacement";
    m_replacementShader = engine::Assets::Load<engine::Shader>(Constants::ShaderAssetBundle, m_replacementShaderPath);
    m_layerInt = engine::Layers::IndexOf(m_gameobjectLayer);
    // A culling mask has one bit for each layer: index 15 gives 1 << 15, which is 32768.
    const uint32_t layer = 1u << m_layerInt;

    Camera& eyes = *GameContext::Instance()->PlayerCamera->Camera();
    SceneObject* holder = SceneObject::Create("ReplacementCam", eyes.GetObject());
    Camera& camera = *holder->AddComponent<Camera>();
    camera.SetCullingMask(layer);
    camera.SetReplacementShader(m_replacementShader.get(), std::string(ReplacementTag));
    camera.SetFieldOfView(eyes.FieldOfView());
    camera.SetNearPlane(eyes.NearPlane());
    camera.SetFarPlane(eyes.FarPlane());
    camera.SetClear(engine::CameraClear::DepthOnly);
    // The lower depth puts this camera before the player's. That one must then clear nothing, or
    // it would wipe out what has just been drawn here.
    camera.SetDepth(eyes.Depth() - 1.0f);
    m_replacementCamera = &camera;
    eyes.SetClear(engine::CameraClear::Nothing);
    // Without this the player's camera would draw the same props again, with their own shaders.
    eyes.SetCullingMask(eyes.CullingMask() & ~layer);
}

void ShaderReplacer::VerifyPropShader(SceneObject& prop) const
{
    constexpr int UsualLayer = 0;
    const auto isReplaced = [this](const engine::Renderer& renderer) {
        const engine::Material* material = renderer.SharedMaterial();
        // Shaders are compared by name, so two objects with the same name count as one. Empty
        // entries and renderers without a material never match.
        return material && std::ranges::any_of(m_originalShaders, [&](const auto& shader) {
                   return shader && shader->Name() == material->GetShader().Name();
               });
    };
    for (const engine::Renderer* renderer : prop.GetComponentsInChildren<engine::Renderer>())
    {
        SceneObject& object = *renderer->GetObject();
        // A renderer that no longer matches leaves the layer again. One on some other layer stays
        // where it is.
        if (isReplaced(*renderer))
            object.SetLayer(m_layerInt);
        else if (object.Layer() == m_layerInt)
            object.SetLayer(UsualLayer);
    }
}
