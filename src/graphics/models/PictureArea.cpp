/*
 * Fills in missing texture coordinates by projecting the vertices flat along Z. OnCreate works on
 * a copy of the mesh data and stores it back in the shared mesh; coordinates that exist already
 * are kept.
 */
#include "graphics/models/PictureArea.h"

#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/types/TypeBuilder.h"

void PictureArea::Describe(engine::TypeBuilder<PictureArea>& type)
{
    type.Field("m_area", &PictureArea::m_area);
}

void PictureArea::OnCreate()
{
    engine::Mesh* mesh = GetComponent<engine::MeshRenderer>()->SharedMesh();
    if (!mesh || !mesh->Data()->texture[0].empty())
        return;
    engine::MeshData data = *mesh->Data();
    // With x = 1 and width = 2, a vertex at 2 gets 0.5; one outside the area falls outside 0 to 1.
    for (const engine::Vector3& position : data.positions)
        data.texture[0].push_back({(position.x - m_area.x) / m_area.width, (position.y - m_area.y) / m_area.height});
    mesh->SetData(std::move(data));
}
