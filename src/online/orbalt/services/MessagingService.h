#pragma once

#include "online/orbalt/OnlineService.h"
#include "online/orbalt/services/Message.h"

#include <functional>
#include <string>

namespace Brenzo::Orbalt::Services
{

class UserService;

/// Title and text of a notification, and where it leads. Sent only with both texts.
struct PushTexts
{
    void AddTo(Request& request) const;

    std::string title;
    std::string message;
    std::string deepLink;
};

/// The inbox: what the backend has for all players, for this one and for their alliance. The lists are always the same
/// ones; each refresh fills them anew.
class MessagingService final : public OnlineService, public IMessageMarkReadService
{
public:
    using Sent = std::function<void(bool success, int64_t userId)>;

    std::string_view ServiceURLName() const override { return "inbox"; }
    std::string_view ServiceVersionString() const override { return "v2"; }
    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;

    OrbaltOperation<bool> RefreshMessages(std::function<void(bool)> callback = {});
    OrbaltOperation<bool> MarkMessageRead(const Message& message, Message::MarkedRead callback) override;
    OrbaltOperation<bool> SendUserMessage(int64_t userId, const Core::JsonMap& content, int32_t type,
                                          int32_t expiryMinutes, Sent callback = {})
    {
        return SendUserMessageWithPush(userId, content, type, expiryMinutes, {}, std::move(callback));
    }
    OrbaltOperation<bool> SendUserMessageWithPush(int64_t userId, const Core::JsonMap& content, int32_t type,
                                                  int32_t expiryMinutes, const PushTexts& push, Sent callback);

    /// Another player takes over.
    void ForgetMessages() { m_allMessages = m_appMessages = m_userMessages = {}; }
    const MessageList& AllMessages() const { return m_allMessages; }
    const MessageList& AppMessages() const { return m_appMessages; }
    const MessageList& UserMessages() const { return m_userMessages; }
    const MessageList& AllianceMessages() const { return m_allianceMessages; }

private:
    bool OnMessagesRefreshed(const Request& request);
    void ProcessMessageList(const Core::JsonMap& reply, std::string_view member, MessageRecipientType recipientType,
                            MessageList& list);

    UserService* m_userService = nullptr;
    MessageList m_allMessages;
    MessageList m_appMessages;
    MessageList m_userMessages;
    MessageList m_allianceMessages;
};

} // namespace Brenzo::Orbalt::Services
