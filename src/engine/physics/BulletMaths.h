#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

#include <LinearMath/btTransform.h>

namespace engine
{

// Bullet's formulas suit left-handed space as well: values pass over as they are.

inline btVector3 ToBullet(const Vector3& v)
{
    return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(const Quaternion& q)
{
    return {q.x, q.y, q.z, q.w};
}
inline Vector3 FromBullet(const btVector3& v)
{
    return {v.x(), v.y(), v.z()};
}
inline Quaternion FromBullet(const btQuaternion& q)
{
    return {q.x(), q.y(), q.z(), q.w()};
}

/// The placement of what is only shifted.
inline btTransform Shift(const btVector3& by)
{
    return btTransform(btMatrix3x3::getIdentity(), by);
}

/// An axis-aligned box by its corners.
struct Box
{
    btVector3 min;
    btVector3 max;

    bool Touches(const Box& o) const
    {
        return min.x() <= o.max.x() && o.min.x() <= max.x() && min.y() <= o.max.y() && o.min.y() <= max.y() &&
               min.z() <= o.max.z() && o.min.z() <= max.z();
    }
    btVector3 Centre() const { return (min + max) * 0.5f; }
    btVector3 HalfSize() const { return (max - min) * 0.5f; }
    Box Grown(const btVector3& by) const { return {min - by, max + by}; }
    Box With(const btVector3& point) const
    {
        Box box = *this;
        box.min.setMin(point);
        box.max.setMax(point);
        return box;
    }
    /// Also what it covers on its way by `path`.
    Box Swept(const btVector3& path) const { return With(min + path).With(max + path); }
};

/// A straight way, prepared for being tested against many boxes.
struct Path
{
    btVector3 origin;
    btVector3 direction; // length 1
    btVector3 inverse;

    Path(const btVector3& from, const btVector3& towards) : origin(from), direction(towards)
    {
        for (int axis = 0; axis < 3; ++axis)
            inverse[axis] = direction[axis] != 0.0f ? 1.0f / direction[axis] : BT_LARGE_FLOAT;
    }
    btVector3 At(float distance) const { return origin + direction * distance; }

    /// Where the way enters and leaves a box, both 0 or more; whether it does so within `length`.
    bool Crosses(const Box& box, float length, float& enter, float& leave) const
    {
        enter = 0.0f;
        leave = length;
        for (int axis = 0; axis < 3; ++axis)
        {
            if (direction[axis] == 0.0f)
            {
                if (origin[axis] < box.min[axis] || origin[axis] > box.max[axis])
                    return false;
                continue;
            }
            const float a = (box.min[axis] - origin[axis]) * inverse[axis];
            const float b = (box.max[axis] - origin[axis]) * inverse[axis];
            enter = btMax(enter, btMin(a, b));
            leave = btMin(leave, btMax(a, b));
        }
        return enter <= leave;
    }
};

} // namespace engine
