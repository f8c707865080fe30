#pragma once

#include "engine/maths/Vector.h"
#include "utils/random/RNGUtils.h"

#include <algorithm>

namespace Utils
{

/// Holds an angle between 0 and 360 degrees within `clamp` degrees of 0; 350 counts as −10.
inline float ClampDegrees(float value, float clamp)
{
    return value > 180.0f ? std::max(value, 360.0f - clamp) : std::min(value, clamp);
}

inline engine::Vector3 ClampEularAngle(const engine::Vector3& degrees, float clampX, float clampY, float clampZ)
{
    return {ClampDegrees(degrees.x, clampX), ClampDegrees(degrees.y, clampY), ClampDegrees(degrees.z, clampZ)};
}

/// 1 or −1, by one draw.
inline int RandomSign()
{
    return RNGUtils::Range(0, 2) == 1 ? 1 : -1;
}

} // namespace Utils
