/*
 * Builds the triangles of a control and puts them into the picture of its canvas. Changes only
 * leave marks; the next Draw then has Rebuild fill the mesh through Build and pass it to the
 * enabled sibling components that modify it. The mesh stays in the control's own space, and Draw
 * moves and fades copies of it, so that a control which merely moved needs no new mesh.
 */
#include "engine/controls/Graphic.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/ControlsModule.h"
#include "engine/controls/Layout.h"
#include "engine/objects/ComponentCallbacks.h"
#include "engine/picture/Material.h"
#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

// Red goes into the lowest byte and alpha into the highest: opaque red is 0xff0000ff. Values are
// clamped and rounded, so 0.5 becomes 128.
uint32_t Pack(const Colour& colour)
{
    const auto byte = [](float value) {
        return static_cast<uint32_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255.0f));
    };
    return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 | byte(colour.a) << 24;
}

// Scales the alpha byte alone: 128 at 0.5 becomes 64. The cap keeps a factor above 1 from
// overflowing the byte; the factor must not be negative.
uint32_t WithAlpha(uint32_t colour, float alpha)
{
    const auto opacity = static_cast<uint32_t>(std::lround(static_cast<float>(colour >> 24) * alpha));
    return (colour & 0x00ffffff) | std::min(opacity, 255u) << 24;
}

} // namespace

// The reference holds only until the next Add or Clear, as the vector may move its parts.
ControlMesh::Part& ControlMesh::Add(const CanvasPaint& paint)
{
    m_parts.push_back({paint, {}, {}});
    return m_parts.back();
}

ControlMesh::Part& ControlMesh::Add(const Texture* texture)
{
    CanvasPaint paint;
    paint.texture = texture;
    return Add(paint);
}

void ControlMesh::Part::AddQuad(const std::array<CanvasVertex, 4>& quad)
{
    // Indices count from the corners already there: a second quad gets 4, 5, 6, 6, 7, 4. With 16
    // bits, a part can address 65536 corners.
    const auto first = static_cast<uint16_t>(corners.size());
    corners.insert(corners.end(), quad.begin(), quad.end());
    for (const int corner : {0, 1, 2, 2, 3, 0})
        indices.push_back(static_cast<uint16_t>(first + corner));
}

void ControlMesh::Part::AddQuad(const Rect& place, const Rect& texture, uint32_t colour)
{
    AddQuad({CanvasVertex{{place.x, place.y, 0}, colour, {texture.x, texture.y}, {}},
             CanvasVertex{{place.x, place.MaxY(), 0}, colour, {texture.x, texture.MaxY()}, {}},
             CanvasVertex{{place.MaxX(), place.MaxY(), 0}, colour, {texture.MaxX(), texture.MaxY()}, {}},
             CanvasVertex{{place.MaxX(), place.y, 0}, colour, {texture.MaxX(), texture.y}, {}}});
}

void Graphic::Describe(TypeBuilder<Graphic>& type)
{
    type.Field("colour", &Graphic::m_colour)
        .Field("material", &Graphic::m_material)
        .Field("touchTarget", &Graphic::m_touchTarget)
        .Method("set_alpha", &Graphic::SetAlpha);
}

// Adds the RectTransform when the object has none, so a call can change the object.
RectTransform& Graphic::Rect() const
{
    return *GetObject()->GetOrAddComponent<RectTransform>();
}

engine::Canvas* Graphic::GetCanvas() const
{
    return Canvas::Of(*GetObject());
}

void Graphic::SetColour(const Colour& colour)
{
    // Setting the same colour each frame thus costs no rebuild.
    if (m_colour.r == colour.r && m_colour.g == colour.g && m_colour.b == colour.b && m_colour.a == colour.a)
        return;
    m_colour = colour;
    MarkGeometry();
}

void Graphic::FadeAlpha(float alpha, float seconds)
{
    ControlsModule::Fade(*this, alpha, seconds);
}

