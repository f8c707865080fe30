#include "online/orbalt/services/MessagingService.h"

#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonMap;

void MessagingService::TakeMessages(const JsonMap& reply)
{
    m_allMessages.clear();
    ProcessMessageList(reply, "app", MessageRecipientType::App, m_appMessages);
    ProcessMessageList(reply, "user", MessageRecipientType::User, m_userMessages);
    ProcessMessageList(reply, "alliance", MessageRecipientType::Alliance, m_allianceMessages);
}

void MessagingService::ProcessMessageList(const JsonMap& reply, std::string_view member,
                                          MessageRecipientType recipientType, MessageList& list)
{
    list.clear();
    const int64_t recipientId = recipientType == MessageRecipientType::User ? CurrentUserID() : 0;
    if (const auto* elements = Helpers::TryGetTypedValue<Core::JsonList>(reply, member))
        for (const Core::JsonValue& element : *elements)
            if (auto message = Message::CreateFromDataTree(*this, element, recipientType, recipientId))
                list.push_back(std::move(message));
    m_allMessages.insert(m_allMessages.end(), list.begin(), list.end());
}

OrbaltOperation<bool> MessagingService::MarkMessageRead(const Message& message, Message::MarkedRead callback)
{
    if (message.RecipientType == MessageRecipientType::App)
        return nullptr;
    return SendMarkRead(GetServiceURL(message.IsUserMessage() ? "set_read/user" : "set_read/alliance"), message,
                        std::move(callback));
}

OrbaltOperation<bool> MessagingService::SendUserMessageWithPush(int64_t userId, const JsonMap& content, int32_t type,
                                                                int32_t expiryMinutes, const PushTexts& push,
                                                                Sent callback)
{
    // The backend knows the path by both slashes.
    return SendMessage(GetServiceURL("/send_message/user"), userId,
                       {{"content", content}, {"type", type}, {"user_id", userId}, {"expiry_mins", expiryMinutes}},
                       push, std::move(callback));
}

} // namespace Brenzo::Orbalt::Services
