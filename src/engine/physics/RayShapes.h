#pragma once

#include "engine/physics/BulletMaths.h"

namespace engine
{

/// Where a ray enters a shape, exact to the last digits. In the shape's own space; the ray's direction has length 1.
struct RayEntry
{
    float distance = BT_LARGE_FLOAT;
    btVector3 normal = {0.0f, 0.0f, 0.0f}; // length 1

    bool Found() const { return distance < BT_LARGE_FLOAT; }
};

RayEntry EnterBox(const btVector3& origin, const btVector3& direction, const btVector3& halfSize);
RayEntry EnterSphere(const btVector3& origin, const btVector3& direction, float radius);
/// It lies along Y; `halfLength` leads to the centres of its ends.
RayEntry EnterCapsule(const btVector3& origin, const btVector3& direction, float halfLength, float radius);
/// From either side; the normal is the triangle's own.
RayEntry MeetTriangle(const btVector3& origin, const btVector3& direction, const btVector3* corners);

} // namespace engine
