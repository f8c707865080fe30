/*
 * Asks the backend for cloud credentials on behalf of the signed-in player. The result reaches the
 * caller in two ways, through the returned operation and through the optional callback, and both
 * get the same details.
 */
#include "online/orbalt/services/AWSServicesService.h"

#include "base/Format.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

std::string AWSServicesService::CognitoAuthDetails::ToString() const
{
    return base::Format("[CognitoAuthDetails: IdentityID={0}, RoleARN={1}]", IdentityID, RoleARN);
}

OrbaltOperation<AWSServicesService::Details> AWSServicesService::LoginToCognito(
    std::function<void(const Details&, const Orbalt::RequestStatus&)> callback)
{
    // Callers must expect a null operation here; the callback is not called in this case.
    if (!m_userService || !m_userService->IsCurrentUserAuthenticated())
        return nullptr;
    const auto request = std::make_shared<Request>("/aws/login", m_userService->CurrentUser());
    const auto operation = std::make_shared<AsyncOrbaltOperation<Details>>(request);
    // Captures by value, because the reply comes after this method has returned. The captured
    // pointer also keeps the operation alive if the caller drops it.
    request->SetCompleteCallback([=](const Request& ended) {
        Details details;
        const Core::JsonMap* reply = ended.SuccessfulData();
        const auto* credentials = reply ? Helpers::TryGetTypedValue<Core::JsonMap>(*reply, "aws_creds") : nullptr;
        const auto* role = reply ? Helpers::TryGetTypedValue<std::string>(*reply, "aws_role_arn") : nullptr;
        const auto* identity =
            credentials ? Helpers::TryGetTypedValue<std::string>(*credentials, "IdentityId") : nullptr;
        const auto* token = credentials ? Helpers::TryGetTypedValue<std::string>(*credentials, "Token") : nullptr;
        // All three texts or nothing: a reply with a role and an identity but no token leaves the
        // details empty.
        if (role && identity && token)
            details = {*identity, *token, *role};
        // The operation is completed first, so the callback already finds it finished. Only the
        // callback is handed the status that explains empty details.
        operation->Complete(details);
        if (callback)
            callback(details, *ended.Status);
    });
    // Sent after the callback is in place, so that no end can be missed.
    m_requestManager->SendRequest(request);
    return operation;
}

} // namespace Brenzo::Orbalt::Services
