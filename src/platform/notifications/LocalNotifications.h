#pragma once

#include "base/DateTime.h"
#include "platform/android/AndroidBridge.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace Brenzo::Notifications
{

/// What the device shows the player at a time, whether the game runs or not.
struct LocalNotification
{
    int32_t Identifier = 0;
    std::string Icon;
    std::string Title;
    std::string Message;
    base::DateTime ScheduledTime; // of the device's clock
    int32_t BadgeNumber = 0;
    std::optional<std::string> DeepLink;        // a path
    int32_t AndroidNotificationIdentifier = -1; // below 0: the identifier
    std::string AndroidChannel;
};

class ILocalNotificationsPlatform
{
public:
    virtual ~ILocalNotificationsPlatform() = default;
    virtual void SetApplicationIconBadgeNumber(int32_t number) = 0;
    virtual void CancelNotification(int32_t identifier) = 0;
    virtual void CancelAllNotifications() = 0;
    virtual void ScheduleNotification(const LocalNotification& notification) = 0;
};

class LocalNotificationsPlatform_Android final : public ILocalNotificationsPlatform
{
public:
    LocalNotificationsPlatform_Android();
    void SetApplicationIconBadgeNumber(int32_t) override {}
    void CancelNotification(int32_t identifier) override;
    void CancelAllNotifications() override;
    void ScheduleNotification(const LocalNotification& notification) override;

private:
    Android::ObjectPtr m_androidObject;
};

/// For systems that remind nobody.
class LocalNotificationsPlatform_Stub final : public ILocalNotificationsPlatform
{
public:
    void SetApplicationIconBadgeNumber(int32_t) override {}
    void CancelNotification(int32_t) override {}
    void CancelAllNotifications() override {}
    void ScheduleNotification(const LocalNotification&) override {}
};

class LocalNotifications
{
public:
    /// That of the system, unless another was given.
    static ILocalNotificationsPlatform& Instance();
    /// For tests. None: that of the system again, made anew.
    static void Use(std::unique_ptr<ILocalNotificationsPlatform> platform) { s_platform = std::move(platform); }

private:
    static inline std::unique_ptr<ILocalNotificationsPlatform> s_platform;
};

} // namespace Brenzo::Notifications
