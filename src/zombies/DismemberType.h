#pragma once

#include "base/Enum.h"

#include <cstdint>

/// Where a hit takes a zombie apart.
enum class DismemberType : int32_t
{
    None,
    Head,
    Knees,
    Hips,
    Shoulders,
    Elbows,
    Torso,
};
ENUM_NAMES(DismemberType, None, Head, Knees, Hips, Shoulders, Elbows, Torso)
