/*
 * Gives the renderer the placement of each bone and a box that holds the posed mesh. Bones()
 * matches the mesh's bone names with scene objects and keeps the result until a setter clears
 * m_bonesFound; WorldBounds and UpdateMesh both build on it. Bones, boneNames and bindPoses belong
 * together by index.
 */
#include "engine/picture/SkinnedMeshRenderer.h"

#include "engine/picture/Mesh.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

/// A pose may reach further than the mesh did at rest: an arm stretched out, a body lying down.
constexpr float ReachOfPoses = 1.5f;

} // namespace

void SkinnedMeshRenderer::Describe(TypeBuilder<SkinnedMeshRenderer>& type)
{
    type.Field("m_mesh", &SkinnedMeshRenderer::m_mesh)
        .Field("m_rootBone", &SkinnedMeshRenderer::m_rootBone)
        .Field("m_bones", &SkinnedMeshRenderer::m_bones)
        .Method("SetSharedMesh", &SkinnedMeshRenderer::SetSharedMesh);
}

void SkinnedMeshRenderer::SetSharedMesh(Mesh* mesh)
{
    m_mesh = mesh;
    m_bonesFound = false;
}

void SkinnedMeshRenderer::SetBones(std::vector<Ref<SceneObject>> bones)
{
    m_bones = std::move(bones);
    m_bonesFound = false;
}

SceneObject* SkinnedMeshRenderer::RootBone() const
{
    if (SceneObject* root = m_rootBone.get())
        return root;
    // Starting at the parent also finds bones that lie beside this object. An object without a
    // parent is its own root.
    SceneObject* parent = GetObject()->Parent();
    return parent ? parent : GetObject();
}

void SkinnedMeshRenderer::SetRootBone(SceneObject* bone)
{
    m_rootBone = bone;
    m_bonesFound = false;
}

const std::vector<Ref<SceneObject>>& SkinnedMeshRenderer::Bones()
{
    const Mesh* mesh = m_mesh.get();
    // Without a mesh the flag stays false, so the search still happens once there is one.
    if (m_bonesFound || !mesh)
        return m_bones;
    m_bonesFound = true;
    const std::vector<std::string>& names = mesh->Data()->boneNames;
    m_bones.resize(names.size());
    // Bones that are already set win over names. One that is not found stays empty, and is not
    // sought again until a setter clears the flag.
    for (size_t i = 0; i < names.size(); ++i)
        if (!m_bones[i])
            m_bones[i] = RootBone()->FindBelowByName(names[i]);
    return m_bones;
}

Bounds SkinnedMeshRenderer::WorldBounds()
{
    const Mesh* mesh = m_mesh.get();
    if (!mesh)
        return {Transform().Position(), {}};
    const std::shared_ptr<const MeshData> data = mesh->Data();
    const Vector3& extents = data->bounds.extents;
    // The longest side counts in all directions, because a pose may turn the body: extents of 0.4,
    // 0.9 and 0.3 give 1.35 each way.
    const float reach = std::max({extents.x, extents.y, extents.z}) * ReachOfPoses;
    // The hips carry the body wherever it goes, also when it falls away from where the object stands.
    const auto& bones = Bones();
    const SceneObject* first = bones.empty() ? nullptr : bones[0].get();
    const Matrix4& placement = first ? first->Transform().LocalToWorld() : Transform().LocalToWorld();
    // The bind pose takes the centre from the mesh's space into that of the first bone, which is
    // the space `placement` starts from.
    const Vector3 middle = first ? data->bindPoses[0].TransformPoint(data->bounds.centre) : data->bounds.centre;
    return BoundsOf(placement, {middle, Vector3(reach, reach, reach)});
}

void SkinnedMeshRenderer::UpdateMesh(RenderItem& item)
{
    const Mesh* mesh = m_mesh.get();
    item.mesh = mesh;
    item.moves = true;
    if (!mesh)
        return;
    const std::shared_ptr<const MeshData> data = mesh->Data();
    const auto& bones = Bones();
    item.localToWorld = Transform().LocalToWorld();
    item.bounds = WorldBounds();
    item.bones.resize(bones.size());
    for (size_t i = 0; i < bones.size(); ++i)
    {
        const SceneObject* bone = bones[i].get();
        // Read from the right: the bind pose takes a vertex into the bone's space, then the bone
        // takes it into the world. Vertices of a missing bone follow the object itself, as at
        // rest.
        item.bones[i] = bone ? bone->Transform().LocalToWorld() * data->bindPoses[i] : item.localToWorld;
    }
}

} // namespace engine
