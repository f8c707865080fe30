/*
 * Draws the land as two quads side by side, so that the fade at the left ends at the seam instead
 * of running across the whole picture.
 */
#include "screens/story/MapLand.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"
#include "ui/loading/PicturesAhead.h"

void MapLand::Describe(engine::TypeBuilder<MapLand>& type)
{
    type.Field("m_picture", &MapLand::m_picture).Field("m_overlap", &MapLand::m_overlap);
}

void MapLand::ReadAhead() const
{
    if (m_picture)
        PicturesAhead::Read(*m_picture);
}

void MapLand::Build(engine::ControlMesh& mesh)
{
    const engine::Rect place = Rect().GetRect();
    // At a width of 2,000 and an overlap of 0.1, the first quad is 200 wide and the second 1,800.
    const float seam = place.width * m_overlap;
    engine::ControlMesh::Part& part = mesh.Add(m_picture.get());
    part.AddQuad({place.x, place.y, seam, place.height}, {0, 0, m_overlap, 1}, VertexColour());
    part.AddQuad({place.x + seam, place.y, place.width - seam, place.height}, {m_overlap, 0, 1 - m_overlap, 1},
                 VertexColour());
    const engine::Colour& colour = GetColour();
    // These corners belong to the first quad, so it must be added first. Only their alpha changes,
    // which keeps the tint even across the fade.
    part.corners[0].colour = part.corners[1].colour = engine::Colour(colour.r, colour.g, colour.b, 0.0f).Packed();
}
