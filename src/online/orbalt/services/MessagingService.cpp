#include "online/orbalt/services/MessagingService.h"

#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonMap;

void PushTexts::AddTo(Request& request) const
{
    if (title.empty() || message.empty())
        return;
    JsonMap push{{"title", title}, {"message", message}};
    if (!deepLink.empty())
        push.Set("deeplink", deepLink);
    request.SetArgument("push_notification", std::move(push));
}

void MessagingService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    OnlineService::Start(requestManager, serviceManager);
    m_userService = serviceManager.GetService<UserService>();
}

OrbaltOperation<bool> MessagingService::RefreshMessages(std::function<void(bool)> callback)
{
    const auto request = std::make_shared<Request>(GetServiceURL("get"), m_userService->CurrentUser());
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback([=, this](const Request& ended) {
        const bool success = OnMessagesRefreshed(ended);
        operation->Complete(success);
        if (callback)
            callback(success);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

bool MessagingService::OnMessagesRefreshed(const Request& request)
{
    const JsonMap* reply = request.SuccessfulData();
    if (!reply)
        return false;
    m_allMessages.clear();
    ProcessMessageList(*reply, "app", MessageRecipientType::App, m_appMessages);
    ProcessMessageList(*reply, "user", MessageRecipientType::User, m_userMessages);
    ProcessMessageList(*reply, "alliance", MessageRecipientType::Alliance, m_allianceMessages);
    return true;
}

void MessagingService::ProcessMessageList(const JsonMap& reply, std::string_view member,
                                          MessageRecipientType recipientType, MessageList& list)
{
    list.clear();
    const UserPtr& user = m_userService->CurrentUser();
    const int64_t recipientId = recipientType == MessageRecipientType::User && user ? user->OrbaltID : 0;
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
    const auto request = std::make_shared<Request>(
        GetServiceURL(message.IsUserMessage() ? "set_read/user" : "set_read/alliance"), m_userService->CurrentUser());
    request->SetArgument("id", message.TypedMessageID);
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback(
        [operation, callback, id = message.TypedMessageID, type = message.RecipientType](const Request& ended) {
            operation->Complete(ended.IsSuccessful());
            if (callback)
                callback(ended.IsSuccessful(), id, type);
        });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<bool> MessagingService::SendUserMessageWithPush(int64_t userId, const JsonMap& content, int32_t type,
                                                                int32_t expiryMinutes, const PushTexts& push,
                                                                Sent callback)
{
    // The backend knows the path by both slashes.
    const auto request = std::make_shared<Request>(GetServiceURL("/send_message/user"), m_userService->CurrentUser());
    request->RequestData = {{"content", content}, {"type", type}, {"user_id", userId}, {"expiry_mins", expiryMinutes}};
    push.AddTo(*request);
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        operation->Complete(ended.IsSuccessful());
        if (callback)
            callback(ended.IsSuccessful(), userId);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

} // namespace Brenzo::Orbalt::Services
