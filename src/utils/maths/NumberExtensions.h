#pragma once

#include "engine/maths/Curve.h"
#include "engine/maths/Numbers.h"
#include "utils/random/RNGUtils.h"

#include <algorithm>

namespace ExtensionMethods
{

/// The value at this share of the way from min to max, which may lie beyond them.
inline float GetDenormalized(float normalized, float min, float max)
{
    return (max - min) * normalized + min;
}

/// Where the value lies between min and max, held within 0 and 1; 0 when both are as good as equal.
inline float GetNormalised(float value, float min, float max)
{
    return engine::Approximately(min, max) ? 0.0f : (std::min(std::max(value, min), max) - min) / (max - min);
}

/// A random number whose spread between min and max follows the curve; one draw.
inline float GetRandomValue(const engine::Curve& curve, float minValue, float maxValue)
{
    return GetDenormalized(curve.Evaluate(RNGUtils::Range(0.0f, 1.0f)), minValue, maxValue);
}

} // namespace ExtensionMethods
