/*
 * Lists the game modes; the profile keeps their numbers, so the order must stay.
 */
#pragma once

#include "base/Enum.h"

#include <cstdint>

enum class GameMode : int32_t
{
    Story,
    Daily,
    Event,
};
ENUM_NAMES(GameMode, Story, Daily, Event)
