#pragma once

#include "base/Enum.h"

#include <cstdint>

/// Which special ammunition may bring a muzzle flash of its own.
enum class AmmoOverride : int32_t
{
    All,
    AmmoPerksOnly,     // chosen by the player
    PermanentAmmoOnly, // always loaded by the weapon
    None,
};
ENUM_NAMES(AmmoOverride, All, AmmoPerksOnly, PermanentAmmoOnly, None)
