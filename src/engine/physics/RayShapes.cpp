/*
 * Finds where a ray first enters a box, ball, capsule or triangle, in the shape's own space. Each
 * function returns the distance and the normal, or a default RayEntry, whose Found is false, when
 * nothing is met. A solid that the ray starts inside counts as not met. The capsule is put
 * together from two balls and the wall between them.
 */
#include "engine/physics/RayShapes.h"

#include <cmath>
#include <initializer_list>

namespace engine
{

RayEntry EnterBox(const btVector3& origin, const btVector3& direction, const btVector3& halfSize)
{
    float enter = -BT_LARGE_FLOAT;
    float leave = BT_LARGE_FLOAT;
    int face = 0;
    for (int axis = 0; axis < 3; ++axis)
    {
        // Parallel to these two faces the ray is between them for its whole length or not at all,
        // and a division by 0 is avoided.
        if (direction[axis] == 0.0f)
        {
            if (std::abs(origin[axis]) > halfSize[axis])
                return {};
            continue;
        }
        const float side = direction[axis] > 0.0f ? halfSize[axis] : -halfSize[axis];
        // From x = -5 along +x at a half size of 1, it enters at 4 and leaves at 6. The latest
        // entry and the earliest exit over the axes bound the part inside.
        const float in = (-side - origin[axis]) / direction[axis];
        if (in > enter)
        {
            enter = in;
            face = axis;
        }
        leave = btMin(leave, (side - origin[axis]) / direction[axis]);
    }
    // A start inside gives a negative entry: from the centre of that box it is -1.
    if (enter < 0.0f || enter > leave)
        return {};
    RayEntry entry{enter};
    entry.normal[face] = direction[face] > 0.0f ? -1.0f : 1.0f;
    return entry;
}

RayEntry EnterSphere(const btVector3& origin, const btVector3& direction, float radius)
{
    // From the point nearest to the centre, so that a far origin costs no digits.
    const float nearest = -origin.dot(direction);
    const btVector3 passing = origin + direction * nearest;
    const float depth = radius * radius - passing.length2();
    if (depth < 0.0f)
        return {};
    const float enter = nearest - std::sqrt(depth);
    if (enter < 0.0f)
        return {};
    return {enter, (passing - direction * std::sqrt(depth)) / radius};
}

RayEntry EnterCapsule(const btVector3& origin, const btVector3& direction, float halfLength, float radius)
{
    const btVector3 core(0.0f, btClamped(origin.y(), -halfLength, halfLength), 0.0f);
    // Without this, a ray from within the middle part could report an end ball, which it meets
    // while still inside.
    if ((origin - core).length2() < radius * radius)
        return {};

    RayEntry first;
    for (const float end : {-halfLength, halfLength})
    {
        const RayEntry ball = EnterSphere(origin - btVector3(0.0f, end, 0.0f), direction, radius);
        if (ball.distance < first.distance)
            first = ball;
    }

    const float sideways = direction.x() * direction.x() + direction.z() * direction.z();
    // Almost along Y the ray cannot come in through the wall, and the divisions below would fail.
    if (sideways < SIMD_EPSILON)
        return first;
    const float nearest = -(origin.x() * direction.x() + origin.z() * direction.z()) / sideways;
    const btVector3 passing = origin + direction * nearest;
    const float depth = radius * radius - passing.x() * passing.x() - passing.z() * passing.z();
    if (depth < 0.0f)
        return first;
    // Turns a distance across the axis into one along the ray: with radius 3, a direction of (0.6,
    // 0.8, 0) and a path through the axis, it is sqrt(9 / 0.36) = 5.
    const float back = std::sqrt(depth / sideways);
    const btVector3 point = passing - direction * back;
    // The wall counts between the centres of the ends; beyond them the balls decide.
    if (nearest - back < 0.0f || nearest - back >= first.distance || std::abs(point.y()) > halfLength)
        return first;
    return {nearest - back, btVector3(point.x(), 0.0f, point.z()) / radius};
}

RayEntry MeetTriangle(const btVector3& origin, const btVector3& direction, const btVector3* corners)
{
    constexpr float edge = 1e-5f; // so that a ray cannot slip between two neighbours
    const btVector3 a = corners[1] - corners[0];
    const btVector3 b = corners[2] - corners[0];
    const btVector3 across = direction.cross(b);
    // Zero when the ray runs parallel to the triangle's plane or the triangle has no area.
    const float volume = a.dot(across);
    if (volume == 0.0f)
        return {};
    const btVector3 from = origin - corners[0];
    const float u = from.dot(across) / volume;
    if (u < -edge || u > 1.0f + edge)
        return {};
    const btVector3 over = from.cross(a);
    // u and v are the shares of the sides a and b; with both at least 0 and a sum of at most 1,
    // the point lies inside.
    const float v = direction.dot(over) / volume;
    if (v < -edge || u + v > 1.0f + edge)
        return {};
    const float distance = b.dot(over) / volume;
    if (distance < 0.0f)
        return {};
    return {distance, a.cross(b).normalized()};
}

} // namespace engine
