#pragma once

#include "engine/picture/Renderer.h"

#include <vector>

namespace engine
{

/// Shows a mesh whose vertices follow bones: scene objects, named as the mesh names them.
class SkinnedMeshRenderer final : public Renderer
{
    ENGINE_TYPE(SkinnedMeshRenderer, Renderer)

public:
    Mesh* SharedMesh() const override { return m_mesh.get(); }
    void SetSharedMesh(Mesh* mesh);

    /// In the order of the mesh's bones. When none were given they are found by name below the root bone.
    const std::vector<Ref<SceneObject>>& Bones();
    void SetBones(std::vector<Ref<SceneObject>> bones);
    /// By default the object that holds this one.
    SceneObject* RootBone() const;
    void SetRootBone(SceneObject* bone);

    Bounds WorldBounds() override;
    bool ChangesShape() const override { return true; }

protected:
    void UpdateMesh(RenderItem& item) override;

private:
    Ref<Mesh> m_mesh;
    Ref<SceneObject> m_rootBone;
    std::vector<Ref<SceneObject>> m_bones;
    bool m_bonesFound = false;
};

} // namespace engine
