/*
 * Puts faint, shifted copies of a graphic's triangles under the graphic itself. It runs as a mesh
 * modifier while the graphic rebuilds, so switching it on or off only has to mark that graphic.
 */
#include "engine/controls/GraphicShadow.h"

#include "engine/types/TypeBuilder.h"

#include <cmath>
#include <numbers>

namespace engine
{

void GraphicShadow::Describe(TypeBuilder<GraphicShadow>& type)
{
    type.Field("colour", &GraphicShadow::m_colour)
        .Field("offset", &GraphicShadow::m_offset)
        .Field("blur", &GraphicShadow::m_blur);
}

void GraphicShadow::OnEnable()
{
    if (auto* graphic = GetComponent<Graphic>())
        graphic->MarkGeometry();
}

void GraphicShadow::ModifyMesh(ControlMesh& mesh)
{
    // Faint copies in a ring, which add up to the colour where all of them overlap.
    constexpr int copies = 8;
    // Eight layers of opacity a cover 1 - (1 - a)^8, solved here for a: a depth of 0.6 needs about
    // 0.108 for each copy. The graphic's own alpha counts in, so the shadow fades with it.
    const float depth = m_colour.a * GetComponent<Graphic>()->GetColour().a;
    const uint32_t faint =
        Colour(m_colour.r, m_colour.g, m_colour.b, 1.0f - std::pow(1.0f - depth, 1.0f / copies)).Packed();
    std::vector<ControlMesh::Part> shadows;
    for (int copy = 0; copy < copies; ++copy)
    {
        // Steps of 45 degrees; with the default offset and blur, the first copy moves by (2, -2).
        const float angle = 2.0f * std::numbers::pi_v<float> * static_cast<float>(copy) / copies;
        const Vector3 shift(m_offset + Vector2(std::cos(angle), std::sin(angle)) * m_blur);
        for (const ControlMesh::Part& part : mesh.Parts())
            for (CanvasVertex& corner : shadows.emplace_back(part).corners)
            {
                corner.position += shift;
                corner.colour = faint;
            }
    }
    // In front of the list means drawn first, and so beneath. They were gathered apart because
    // inserting during the loop would void its iterators.
    mesh.Parts().insert(mesh.Parts().begin(), shadows.begin(), shadows.end());
}

} // namespace engine
