#pragma once

#include "engine/animation/AnimatedComponent.h"
#include "engine/animation/MovingOrigin.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

#include <array>

namespace engine
{

enum class Axis
{
    Horizontal,
    Vertical,
};

constexpr float& Along(Vector2& v, Axis axis)
{
    return axis == Axis::Horizontal ? v.x : v.y;
}
constexpr float Along(const Vector2& v, Axis axis)
{
    return axis == Axis::Horizontal ? v.x : v.y;
}

/// The rectangle of a control. Its corners hang on anchors, which are shares of the parent's rectangle; it follows them
/// at once when the parent changes. Without a parent rectangle its size is simply `SizeDelta`.
class RectTransform final : public Component, public AnimatedComponent, public MovingOrigin
{
    ENGINE_TYPE(RectTransform, Component)

public:
    Vector2 AnchorMin() const { return m_anchorMin; }
    Vector2 AnchorMax() const { return m_anchorMax; }
    void SetAnchors(Vector2 min, Vector2 max); // keeps position and size delta

    /// The point that the rectangle turns and grows around, as a share of it.
    Vector2 Pivot() const { return m_pivot; }
    void SetPivot(Vector2 pivot);

    /// Of the pivot, from the point between the anchors that corresponds to it.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);
    void SetPositionX(float x) { SetAnchoredPosition({x, AnchoredPosition().y}); }
    void SetPositionY(float y) { SetAnchoredPosition({AnchoredPosition().x, y}); }

    /// How much larger the rectangle is than the distance between its anchors.
    Vector2 SizeDelta() const { return m_sizeDelta; }
    void SetSizeDelta(Vector2 size);

    /// The lower left corner from the lower anchor, and the upper right one from the upper anchor.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsets(Vector2 min, Vector2 max);

    void SetSize(Axis axis, float size);
    Vector2 Size() const;
    /// In its own space, where the pivot is the origin.
    Rect GetRect() const;
    /// Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> LocalCorners() const;
    std::array<Vector3, 4> WorldCorners() const;

    RectTransform* ParentRect() const;

    /// Where an anchored position of 0 lies.
    Vector3 Origin() const override;

    void OnBeforeSave() { m_anchoredPosition = AnchoredPosition(); }
    void OnFieldsAnimated() override;

protected:
    void OnCreate() override { Place(); }
    void OnEnable() override;
    void OnDisable() override;
    void TreeChanged(SceneObject* formerParent, Keep kept) override;

private:
    void Place() const;
    void PlaceWithin(Vector2 parentSize, Vector2 parentPivot) const;
    Vector2 PointBetweenAnchors(Vector2 parentSize, Vector2 parentPivot) const;

    Vector2 m_anchorMin{0.5f, 0.5f};
    Vector2 m_anchorMax{0.5f, 0.5f};
    Vector2 m_pivot{0.5f, 0.5f};
    mutable Vector2 m_anchoredPosition; // once placed, the transform has the last word
    Vector2 m_sizeDelta{100, 100};

    mutable bool m_placed = false;
    mutable Vector2 m_size;
    mutable Vector2 m_placedPivot; // the children hang on it
    mutable Vector2 m_anchorPoint; // in the parent's space
};

/// A component that wants to know when its control's rectangle got another size.
class RectListener
{
public:
    virtual ~RectListener() = default;
    virtual void RectResized() = 0;
};

} // namespace engine
