/*
 * Frees assets in two ways. One drops the renderers of detail levels finer than the quality
 * setting wants, along with meshes that no remaining level uses. The other leaves a template's
 * objects in place and unloads only the meshes, materials and terrain data they refer to.
 */
#include "utils/scene/AssetMemory.h"

#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"

#include <set>

using engine::Assets;
using engine::Inactive;
using engine::LodGroup;
using engine::Material;
using engine::Mesh;
using engine::ParticleSystem;
using engine::Picture;
using engine::Ref;
using engine::Renderer;
using engine::SceneObject;
using engine::Terrain;

namespace
{

// Collects the meshes of level `first` and all coarser ones; a set, since levels may share a mesh.
std::set<const Mesh*> MeshesFrom(const std::vector<LodGroup::Level>& levels, size_t first)
{
    std::set<const Mesh*> meshes;
    for (size_t level = first; level < levels.size(); ++level)
        for (const Ref<Renderer>& renderer : levels[level].m_renderers)
            if (renderer)
                meshes.insert(renderer->SharedMesh());
    return meshes;
}

/// A model keeps all its forms, and its bones, on one object: that has to stay.
void DestroyForm(Renderer& renderer)
{
    // An object with no children and no component besides the renderer would be left as an empty
    // shell, so it goes whole.
    SceneObject* object = renderer.GetObject();
    if (object->ChildCount() == 0 && object->Components().size() == 1)
        DestroyNow(object);
    else
        DestroyNow(&renderer);
}

} // namespace

void Utils::CullUnusedMeshData(SceneObject& instance)
{
    const auto finestWanted = static_cast<size_t>(Picture::Quality().finestLod);
    const auto* group = instance.GetComponentInChildren<LodGroup>(Inactive::Include);
    // Level 0 is the finest, so when that is wanted nothing can be spared.
    if (finestWanted == 0 || !group || group->Levels().empty())
        return;
    // A copy, so the loops below do not depend on the group while renderers are being destroyed.
    const std::vector<LodGroup::Level> levels = group->Levels();
    // With 3 levels and 2 wanted, levels 0 and 1 are culled; with 2 levels only level 0 is, and a
    // single level stays.
    const size_t finestDrawn = std::min(finestWanted, levels.size() - 1); // the coarsest is drawn in any case
    const std::set<const Mesh*> needed = MeshesFrom(levels, finestDrawn);
    for (size_t level = 0; level < finestDrawn; ++level)
        for (const Ref<Renderer>& renderer : levels[level].m_renderers)
            if (renderer && !needed.contains(renderer->SharedMesh()))
            {
                // The mesh is reached through the renderer, so it has to be unloaded before the
                // renderer is destroyed.
                Assets::Unload(renderer->SharedMesh());
                DestroyForm(*renderer);
            }
}

void Utils::InitiateTheDestructionHack(SceneObject* templateObject)
{
    if (!templateObject)
        return;
    for (const Renderer* renderer : templateObject->GetComponentsInChildren<Renderer>(Inactive::Include))
    {
        // A material with "(Instance)" anywhere in its name is passed over.
        for (const Ref<Material>& material : renderer->SharedMaterials())
            if (material && material->Name().find("(Instance)") == std::string::npos)
                Assets::Unload(material.get());
        Assets::Unload(renderer->SharedMesh());
        // The trail material is fetched separately and unloaded without the name test.
        if (const auto* particles = dynamic_cast<const ParticleSystem*>(renderer))
            Assets::Unload(particles->TrailMaterial());
    }
    for (const Terrain* terrain : templateObject->GetComponentsInChildren<Terrain>(Inactive::Include))
        Assets::Unload(terrain->Data());
}
