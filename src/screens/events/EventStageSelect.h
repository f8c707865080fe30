#pragma once

#include "base/StandIn.h"
#include "ui/UIScreen.h"

/// The map of an event's journey. It shows nothing yet.
STAND_IN class EventStageSelect : public UIScreen
{
    ENGINE_TYPE_PLAIN(EventStageSelect, UIScreen)

public:
    static void CheckConnectivityOnFocusRegained() {}
    void CloseTierReveal() {}
};