uint32_t Graphic::VertexColour() const
{
    return Pack(m_colour);
}

void Graphic::MarkLayout()
{
    LayoutChanged();
    LayoutQueue::Add(*GetObject());
}

void Graphic::MarkGeometry()
{
    // Kept even when there is no canvas to tell, so the next Draw still rebuilds.
    m_changed = true;
    if (const engine::Canvas* canvas = GetCanvas())
        canvas->PictureChanged();
}

void Graphic::MarkAll()
{
    MarkLayout();
    MarkGeometry();
}

bool Graphic::InRebuild()
{
    return ControlsModule::InRebuild();
}

void Graphic::OnEnable()
{
    // Called for its side effect: the object has a RectTransform from here on.
    Rect();
    Canvas::OrderChanged(*GetObject());
    MarkAll();
}

void Graphic::OnDisable()
{
    Canvas::OrderChanged(*GetObject());
    // The layout must be worked out again without this control. The mesh needs no mark, as
    // OnEnable marks everything.
    LayoutQueue::Add(*GetObject());
}

void Graphic::Rebuild()
{
    // Cleared first, so that a mark set while building survives and leads to another rebuild at
    // the next draw.
    m_changed = false;
    m_mesh.Clear();
    ComponentCallbacks::Guarded(*this, [this](Component&) { Build(m_mesh); });
    // Parts that chose a material in Build keep it. This comes before the siblings, so that a
    // MaterialModifier receives the control's own material.
    for (ControlMesh::Part& part : m_mesh.Parts())
        if (!part.paint.material)
            part.paint.material = m_material;
    // Goes by index and asks for the size each time, so that it does not hold an iterator into the
    // list while siblings run their code.
    for (size_t i = 0; i < GetObject()->Components().size(); ++i)
        if (Component* sibling = GetObject()->Components()[i]; sibling->Enabled())
            ComponentCallbacks::Guarded(*sibling, [this](Component& component) { ModifyBy(component); });
}

// A component may be both kinds of modifier; then its mesh change comes first, and its material
// reaches parts it has just added.
void Graphic::ModifyBy(Component& sibling)
{
    if (auto* modifier = dynamic_cast<MeshModifier*>(&sibling))
        modifier->ModifyMesh(m_mesh);
    if (auto* modifier = dynamic_cast<MaterialModifier*>(&sibling))
        for (ControlMesh::Part& part : m_mesh.Parts())
            part.paint.material = modifier->ModifyMaterial(part.paint.material.get());
}

void Graphic::Draw(CanvasPicture& picture, const Matrix4& worldToCanvas, const Mask::Reach& mask)
{
    if (m_changed)
        Rebuild();
    // Noted before the way out below, or a moved but invisible control would count as moved for
    // good.
    m_drawnVersion = Transform().Version();
    const float alpha = CanvasGroup::Above(*GetObject()).alpha * m_fadeAlpha;
    if (alpha <= 0.0f)
        return;
    const Matrix4 toCanvas = worldToCanvas * Transform().LocalToWorld();
    std::vector<CanvasVertex> corners;
    for (const ControlMesh::Part& part : m_mesh.Parts())
    {
        // Works on a copy, as the mesh has to stay in the control's space for the next draw. The
        // vector is shared by the parts to reuse its memory.
        corners = part.corners;
        for (CanvasVertex& corner : corners)
        {
            corner.position = toCanvas.TransformPoint(corner.position);
            if (alpha < 1.0f)
                corner.colour = WithAlpha(corner.colour, alpha);
        }
        // The mask belongs to this draw, not to the mesh, so it goes into a copy of the paint.
        CanvasPaint paint = part.paint;
        paint.clip = mask.clip;
        paint.mask = mask.texture;
        paint.maskArea = mask.textureArea;
        picture.Add(corners, part.indices, paint);
    }
}

} // namespace engine
