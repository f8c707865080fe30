#pragma once

#include "base/StandIn.h"

/// The badges of the tab bar, which has none yet.
STAND_IN struct FrameScreenNotifications
{
    static void TryRefreshNotifications() {}
};
