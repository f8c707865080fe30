#pragma once

#include "zombies/ZombieSkins.h"

namespace Utils
{

/// Whether the player runs: the level is loaded, nothing holds them, and no cutscene plays.
bool IsPlayerActive();
/// How the zombies of the current level come to their feet.
ZombieAnimationOverrides GetZombieStandUpOverride();

} // namespace Utils
