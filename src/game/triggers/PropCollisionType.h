#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How the player ran into a prop.
enum class PropCollisionType : int32_t
{
    Full,
    Graze,
};
ENUM_NAMES(PropCollisionType, Full, Graze)
