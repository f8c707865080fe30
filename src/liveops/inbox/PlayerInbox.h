#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"

#include <memory>
#include <vector>

class InboxMessage;

/// The messages that the backend has for the player. None arrive yet.
STAND_IN class PlayerInbox
{
public:
    using Messages = std::vector<std::shared_ptr<InboxMessage>>;

    /// Those that wait to be seen or collected.
    int GetInboxNotificationsCount() const { return m_waitingMessages; }
    Messages GetMessagesByType(int type) const;
    /// Tells whether the backend is asked; its answer comes with OnPlayerInboxRefresh.
    bool TriggerReload([[maybe_unused]] bool force) { return false; }
    /// Stores which messages were read, seen and collected, and flushes the profile.
    void SaveMessageMeta();

    engine::Event<> OnPlayerInboxRefresh;

    int m_waitingMessages = 0;
    Messages m_messages;
};
