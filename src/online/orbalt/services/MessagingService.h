#pragma once

#include "online/orbalt/services/InboxService.h"

namespace Brenzo::Orbalt::Services
{

/// The inbox: what the backend has for all players, for this one and for their alliance. The lists are always the same
/// ones; each refresh fills them anew.
class MessagingService final : public InboxService
{
public:
    static constexpr ServiceName Name{"Messaging", "1.1"};

    std::string_view ServiceURLName() const override { return "inbox"; }
    std::string_view ServiceVersionString() const override { return "v2"; }

    OrbaltOperation<bool> RefreshMessages(Refreshed callback = {}) { return Refresh(GetServiceURL("get"), callback); }
    OrbaltOperation<bool> MarkMessageRead(const Message& message, Message::MarkedRead callback) override;
    OrbaltOperation<bool> SendUserMessage(int64_t userId, const Core::JsonMap& content, int32_t type,
                                          int32_t expiryMinutes, Sent callback = {})
    {
        return SendUserMessageWithPush(userId, content, type, expiryMinutes, {}, std::move(callback));
    }
    OrbaltOperation<bool> SendUserMessageWithPush(int64_t userId, const Core::JsonMap& content, int32_t type,
                                                  int32_t expiryMinutes, const PushTexts& push, Sent callback);

    /// Another player takes over.
    void ForgetMessages() { m_allMessages = m_appMessages = m_userMessages = m_allianceMessages = {}; }
    const MessageList& AllMessages() const { return m_allMessages; }
    const MessageList& AppMessages() const { return m_appMessages; }
    const MessageList& UserMessages() const { return m_userMessages; }
    const MessageList& AllianceMessages() const { return m_allianceMessages; }

private:
    void TakeMessages(const Core::JsonMap& reply) override;
    void ProcessMessageList(const Core::JsonMap& reply, std::string_view member, MessageRecipientType recipientType,
                            MessageList& list);

    MessageList m_allMessages;
    MessageList m_appMessages;
    MessageList m_userMessages;
    MessageList m_allianceMessages;
};

} // namespace Brenzo::Orbalt::Services
