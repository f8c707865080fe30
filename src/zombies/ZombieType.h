#pragma once

#include "base/Enum.h"

#include <cstdint>

/// The build of a zombie, which decides how it walks.
enum class ZombieType : int32_t
{
    NORMAL,
    FAT,
    SWAT,
    SHIELD,
};
ENUM_NAMES(ZombieType, NORMAL, FAT, SWAT, SHIELD)
