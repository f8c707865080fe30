#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How a zombie moves, which decides its animation. Slowest to fastest: STILL, WALK, WOG, JOG, RUN.
enum class ZombieMovementState : int32_t
{
    STILL,
    WOG, // a fast walk
    WALK,
    JOG,
    RUN,
};
ENUM_NAMES(ZombieMovementState, STILL, WOG, WALK, JOG, RUN)
