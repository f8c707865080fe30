/*
 * Computes a rectangle from its parent's and hands the result to the transform and the children.
 * Setters change a field and call Place, which has the parent placed first and passes its size and
 * pivot to PlaceWithin; that goes down the tree as long as sizes or pivots change. After the first
 * placement the transform holds the position, and the anchored position is its distance from
 * m_anchorPoint.
 */
#include "engine/controls/RectTransform.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/Layout.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void RectTransform::Describe(TypeBuilder<RectTransform>& type)
{
    type.Field("anchorMin", &RectTransform::m_anchorMin)
        .Field("anchorMax", &RectTransform::m_anchorMax)
        .Field("pivot", &RectTransform::m_pivot)
        .Field("position", &RectTransform::m_anchoredPosition)
        .Field("size", &RectTransform::m_sizeDelta)
        .ExecutionOrder(-31000); // controls read their rectangles when they are created
}

RectTransform* RectTransform::ParentRect() const
{
    const SceneObject* parent = GetObject()->Parent();
    return parent ? parent->GetComponent<RectTransform>() : nullptr;
}

Vector2 RectTransform::PointBetweenAnchors(Vector2 parentSize, Vector2 parentPivot) const
{
    // Anchors 0.25 and 0.75 with pivot 0.5 give a share of 0.5; in a parent 200 wide with pivot 0
    // that is x = 100.
    const Vector2 share = m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot;
    return parentSize * (share - parentPivot);
}

void RectTransform::PlaceWithin(Vector2 parentSize, Vector2 parentPivot) const
{
    // Has to be read before m_anchorPoint changes below, since AnchoredPosition subtracts the old
    // one.
    const Vector2 position = m_placed ? AnchoredPosition() : m_anchoredPosition;
    // Anchors 0 and 1 in a parent 200 wide, with a size delta of -20, give 180.
    const Vector2 size = parentSize * (m_anchorMax - m_anchorMin) + m_sizeDelta;
    const bool resized = !m_placed || !(size == m_size) || !(m_pivot == m_placedPivot);
    m_placed = true;
    m_size = size;
    m_placedPivot = m_pivot;
    m_anchorPoint = PointBetweenAnchors(parentSize, parentPivot);

    engine::Transform& transform = GetObject()->Transform();
    const Vector2 local = m_anchorPoint + position;
    const Vector3& before = transform.LocalPosition();
    if (before.x != local.x || before.y != local.y)
        transform.SetLocalPosition({local.x, local.y, before.z});
    // A mere move ends here, as the children go along with the transform. A new pivot goes on even
    // at equal size, because it shifts the children's anchor points.
    if (!resized)
        return;
    for (SceneObject* child : GetObject()->Children())
        if (const RectTransform* rect = child->GetComponent<RectTransform>())
            rect->PlaceWithin(m_size, m_pivot);
    // They may arrange what lies within, and need it in place.
    for (RectListener* listener : GetObject()->GetComponents<RectListener>())
        listener->RectResized();
}

void RectTransform::Place() const
{
    const RectTransform* parent = ParentRect();
    if (parent && !parent->m_placed)
        parent->Place(); // which places this one too
    // If the parent's placement has just reached this one, the second pass finds size and pivot
    // unchanged and goes no further.
    if (parent)
        PlaceWithin(parent->m_size, parent->m_pivot);
    else
        PlaceWithin({}, {});
}

void RectTransform::OnEnable()
{
    LayoutQueue::Add(*GetObject());
}

void RectTransform::OnDisable()
{
    LayoutQueue::Add(*GetObject());
}

void RectTransform::OnFieldsAnimated()
{
    // PlaceWithin takes the position of a placed rectangle from the transform, not from the field,
    // so the animated value is set afterwards, against the new anchor point.
    const Vector2 position = m_anchoredPosition;
    Place();
    SetAnchoredPosition(position);
}

void RectTransform::TreeChanged(SceneObject* formerParent, Keep kept)
{
    // Without its parent the place in the world was kept, which the transform knows; else the anchored position counts.
    if (m_placed && kept == Keep::World)
    {
        // Only the anchor point is exchanged for that of the new parent; its distance to the
        // untouched transform becomes the new anchored position.
        const RectTransform* parent = ParentRect();
        m_anchorPoint = parent ? PointBetweenAnchors(parent->Size(), parent->m_pivot) : Vector2();
        m_anchoredPosition = AnchoredPosition();
    }
    Place();
    for (SceneObject* changed : {GetObject(), formerParent})
        if (changed)
        {
            LayoutQueue::Add(*changed);
            Canvas::OrderChanged(*changed);
        }
}

Vector2 RectTransform::AnchoredPosition() const
{
    return m_placed ? Transform().LocalPosition().XY() - m_anchorPoint : m_anchoredPosition;
}

void RectTransform::SetAnchoredPosition(Vector2 position)
{
    m_anchoredPosition = position;
    if (!m_placed)
        return Place();
    const Vector2 local = m_anchorPoint + position;
    Transform().SetLocalPosition({local.x, local.y, Transform().LocalPosition().z});
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    m_anchoredPosition = AnchoredPosition();
    m_anchorMin = min;
    m_anchorMax = max;
    Place();
}

void RectTransform::SetPivot(Vector2 pivot)
{
    m_anchoredPosition = AnchoredPosition();
    m_pivot = pivot;
    Place();
}

void RectTransform::SetSizeDelta(Vector2 size)
{
    // An equal size still has to go through before the first placement.
    if (size == m_sizeDelta && m_placed)
        return;
    m_sizeDelta = size;
    Place();
}

Vector2 RectTransform::OffsetMin() const
{
    return AnchoredPosition() - m_sizeDelta * m_pivot;
}

Vector2 RectTransform::OffsetMax() const
{
    return AnchoredPosition() + m_sizeDelta * (Vector2(1, 1) - m_pivot);
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max)
{
    // The size goes first, since the next line reads m_sizeDelta: with pivot 0.5, offsets of -40
    // and 60 give a size of 100, then a position of 10.
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + m_sizeDelta * m_pivot);
}

void RectTransform::SetSize(Axis axis, float size)
{
    const RectTransform* parent = ParentRect();
    const Vector2 between = parent ? parent->Size() * (m_anchorMax - m_anchorMin) : Vector2();
    // With anchors 0 and 1 in a parent 200 wide, a width of 150 needs a delta of -50.
    SetSizeDelta(axis == Axis::Horizontal ? Vector2(size - between.x, m_sizeDelta.y)
                                          : Vector2(m_sizeDelta.x, size - between.y));
}

Vector2 RectTransform::Size() const
{
    if (!m_placed)
        Place();
    return m_size;
}

Vector3 RectTransform::Origin() const
{
    if (!m_placed)
        Place();
    return Vector3(m_anchorPoint);
}

Rect RectTransform::GetRect() const
{
    const Vector2 size = Size();
    return {-m_pivot.x * size.x, -m_pivot.y * size.y, size.x, size.y};
}

std::array<Vector3, 4> RectTransform::LocalCorners() const
{
    const Rect rect = GetRect();
    return {Vector3(rect.x, rect.y, 0), Vector3(rect.x, rect.MaxY(), 0), Vector3(rect.MaxX(), rect.MaxY(), 0),
            Vector3(rect.MaxX(), rect.y, 0)};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const
{
    std::array<Vector3, 4> corners = LocalCorners();
    for (Vector3& corner : corners)
        corner = Transform().TransformPoint(corner);
    return corners;
}

} // namespace engine
