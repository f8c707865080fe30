#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

class Mesh;
class TriangleTree;

/// The triangles of a mesh, hit from both sides. For things that stand still: below a body that is not kinematic it
/// meets nothing.
class MeshCollider final : public Collider
{
    ENGINE_TYPE(MeshCollider, Collider)

public:
    void SetMesh(engine::Mesh* mesh);
    /// Sorts the mesh's triangles for all who will collide with it, for as long as this one lives. It takes some
    /// milliseconds, else in the frame that first meets one of them.
    void Prepare();

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

private:
    Ref<engine::Mesh> m_mesh;
    std::shared_ptr<TriangleTree> m_prepared;
};

} // namespace engine
