/*
 * Ties one shared mesh to an object. SharedMesh, UpdateMesh and WorldBounds all go by the same
 * reference, so a mesh swapped in by SetSharedMesh reaches each at its next call.
 */
#pragma once

#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"

namespace engine
{

/// Shows a mesh where the object stands.
class MeshRenderer final : public Renderer
{
    ENGINE_TYPE(MeshRenderer, Renderer)

public:
    Mesh* SharedMesh() const override { return m_mesh.get(); }
    void SetSharedMesh(Mesh* mesh) { m_mesh = mesh; }

    Bounds WorldBounds() override;

protected:
    void UpdateMesh(RenderItem& item) override { PlaceMesh(item, m_mesh.get()); }

private:
    Ref<Mesh> m_mesh;
};

} // namespace engine
