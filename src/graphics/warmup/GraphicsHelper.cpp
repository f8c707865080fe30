/*
 * Records draws into a command buffer for meshes and materials that are to be warmed up.
 * RenderNode walks the renderers of an object and draws each pair of mesh and material once;
 * renderers without a mesh go to RenderMaterials, which puts their materials on a shared cube.
 * RenderFirstLevelChildNodes does this child by child, so a pair found under two children is drawn
 * for both.
 */
#include "graphics/warmup/GraphicsHelper.h"

#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"

#include <algorithm>
#include <set>
#include <utility>

using engine::Vector3;

namespace
{

engine::MeshData CubeData()
{
    engine::MeshData cube;
    for (int corner = 0; corner < 8; ++corner)
    {
        // The bits of the corner's number choose its side on x, y and z: corner 5 (bits 0 and 2)
        // lies at (0.5, -0.5, 0.5). The indices below rely on this numbering.
        const Vector3 place(corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f);
        cube.positions.push_back(place);
        cube.normals.push_back(place.Normalised());
        cube.colours.push_back(0x00ffffff);
    }
    // Two triangles for each side; the first six indices, for example, use corners 0 to 3, which
    // all have z = -0.5.
    cube.indices = {0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4,
                    2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5};
    cube.subMeshes.push_back({0, static_cast<uint32_t>(cube.indices.size())});
    cube.bounds.extents = Vector3::One() * 0.5f;
    return cube;
}

const engine::Mesh& Cube()
{
    // Built at the first call and then kept, so the reference stays good after the call returns.
    static const std::unique_ptr<engine::Mesh> cube = [] {
        auto mesh = std::make_unique<engine::Mesh>();
        mesh->SetData(CubeData());
        return mesh;
    }();
    return *cube;
}

} // namespace

void GraphicsHelper::RenderNode(engine::CommandBuffer& buffer, const Vector3& position, engine::SceneObject* node)
{
    if (!node)
        return;
    const engine::Matrix4 placement = engine::Matrix4::Translation(position);
    std::set<std::pair<const engine::Mesh*, const engine::Material*>> known; // a wood is a few trees many times over
    for (const engine::Renderer* renderer : node->GetComponentsInChildren<engine::Renderer>(engine::Inactive::Include))
    {
        const engine::Mesh* mesh = renderer->SharedMesh();
        const auto& materials = renderer->SharedMaterials();
        if (!mesh)
            RenderMaterials(materials, buffer, position);
        else if (!materials.empty())
            for (size_t part = 0; part < mesh->Data()->subMeshes.size(); ++part)
                if (const engine::Material* material = materials[std::min(part, materials.size() - 1)].get();
                    material && known.emplace(mesh, material).second)
                    buffer.Draw(*mesh, placement, *material, part);
    }
}

void GraphicsHelper::RenderFirstLevelChildNodes(engine::CommandBuffer& buffer, const Vector3& position,
                                                engine::SceneObject& root)
{
    for (engine::SceneObject* child : root.Children())
        RenderNode(buffer, position, child);
}

void GraphicsHelper::RenderMaterials(const std::vector<engine::Ref<engine::Material>>& materials,
                                     engine::CommandBuffer& buffer, const Vector3& position)
{
    for (const auto& material : materials)
        if (material)
            buffer.Draw(Cube(), engine::Matrix4::Translation(position), *material);
}
