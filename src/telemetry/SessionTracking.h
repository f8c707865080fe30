#pragma once

#include "base/StandIn.h"

/// How long the game takes to start, and how long it is played. It counts nothing yet.
STAND_IN class SessionTracking
{
public:
    static SessionTracking& Instance()
    {
        static SessionTracking tracking;
        return tracking;
    }

    void Boot() {}
    void BootFinished() {}
};
