#pragma once

#include "base/StandIn.h"

/// The messages that the backend has for the player. None arrive yet.
STAND_IN class PlayerInbox
{
public:
    /// Those that wait to be seen or collected.
    int GetInboxNotificationsCount() const { return m_waitingMessages; }

    int m_waitingMessages = 0;
};
