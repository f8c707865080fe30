#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How hard an explosion throws those it reaches.
enum class ImpactForce : int32_t
{
    LargestImpact,
    LargeImpact,
    MediumImpact,
    LowImpact,
};
ENUM_NAMES(ImpactForce, LargestImpact, LargeImpact, MediumImpact, LowImpact)
