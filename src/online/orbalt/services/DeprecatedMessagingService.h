#pragma once

#include "online/orbalt/services/MessagingService.h"

namespace Brenzo::Orbalt::Services::Deprecated::V1
{

/// The inbox as it was at first: one list, and marks of reading only for the player's own messages.
class MessagingService final : public OnlineService, public IMessageMarkReadService
{
public:
    using Sent = Services::MessagingService::Sent;

    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;
    OrbaltOperation<bool> RefreshMessages(std::function<void(bool)> callback = {});
    OrbaltOperation<bool> MarkMessageRead(const Message& message, Message::MarkedRead callback) override;
    OrbaltOperation<bool> SendUserMessage(int64_t userId, const Core::JsonMap& content, int32_t type,
                                          int32_t expiryDays, Sent callback = {})
    {
        return SendUserMessageWithPush(userId, content, type, expiryDays, {}, std::move(callback));
    }
    OrbaltOperation<bool> SendUserMessageWithPush(int64_t userId, const Core::JsonMap& content, int32_t type,
                                                  int32_t expiryDays, const PushTexts& push, Sent callback);

    const MessageList& Messages() const { return m_messages; }

private:
    bool OnMessagesRefreshed(const Request& request);

    UserService* m_userService = nullptr;
    MessageList m_messages;
};

} // namespace Brenzo::Orbalt::Services::Deprecated::V1
