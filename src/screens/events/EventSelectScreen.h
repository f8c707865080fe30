#pragma once

#include "base/StandIn.h"
#include "ui/UIScreen.h"

/// The running event of the active track, and those to come. It shows none yet.
STAND_IN class EventSelectScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(EventSelectScreen, UIScreen)

public:
    static void CheckConnectivityOnFocusRegained() {}
    /// Whether the prize of a finished event is being claimed.
    bool RefreshScreen([[maybe_unused]] bool forceRefresh) { return false; }
};
