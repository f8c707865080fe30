#pragma once

#include "engine/maths/Vector.h"

namespace engine
{
class CommandBuffer;
class SceneObject;
} // namespace engine

class GraphicsHelper
{
public:
    /// Draws an object with all below it, switched off or not, unturned and in natural size. Nothing for a missing one.
    static void RenderNode(engine::CommandBuffer& buffer, const engine::Vector3& position, engine::SceneObject* node);
};
