#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

struct MeshData;

/// The triangles of a mesh, hit from both sides. For things that stand still: below a body that is not kinematic it
/// meets nothing.
class MeshCollider final : public Collider
{
    ENGINE_TYPE(MeshCollider, Collider)

public:
    const std::shared_ptr<const MeshData>& Mesh() const { return m_mesh; }
    void SetMesh(std::shared_ptr<const MeshData> mesh);

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

private:
    std::shared_ptr<const MeshData> m_mesh;
};

} // namespace engine
