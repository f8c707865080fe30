#pragma once

#include "base/Enum.h"

#include <cstdint>

/// Which family of zombies a level is full of.
enum class ProxyZombiesType : int32_t
{
    Zombies,
    Wraithbane,
    Grandmatch,
};
ENUM_NAMES(ProxyZombiesType, Zombies, Wraithbane, Grandmatch)
