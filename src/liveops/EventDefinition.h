#pragma once

#include "base/DateTime.h"
#include "base/StandIn.h"

/// A live event. It only knows when it began.
STAND_IN struct EventDefinition
{
    base::DateTime StartTime;
};
