#pragma once

#include "zombies/ZombieSkins.h"

namespace Utils
{

/// Whether the player runs: the level is loaded, nothing holds them, and no cutscene plays.
bool IsPlayerActive();
/// Whether the pause menu is open. Keys, buttons and fingers then belong to it, not to the weapons behind it.
bool IsRunPaused();
/// How the zombies of the current level come to their feet.
ZombieAnimationOverrides GetZombieStandUpOverride();

} // namespace Utils
