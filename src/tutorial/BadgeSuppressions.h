#pragma once

#include "base/StandIn.h"
#include "ui/ArmoryTab.h"
#include "ui/FrameButton.h"

/// The badges that a step of the tutorial hides. No step runs yet.
STAND_IN struct BadgeSuppressions
{
    static bool ShouldSuppressBadging(FrameButton) { return false; }
    static bool ShouldSuppressBadging(ArmoryTab) { return false; }
    static bool ShouldSuppressRunButtonBadge() { return false; }
};
