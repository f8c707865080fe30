#pragma once

#include "base/StandIn.h"
#include "engine/routines/Routine.h"

/// Swaps all that belongs to a player when another signs in. Nobody signs in yet.
STAND_IN class GameReloadHelper
{
public:
    /// Until the save in the cloud and the one on the device agree. There is only the one on the device.
    static engine::Routine WaitForProfileSync() { co_return; }
};
