/*
 * Carries the requests that inbox services share, leaving the paths and the keeping of messages to
 * the derived class. Refresh hands a good reply to TakeMessages. Marking and sending both go
 * through Send, which reports plain success, and a small wrapper adds the ids that the caller's
 * callback expects. Operations are completed before callbacks are called.
 */
#include "online/orbalt/services/InboxService.h"

#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonMap;

void PushTexts::AddTo(Request& request) const
{
    // Without a title or a message the request stays as it is; a deep link alone is not enough.
    if (title.empty() || message.empty())
        return;
    JsonMap push{{"title", title}, {"message", message}};
    if (!deepLink.empty())
        push.Set("deeplink", deepLink);
    request.SetArgument("push_notification", std::move(push));
}

int64_t InboxService::CurrentUserID() const
{
    return m_userService->CurrentUser() ? m_userService->CurrentUser()->OrbaltID : 0;
}

OrbaltOperation<bool> InboxService::Refresh(const std::string& path, Refreshed callback)
{
    const auto request = std::make_shared<Request>(path, m_userService->CurrentUser());
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback([=, this](const Request& ended) {
        const JsonMap* reply = ended.SuccessfulData();
        if (reply)
            TakeMessages(*reply);
        operation->Complete(reply != nullptr);
        if (callback)
            callback(reply != nullptr);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<bool> InboxService::Send(const std::shared_ptr<Request>& request, Refreshed callback)
{
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback([operation, callback = std::move(callback)](const Request& ended) {
        operation->Complete(ended.IsSuccessful());
        // Called without a check: both callers pass a wrapper that is never empty and tests the
        // caller's own callback.
        callback(ended.IsSuccessful());
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<bool> InboxService::SendMarkRead(const std::string& path, const Message& message,
                                                 Message::MarkedRead callback)
{
    const auto request = std::make_shared<Request>(path, m_userService->CurrentUser());
    request->SetArgument("id", message.TypedMessageID);
    // The id and type are copied, because the message may be gone by the time the reply arrives.
    return Send(request, [callback, id = message.TypedMessageID, type = message.RecipientType](bool success) {
        if (callback)
            callback(success, id, type);
    });
}

OrbaltOperation<bool> InboxService::SendMessage(const std::string& path, int64_t userId, JsonMap arguments,
                                                const PushTexts& push, Sent callback)
{
    const auto request = std::make_shared<Request>(path, m_userService->CurrentUser());
    request->RequestData = std::move(arguments);
    // Comes after the assignment above, which replaces RequestData as a whole.
    push.AddTo(*request);
    return Send(request, [callback, userId](bool success) {
        if (callback)
            callback(success, userId);
    });
}

} // namespace Brenzo::Orbalt::Services
