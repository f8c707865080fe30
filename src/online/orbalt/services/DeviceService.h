#pragma once

#include "engine/events/Event.h"
#include "online/orbalt/services/PlayerService.h"

namespace Brenzo::Orbalt::Services
{

/// Tells the backend which device each player uses, and where it can push notifications to.
class DeviceService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"Device", "1.0"};

    static constexpr const char* SetURL = "/device/set";
    static constexpr const char* PushURL = "/device/register/apn";

    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;
    void RegisterDeviceInformation();
    /// Once a process at most.
    void RegisterPushTokenInformation();

    static std::string DeviceIDType() { return "odin1_id"; }
    static std::string PushChannel() { return "fcm"; }

private:
    void OnLoginChanged(const UserPtr& user);
    void OnDeviceSet(const Request& request);
    void SendPushTokenOnce();

    bool m_pushTokenSent = false;
    bool m_attachedToPushService = false;
    engine::Subscription m_loginSubscription;
    engine::Subscription m_pushSubscription;
};

} // namespace Brenzo::Orbalt::Services
