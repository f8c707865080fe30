#pragma once

#include "base/StandIn.h"

/// Keeps a copy of the profile with the backend. There is no backend yet, so nothing is kept.
STAND_IN class CloudSaveManager
{
public:
    /// Begins a save unless one is not possible right now.
    static void Save() {}
    static bool IsDisplayingProfileConflictPopup() { return false; }
};
