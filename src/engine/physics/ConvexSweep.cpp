#include "engine/physics/ConvexSweep.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

namespace engine
{

Gap MeasureGap(const ConvexPiece& first, const ConvexPiece& second)
{
    btVoronoiSimplexSolver simplex;
    btGjkEpaPenetrationDepthSolver penetration;
    btGjkPairDetector detector(&first.shape, &second.shape, &simplex, &penetration);
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = first.placement;
    input.m_transformB = second.placement;
    btPointCollector found;
    detector.getClosestPoints(input, found, nullptr);
    if (!found.m_hasResult) // only where both coincide so exactly that no way out is the shortest
        return {0.0f, btVector3(0.0f, 1.0f, 0.0f), first.placement.getOrigin()};
    return {found.m_distance, found.m_normalOnBInWorld, found.m_pointInWorld};
}

std::optional<SweepEntry> SweepConvex(const ConvexPiece& moving, const btVector3& direction, float from, float length,
                                      const ConvexPiece& target)
{
    constexpr int mostSteps = 32;
    constexpr float close = 1e-3f;       // the rest of the way is as good as straight
    constexpr float slidingPast = 1e-4f; // sine of the angle between way and surface

    float distance = from;
    const auto gapAt = [&](float travelled) {
        ConvexPiece moved = moving;
        moved.placement.setOrigin(moving.placement.getOrigin() + direction * travelled);
        return MeasureGap(moved, target);
    };
    Gap gap = gapAt(distance);
    if (distance == 0.0f && gap.distance < -close)
        return SweepEntry{0.0f, gap};
    if (gap.distance < close / 4.0f)
        gap = gapAt(distance -= close); // where they touch, flat shapes do not tell from which side

    // Steps that are as long as the gap allows, so that nothing is jumped over, and that end just before it closes.
    for (int step = 0; step < mostSteps; ++step)
    {
        const float approach = -direction.dot(gap.normal);
        if (approach <= slidingPast)
            return std::nullopt;
        if (gap.distance <= close)
        {
            const float touch = btMax(distance + gap.distance / approach, 0.0f);
            return touch <= length ? std::optional(SweepEntry{touch, gap}) : std::nullopt;
        }
        distance += (gap.distance - close / 2.0f) / approach;
        if (distance > length)
            return std::nullopt;
        gap = gapAt(distance);
    }
    return std::nullopt; // grazes it at most
}

} // namespace engine
