/*
 * Declares the service for the first inbox, whose refresh, mark and send calls go through
 * InboxService and whose list TakeMessages fills after a successful refresh.
 */
#pragma once

#include "online/orbalt/services/InboxService.h"

namespace Brenzo::Orbalt::Services::Deprecated::V1
{

/// The inbox as it was at first: one list, and marks of reading only for the player's own messages.
class MessagingService final : public InboxService
{
public:
    static constexpr ServiceName Name{"Messaging", "1.0"};

    OrbaltOperation<bool> RefreshMessages(Refreshed callback = {}) { return Refresh("/inbox/get", callback); }
    OrbaltOperation<bool> MarkMessageRead(const Message& message, Message::MarkedRead callback) override;
    OrbaltOperation<bool> SendUserMessage(int64_t userId, const Core::JsonMap& content, int32_t type,
                                          int32_t expiryDays, Sent callback = {})
    {
        // Empty push texts make PushTexts::AddTo add nothing, so no notification is asked for.
        return SendUserMessageWithPush(userId, content, type, expiryDays, {}, std::move(callback));
    }
    OrbaltOperation<bool> SendUserMessageWithPush(int64_t userId, const Core::JsonMap& content, int32_t type,
                                                  int32_t expiryDays, const PushTexts& push, Sent callback);

    // This is the live list: the next successful refresh clears and refills it, so references to
    // its elements must not be kept beyond that.
    const MessageList& Messages() const { return m_messages; }

private:
    void TakeMessages(const Core::JsonMap& reply) override;

    MessageList m_messages;
};

} // namespace Brenzo::Orbalt::Services::Deprecated::V1
