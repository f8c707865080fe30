#pragma once

#include "base/Enum.h"

#include <cstdint>

/// What all zombies of a level wear.
enum class ZombieSkinType : int32_t
{
    Default,
    Frozen,
    Clown,
};
ENUM_NAMES(ZombieSkinType, Default, Frozen, Clown)

/// How lying zombies of a level get up.
enum class ZombieAnimationOverrides : int32_t
{
    Default,
    Thawing,
    Falling,
};
ENUM_NAMES(ZombieAnimationOverrides, Default, Thawing, Falling)
