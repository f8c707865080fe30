/*
 * Plain shapes for layout and space: a rectangle, a ray and a box. The box is stored as centre and
 * half size, so its corners are worked out on each call and FromMinMax turns corners back into
 * that form.
 */
#pragma once

#include "engine/maths/Vector.h"

namespace engine
{

struct Rect
{
    float x = 0.0f;
    float y = 0.0f;
    float width = 0.0f;
    float height = 0.0f;

    constexpr float MaxX() const { return x + width; }
    constexpr float MaxY() const { return y + height; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    // The far edges are outside, so a point on the border of two adjoining rectangles belongs to
    // one of them.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < MaxX() && p.y >= y && p.y < MaxY(); }
    constexpr bool operator==(const Rect&) const = default;
};

struct Ray
{
    Vector3 origin;
    Vector3 direction = Vector3::Forward();

    // `distance` counts lengths of `direction`, which equals real distance only for a unit vector.
    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

/// An axis-aligned box.
struct Bounds
{
    Vector3 centre;
    Vector3 extents; // half the size

    constexpr Vector3 Min() const { return centre - extents; }
    constexpr Vector3 Max() const { return centre + extents; }
    constexpr Vector3 Size() const { return extents * 2.0f; }
    // Points on the faces count as inside.
    constexpr bool Contains(const Vector3& p) const
    {
        const Vector3 d = p - centre;
        return d.x <= extents.x && -d.x <= extents.x && d.y <= extents.y && -d.y <= extents.y && d.z <= extents.z &&
               -d.z <= extents.z;
    }
    static Bounds FromMinMax(const Vector3& min, const Vector3& max) { return {(min + max) / 2, (max - min) / 2}; }
    void Encapsulate(const Vector3& p);
    void Encapsulate(const Bounds& o);
};

} // namespace engine
