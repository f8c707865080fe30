/*
 * Records draws for the meshes of an object and its children into a command buffer, without
 * changing the object.
 */
#include "graphics/GraphicsHelper.h"

#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/SkinnedMeshRenderer.h"

#include <algorithm>

void GraphicsHelper::RenderNode(engine::CommandBuffer& buffer, const engine::Vector3& position,
                                engine::SceneObject* node)
{
    if (!node)
        return;
    // Shared by all renderers: the children's own offsets are not applied, so their meshes are all
    // drawn at this one position.
    const engine::Matrix4 placement = engine::Matrix4::Translation(position);
    for (const engine::Renderer* renderer : node->GetComponentsInChildren<engine::Renderer>(engine::Inactive::Include))
    {
        const engine::Mesh* mesh = renderer->SharedMesh();
        const auto& materials = renderer->SharedMaterials();
        // An empty list must be skipped, as size() - 1 below would wrap around.
        if (!mesh || materials.empty())
            continue;
        // Parts beyond the last material reuse it: with 3 parts and 2 materials, part 2 takes
        // material 1. A null material skips its part.
        for (size_t part = 0; part < mesh->Data()->subMeshes.size(); ++part)
            if (const engine::Material* material = materials[std::min(part, materials.size() - 1)].get())
                buffer.Draw(*mesh, placement, *material, part);
    }
}
