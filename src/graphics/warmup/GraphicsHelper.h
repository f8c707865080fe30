#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class CommandBuffer;
class Material;
class SceneObject;
} // namespace engine

/// Draws things by hand, unturned and in natural size, to make them known to the graphics driver. What has no mesh, as
/// particles have none, lends its materials to a cube.
class GraphicsHelper
{
public:
    /// An object with all below it, switched off or not, but what looks the same only once. Nothing for a missing one.
    static void RenderNode(engine::CommandBuffer& buffer, const engine::Vector3& position, engine::SceneObject* node);
    static void RenderFirstLevelChildNodes(engine::CommandBuffer& buffer, const engine::Vector3& position,
                                           engine::SceneObject& root);
    static void RenderMaterials(const std::vector<engine::Ref<engine::Material>>& materials,
                                engine::CommandBuffer& buffer, const engine::Vector3& position);
};
