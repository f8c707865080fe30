/*
 * Keeps the messages of the first inbox in one list and passes its own paths and arguments to the
 * request code of InboxService.
 */
#include "online/orbalt/services/DeprecatedMessagingService.h"

#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services::Deprecated::V1
{

void MessagingService::TakeMessages(const Core::JsonMap& reply)
{
    // Cleared before the list is looked for, so a successful reply without "messages" leaves the
    // inbox empty.
    m_messages.clear();
    if (const auto* elements = Helpers::TryGetTypedValue<Core::JsonList>(reply, "messages"))
        for (const Core::JsonValue& element : *elements)
            if (auto message = Message::CreateFromDataTree(*this, element, CurrentUserID()))
                m_messages.push_back(std::move(message));
}

OrbaltOperation<bool> MessagingService::MarkMessageRead(const Message& message, Message::MarkedRead callback)
{
    // For other messages nothing is sent, the callback is not called and the operation is null.
    return message.IsUserMessage() ? SendMarkRead("/inbox/set_message_read", message, std::move(callback)) : nullptr;
}

OrbaltOperation<bool> MessagingService::SendUserMessageWithPush(int64_t userId, const Core::JsonMap& content,
                                                                int32_t type, int32_t expiryDays, const PushTexts& push,
                                                                Sent callback)
{
    // The user id goes in twice: as an argument for the backend, and as the value handed back to
    // the callback.
    return SendMessage("/inbox/user_send_user_message", userId,
                       {{"content", content}, {"type", type}, {"user_id", userId}, {"expiry_days", expiryDays}}, push,
                       std::move(callback));
}

} // namespace Brenzo::Orbalt::Services::Deprecated::V1
