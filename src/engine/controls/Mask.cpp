/*
 * Works out which part of the canvas the masks above an object leave visible, and tells the canvas
 * when a mask is resized or switched on or off.
 */
#include "engine/controls/Mask.h"

#include "engine/controls/Canvas.h"
#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

// Rectangles that do not meet give a size of 0 and never a negative one.
Rect Intersection(const Rect& a, const Rect& b)
{
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0f, std::min(a.MaxX(), b.MaxX()) - x), std::max(0.0f, std::min(a.MaxY(), b.MaxY()) - y)};
}

// Minimum and absolute difference keep the size positive even if the matrix flips an axis.
Rect OnCanvas(const RectTransform& rect, const Matrix4& worldToCanvas)
{
    const auto corners = rect.WorldCorners();
    const Vector3 low = worldToCanvas.TransformPoint(corners[0]);
    const Vector3 high = worldToCanvas.TransformPoint(corners[2]);
    return {std::min(low.x, high.x), std::min(low.y, high.y), std::abs(high.x - low.x), std::abs(high.y - low.y)};
}

} // namespace

void Mask::Describe(TypeBuilder<Mask>& type)
{
    type.Field("texture", &Mask::m_texture);
}

void Mask::RectResized()
{
    if (Canvas* canvas = Canvas::Of(*GetObject()))
        canvas->PictureChanged();
}

// Starts at the parent, so an object's own mask does not count. Clips narrow with each mask, but
// only the nearest texture is kept. Without masks, clip stays unset.
Mask::Reach Mask::Above(const SceneObject& object, const Matrix4& worldToCanvas)
{
    Reach reach;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
    {
        const Mask* mask = above->GetComponent<Mask>();
        if (mask && mask->Enabled())
        {
            const Rect area = OnCanvas(*above->GetComponent<RectTransform>(), worldToCanvas);
            reach.clip = reach.clip ? Intersection(*reach.clip, area) : area;
            if (!reach.texture && mask->m_texture)
            {
                reach.texture = mask->m_texture;
                reach.textureArea = area;
            }
        }
        // Tested after the mask, so one on the surface itself still counts.
        if (const Canvas* canvas = above->GetComponent<Canvas>(); canvas && canvas->IsSurface())
            break;
    }
    return reach;
}

} // namespace engine
