#pragma once

#include "utils/random/RNGUtils.h"

namespace Utils
{

/// Somewhere in the box between two corners. One draw for each axis, x first.
inline engine::Vector3 RandomVector(const engine::Vector3& min, const engine::Vector3& max)
{
    return {RNGUtils::Range(min.x, max.x), RNGUtils::Range(min.y, max.y), RNGUtils::Range(min.z, max.z)};
}

} // namespace Utils
