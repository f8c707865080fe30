#pragma once

#include "base/Enum.h"

#include <cstdint>

/// What a companion is doing.
enum class CompanionState : int32_t
{
    Running,               // with the player
    AttackingZombieMoving, // towards its target
    AttackingZombie,       // stays at its kill until the player has passed
    SpawningAmmo,          // runs ahead to find ammunition
    SpawnedAmmo,           // waits beside it
    LastChanceAttacking,   // tears a zombie off the player
    StayBack,              // behind the player
    EndOfLevelMoving,      // to where it rests after the run
    EndOfLevelStill,
    StandBy, // waits until the player has passed
};
ENUM_NAMES(CompanionState, Running, AttackingZombieMoving, AttackingZombie, SpawningAmmo, SpawnedAmmo,
           LastChanceAttacking, StayBack, EndOfLevelMoving, EndOfLevelStill, StandBy)
