#pragma once

#include "base/StandIn.h"

namespace engine
{
class SceneObject;
}

/// Lets the player's torch light props that have shaders of their own. No prop has one yet.
STAND_IN class ShaderReplacer
{
public:
    void Init() {}
    void VerifyPropShader(engine::SceneObject&) {}
};
