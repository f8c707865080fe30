#pragma once

#include "base/DateTime.h"
#include "core/json/JsonValue.h"
#include "engine/events/Event.h"
#include "online/orbalt/services/Message.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class InboxMessage;
class OnlineServiceManager;

/// The messages that the backend has for the player, and which of them were read, seen and collected here.
class PlayerInbox
{
public:
    using Messages = std::vector<std::shared_ptr<InboxMessage>>;

    struct MessageMeta
    {
        static MessageMeta FromDictionary(const Brenzo::Core::JsonMap& record);
        Brenzo::Core::JsonMap ToDictionary() const;

        std::string GUID;
        bool Read = false;
        bool Seen = false;
        bool Collected = false;
    };

    void Initialise(OnlineServiceManager& online);

    /// Those that last longer come first.
    const Messages& GetMessages() const { return m_messages; }
    Messages GetMessagesByType(int type) const;
    /// Those that wait to be seen or collected.
    int GetInboxNotificationsCount() const;
    int GetUnreadMessages() const;
    int GetUnseenInboxMessages() const;
    static bool IsInboxMessage(const InboxMessage& message);
    static bool IsSilentMessage(const InboxMessage& message);

    /// Tells whether the backend is asked: unless forced, every five minutes at most. Its answer comes with
    /// OnPlayerInboxRefresh; until then the inbox is empty.
    bool TriggerReload(bool force);
    void RefreshInboxMessages(const Brenzo::Orbalt::Services::MessageList& messages);
    engine::Event<> OnPlayerInboxRefresh;

    bool HasReadMessage(std::string_view guid) const;
    bool HasSeenMessage(std::string_view guid) const;
    bool HasCollectedMessage(std::string_view guid) const;
    // Until SaveMessageMeta, only in memory.
    void ReadMessage(const std::string& guid) { MetaOf(guid).Read = true; }
    void SeenMessage(const std::string& guid) { MetaOf(guid).Seen = true; }
    void CollectMessage(const std::string& guid) { MetaOf(guid).Collected = true; }
    /// Stores what was read, seen and collected, and flushes the profile.
    void SaveMessageMeta();

private:
    const MessageMeta* FindMeta(std::string_view guid) const;
    MessageMeta& MetaOf(const std::string& guid);
    void LoadMessageMeta();
    Brenzo::Core::JsonMap MessageMetaToDictionary() const;
    void ApplySilentMessages();

    base::DateTime m_lastUpdated; // local time
    Messages m_messages;
    std::vector<MessageMeta> m_messageMeta;
    bool m_hasMeta = false; // it was loaded
    std::vector<engine::Subscription> m_subscriptions;
};
