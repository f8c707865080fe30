#pragma once

#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <string>
#include <vector>

namespace engine
{
class Camera;
class SceneObject;
class Shader;
} // namespace engine

/// Lets the player's torch light props that have shaders of their own: these are drawn by a camera of their own, with
/// another shader.
class ShaderReplacer
{
    ENGINE_RECORD(ShaderReplacer)

public:
    void Init();
    /// Puts a prop's renderers on the layer where they belong.
    void VerifyPropShader(engine::SceneObject& prop) const;

private:
    std::string m_replacementShaderPath; // in the bundle "shader"
    engine::Ref<engine::Shader> m_replacementShader;
    std::vector<engine::Ref<engine::Shader>> m_originalShaders; // what is drawn with these moves to the layer
    std::string m_gameobjectLayer = "Prop";                     // which is drawn with the replacement
    int m_layerInt = 15;
    engine::Ref<engine::Camera> m_replacementCamera;
};
