#pragma once

#include "base/Enum.h"

#include <cstdint>

/// What a zombie is doing.
enum class ZombieState : int32_t
{
    FALLING,
    LYING_DOWN,
    EATING,
    GETTING_UP,
    IDLE,
    ALERT,
    ATTACKING,
    DEAD,
    STAND_STILL,
    SWOOP,
};
ENUM_NAMES(ZombieState, FALLING, LYING_DOWN, EATING, GETTING_UP, IDLE, ALERT, ATTACKING, DEAD, STAND_STILL, SWOOP)

/// What a zombie is heard doing.
enum class ZombieSound : int32_t
{
    IDLE,
    ALERT,
    ATTACKING,
    GET_UP,
};
ENUM_NAMES(ZombieSound, IDLE, ALERT, ATTACKING, GET_UP)
