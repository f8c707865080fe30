#pragma once

#include "base/StandIn.h"
#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
class Shader;
} // namespace engine

/// Lets the player's torch light props that have shaders of their own. No prop has one yet.
class ShaderReplacer
{
    ENGINE_RECORD(ShaderReplacer)

public:
    STAND_IN void Init() {}
    STAND_IN void VerifyPropShader(engine::SceneObject&) {}

private:
    std::string m_replacementShaderPath;                        // in the bundle "shader"
    std::vector<engine::Ref<engine::Shader>> m_originalShaders; // what is drawn with these moves to the layer
    std::string m_gameobjectLayer = "Prop";                     // which is drawn with the replacement
};
