#pragma once

#include "base/StandIn.h"
#include "ui/UIScreen.h"

class DailyModeDefinition;

/// Today's endless road. It cannot be played yet, and every day is a new player's first.
STAND_IN class DailyModeScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(DailyModeScreen, UIScreen)

public:
    /// Only the screen itself stores a choice as today's. None when there are no days.
    static const DailyModeDefinition* CurrentDayDefintion(bool calledOnDailyScreen);
    /// Whole seconds until 23:59:59 of the server's day.
    static int GetTimeTillNextDay();
};
