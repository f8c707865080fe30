#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How hard the run presses; the music follows it.
enum class RunIntensity : int32_t
{
    Low,
    Medium,
    High,
    End,
    Start,
};
ENUM_NAMES(RunIntensity, Low, Medium, High, End, Start)
