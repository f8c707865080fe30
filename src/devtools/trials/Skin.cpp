/*
 * Swaps a skinned renderer for a plain one and hands the bone matrices to its material.
 * SetupSkinning copies the bones and bind poses and makes a shader parameter for each bone;
 * OnLateUpdate then refreshes the matrices. The three lists share one index, so their order must
 * stay the same.
 */
#include "devtools/trials/Skin.h"

#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/SkinnedMeshRenderer.h"

#include <algorithm>

using engine::Matrix4;
using engine::Ref;
using engine::SceneObject;

void Skin::OnStart()
{
    skin = GetComponent<engine::SkinnedMeshRenderer>();
    mesh = skin ? skin->SharedMesh() : nullptr;
    SetupSkinning(*GetObject());
}

void Skin::SetupSkinning(const SceneObject& object)
{
    auto* bent = object.GetComponentInChildren<engine::SkinnedMeshRenderer>();
    if (!bent || !bent->SharedMesh())
        return;
    m_renderer = bent->GetObject()->AddComponent<engine::MeshRenderer>();
    m_renderer->SetSharedMesh(bent->SharedMesh());
    m_renderer->SetSharedMaterial(bent->SharedMaterial());

    m_bindPose = bent->SharedMesh()->Data()->bindPoses;
    m_bones = bent->Bones();
    m_skinMatrixParams.clear();
    for (size_t bone = 0; bone < m_bones.size(); ++bone)
        m_skinMatrixParams.emplace_back("_SkinningMatrices" + std::to_string(bone));
    // Without this the mesh would be drawn by both renderers.
    bent->SetEnabled(false);
}

void Skin::OnLateUpdate()
{
    engine::Material* material = m_renderer ? m_renderer->SharedMaterial() : nullptr;
    if (!material)
        return;
    // The bind pose takes a vertex from the mesh into the bone's space, and the bone's transform
    // takes it on into the world. A bone that is gone is skipped.
    for (size_t bone = 0; bone < m_bones.size(); ++bone)
        if (m_bones[bone])
            material->Values().Set(m_skinMatrixParams[bone],
                                   m_bones[bone]->Transform().LocalToWorld() * m_bindPose[bone]);
}

int Skin::GetBindPoseMatrixIndexFromBone(const SceneObject* bone, std::span<const Ref<SceneObject>> bones)
{
    const auto found = std::ranges::find_if(bones, [bone](const Ref<SceneObject>& b) { return b.get() == bone; });
    return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

// Climbs from the bone to the root, which is left out, and multiplies each bind pose on the right.
// Objects that are not among the bones add nothing.
Matrix4 Skin::GeneratePoseTransform(const SceneObject* bone, std::span<const Ref<SceneObject>> bones,
                                    const SceneObject* root, Matrix4 matrix, std::span<const Matrix4> bindPoses)
{
    for (; bone && bone != root; bone = bone->Parent())
        if (const int index = GetBindPoseMatrixIndexFromBone(bone, bones); index >= 0)
            matrix = matrix * bindPoses[static_cast<size_t>(index)];
    return matrix;
}
