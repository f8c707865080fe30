#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How much a device can show.
enum class QualitySetting : int32_t
{
    Low = 0,
    Medium = 1,
    High = 2,
    Max = 3,
    None = 99,
};
ENUM_NAMES(QualitySetting, Low, Medium, High, Max, None)
