#pragma once

#include "engine/maths/Matrix.h"
#include "engine/objects/Component.h"
#include "engine/picture/ShaderValues.h"

#include <span>
#include <vector>

namespace engine
{
class Mesh;
class MeshRenderer;
class SkinnedMeshRenderer;
} // namespace engine

/// Shows a skinned mesh as a stiff one whose material gets the bones, "_SkinningMatrices0" and so on: the shader has to
/// bend it. The mesh brings its weights to shaders as it is.
class Skin : public engine::Component
{
    ENGINE_TYPE_PLAIN(Skin, engine::Component)

public:
    void SetupSkinning(const engine::SceneObject& object);
    /// What the bones from the root down to this one add to a pose.
    static engine::Matrix4 GeneratePoseTransform(const engine::SceneObject* bone,
                                                 std::span<const engine::Ref<engine::SceneObject>> bones,
                                                 const engine::SceneObject* root, engine::Matrix4 matrix,
                                                 std::span<const engine::Matrix4> bindPoses);
    /// -1 for one that is not among them.
    static int GetBindPoseMatrixIndexFromBone(const engine::SceneObject* bone,
                                              std::span<const engine::Ref<engine::SceneObject>> bones);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Ref<engine::Mesh> mesh;
    engine::Ref<engine::SkinnedMeshRenderer> skin;
    engine::Ref<engine::MeshRenderer> m_renderer; // the stiff one
    std::vector<engine::Matrix4> m_bindPose;
    std::vector<engine::Ref<engine::SceneObject>> m_bones;
    std::vector<engine::ShaderValueId> m_skinMatrixParams; // one for each bone
};
