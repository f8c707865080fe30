/*
 * Names the mesh field for the type system and carries the mesh's own bounds into the world, or
 * falls back on the object's position without one.
 */
#include "engine/picture/MeshRenderer.h"

#include "engine/picture/Mesh.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type)
{
    type.Field("m_mesh", &MeshRenderer::m_mesh);
}

Bounds MeshRenderer::WorldBounds()
{
    const Mesh* mesh = m_mesh.get();
    return mesh ? BoundsOf(Transform().LocalToWorld(), mesh->Data()->bounds) : Bounds{Transform().Position(), {}};
}

} // namespace engine
