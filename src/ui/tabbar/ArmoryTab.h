#pragma once

#include "base/Enum.h"

#include <cstdint>

/// The lists of the armory, as the tab bar, links and the tutorial name them.
enum class ArmoryTab : int32_t
{
    Weapon,
    Perk,
    Companion,
    None,
};
ENUM_NAMES(ArmoryTab, Weapon, Perk, Companion, None)
