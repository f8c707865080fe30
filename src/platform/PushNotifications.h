#pragma once

#include "core/components/SingletonBehaviour.h"
#include "engine/events/Event.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>

namespace Brenzo::Notifications
{

/// Asks the player whether messages may be pushed to them.
class IPushNotificationsPlatform
{
public:
    virtual ~IPushNotificationsPlatform() = default;
    virtual void RegisterDevice() = 0;
    virtual void UnregisterDevice() = 0;
    virtual bool Enabled() const = 0;
};

class PushNotificationsPlatform_Android final : public IPushNotificationsPlatform
{
public:
    void RegisterDevice() override;
    void UnregisterDevice() override { m_registered = false; }
    /// The question was answered for good. False when the permission was there before.
    bool Enabled() const override { return m_registered; }
    /// The same number for the same message.
    int32_t GetNotificationID(const std::string& messageId);

private:
    bool m_registered = false;
    int32_t m_nextNotificationID = 1000;
    std::map<std::string, int32_t> m_notificationIDCache;
};

class PushNotificationsPlatform_Stub final : public IPushNotificationsPlatform
{
public:
    void RegisterDevice() override {}
    void UnregisterDevice() override {}
    bool Enabled() const override { return false; }
};

/// The phone's side calls its methods by name.
class PushNotificationsComponent : public Core::SingletonBehaviour<PushNotificationsComponent>
{
    ENGINE_TYPE(PushNotificationsComponent, engine::Component)

public:
    void OnPushNotificationsDeviceRegistered(std::string token);
    void OnPushNotificationsDeviceRegistrationError(std::string message);
};

} // namespace Brenzo::Notifications

/// Where the backend can push messages to.
class PushNotifications
{
public:
    static void RegisterDevice();
    static void UnregisterDevice();
    static bool Enabled();
    static const std::string& PushToken() { return s_pushToken; } // the last one; empty: none

    static inline engine::Event<const std::string&> DeviceRegistered; // with the new token
    static inline engine::Event<const std::string&> DeviceRegistrationError;

private:
    friend class Brenzo::Notifications::PushNotificationsComponent;
    static Brenzo::Notifications::IPushNotificationsPlatform& Platform();

    static inline std::string s_pushToken;
    static inline std::unique_ptr<Brenzo::Notifications::IPushNotificationsPlatform> s_platform;
    static inline bool s_isForPhone = false;
};
