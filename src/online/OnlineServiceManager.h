#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "liveops/inbox/PlayerInbox.h"
#include "online/LimitedTimeEvent.h"
#include "online/RemoteConfigResource.h"
#include "online/User.h"

/// The way to the backend. There is none yet: the game is offline.
STAND_IN class OnlineServiceManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(OnlineServiceManager, engine::Component)

public:
    bool Ready() const { return m_user.has_value(); }
    /// Whether what the backend set last time has been read. There is nothing to read.
    bool OfflineRemoteConfigLoaded() const { return true; }
    /// Of the last time that the backend could be asked.
    const RemoteConfigResources& RemoteConfigs() const { return m_remoteConfigs; }
    engine::Event<const RemoteConfigResources&> OnConfigsLoaded;
    /// Lets the game use the data that have come since. There are none.
    void CheckRemoteGameData() {}
    /// None before the player has signed in.
    const ::User* User() const { return m_user ? &*m_user : nullptr; }

    ::PlayerInbox& PlayerInbox() { return m_playerInbox; }

    bool UserBanned = false;
    /// Asks for the inbox and the events again. Nobody answers.
    void RefreshMessagesAndEvents() {}
    engine::Event<const LimitedTimeEvents&> OnEventsLoaded;

    std::optional<::User> m_user;
    RemoteConfigResources m_remoteConfigs;
    ::PlayerInbox m_playerInbox;
};
