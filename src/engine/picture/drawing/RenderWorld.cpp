/*
 * Finds the upright box around a turned one by adding absolute shares: a cube with extents 1,
 * turned by 45 degrees, reaches 1.41 sideways.
 */
#include "engine/picture/drawing/RenderWorld.h"

#include <cmath>

namespace engine
{

Bounds BoundsOf(const Matrix4& placement, const Bounds& local)
{
    const auto reach = [&](int row) {
        return std::abs(placement.At(row, 0)) * local.extents.x + std::abs(placement.At(row, 1)) * local.extents.y +
               std::abs(placement.At(row, 2)) * local.extents.z;
    };
    return {placement.TransformPoint(local.centre), {reach(0), reach(1), reach(2)}};
}

} // namespace engine
