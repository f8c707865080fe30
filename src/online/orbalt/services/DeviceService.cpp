/*
 * Reports the device to the backend when a user signs in, and after that its push token. Start
 * subscribes to login changes; an authenticated user triggers the device request, and only its
 * success leads on to the token request. If the token isn't known by then, the DeviceRegistered
 * event tries again later. One flag keeps OnDeviceSet from subscribing twice, another keeps
 * SendPushTokenOnce from sending twice.
 */
#include "online/orbalt/services/DeviceService.h"

#include "core/device/Parameters.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "platform/PushNotifications.h"

namespace Brenzo::Orbalt::Services
{

using Core::Parameters;

void DeviceService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    // Must come first, since the next line already uses m_userService.
    PlayerService::Start(requestManager, serviceManager);
    m_loginSubscription = m_userService->LoginChanged.Add([this](const UserPtr& user) { OnLoginChanged(user); });
}

void DeviceService::OnLoginChanged(const UserPtr& user)
{
    if (user && user->IsAuthenticated())
        RegisterDeviceInformation();
}

void DeviceService::RegisterDeviceInformation()
{
    if (Parameters::UDID().empty())
        return;
    const auto request = std::make_shared<Request>(SetURL, m_userService->CurrentUser());
    request->RequestData = {{"device_id_type", DeviceIDType()},        {"device_identifier", Parameters::UDID()},
                            {"device_type", Parameters::DeviceType()}, {"device", Parameters::DeviceName()},
                            {"os_version", Parameters::OsVersion()},   {"locale", Parameters::Locale()},
                            {"carrier", Parameters::Carrier()},        {"security_score", Parameters::SecurityScore()}};
    request->SetCompleteCallback([this](const Request& ended) { OnDeviceSet(ended); });
    m_requestManager->SendRequest(request);
}

void DeviceService::OnDeviceSet(const Request& request)
{
    if (!request.IsSuccessful())
        return;
    // std::exchange returns the old flag, so only the first success subscribes, though this runs
    // after each device request.
    if (!std::exchange(m_attachedToPushService, true))
        m_pushSubscription =
            PushNotifications::DeviceRegistered.Add([this](const std::string&) { SendPushTokenOnce(); });
    SendPushTokenOnce();
}

void DeviceService::SendPushTokenOnce()
{
    if (!m_pushTokenSent)
        RegisterPushTokenInformation();
}

void DeviceService::RegisterPushTokenInformation()
{
    // Returns before the flag is set, so a token that arrives later can still be sent.
    if (PushNotifications::PushToken().empty() || Parameters::UDID().empty())
        return;
    const auto request = std::make_shared<Request>(PushURL, m_userService->CurrentUser());
    request->RequestData = {{"device_id_type", DeviceIDType()},
                            {"device_identifier", Parameters::UDID()},
                            {"push_token", PushNotifications::PushToken()},
                            {"channel", PushChannel()}};
    m_requestManager->SendRequest(request);
    // Set on handing the request over, without waiting for the reply; from here on
    // SendPushTokenOnce does nothing.
    m_pushTokenSent = true;
}

} // namespace Brenzo::Orbalt::Services
