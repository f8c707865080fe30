#include "online/orbalt/services/DeprecatedMessagingService.h"

#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services::Deprecated::V1
{

void MessagingService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    OnlineService::Start(requestManager, serviceManager);
    m_userService = serviceManager.GetService<UserService>();
}

OrbaltOperation<bool> MessagingService::RefreshMessages(std::function<void(bool)> callback)
{
    const auto request = std::make_shared<Request>("/inbox/get", m_userService->CurrentUser());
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
    const Core::JsonMap* reply = request.SuccessfulData();
    if (!reply)
        return false;
    m_messages.clear();
    const int64_t user = m_userService->CurrentUser() ? m_userService->CurrentUser()->OrbaltID : 0;
    if (const auto* elements = Helpers::TryGetTypedValue<Core::JsonList>(*reply, "messages"))
        for (const Core::JsonValue& element : *elements)
            if (auto message = Message::CreateFromDataTree(*this, element, user))
                m_messages.push_back(std::move(message));
    return true;
}

OrbaltOperation<bool> MessagingService::MarkMessageRead(const Message& message, Message::MarkedRead callback)
{
    if (!message.IsUserMessage())
        return nullptr;
    const auto request = std::make_shared<Request>("/inbox/set_message_read", m_userService->CurrentUser());
    request->SetArgument("id", message.TypedMessageID);
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback([operation, callback, id = message.TypedMessageID](const Request& ended) {
        operation->Complete(ended.IsSuccessful());
        if (callback)
            callback(ended.IsSuccessful(), id, MessageRecipientType::User);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<bool> MessagingService::SendUserMessageWithPush(int64_t userId, const Core::JsonMap& content,
                                                                int32_t type, int32_t expiryDays, const PushTexts& push,
                                                                Sent callback)
{
    const auto request = std::make_shared<Request>("/inbox/user_send_user_message", m_userService->CurrentUser());
    request->RequestData = {{"content", content}, {"type", type}, {"user_id", userId}, {"expiry_days", expiryDays}};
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

} // namespace Brenzo::Orbalt::Services::Deprecated::V1
