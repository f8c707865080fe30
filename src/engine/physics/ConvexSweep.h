#pragma once

#include "engine/physics/ColliderShape.h"

#include <optional>

namespace engine
{

/// The shortest way between two convex shapes.
struct Gap
{
    float distance;   // negative: how deep one is in the other
    btVector3 normal; // from the second towards the first; length 1
    btVector3 point;  // on the second
};
Gap MeasureGap(const ConvexPiece& first, const ConvexPiece& second);

struct SweepEntry
{
    float distance;
    Gap gap; // at that distance
};

/// Where a shape that moves straight ahead first touches another; the way up to `from` is known to be free. One that
/// only slides past, or moves away, does not meet it, unless they overlap at the start.
std::optional<SweepEntry> SweepConvex(const ConvexPiece& moving, const btVector3& direction, float from, float length,
                                      const ConvexPiece& target);

} // namespace engine
