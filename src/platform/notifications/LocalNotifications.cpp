/*
 * Schedules and cancels the device's notifications through a Java object. Instance chooses the
 * implementation at its first use and keeps it, so callers work with the same interface on systems
 * without notifications.
 */
#include "platform/notifications/LocalNotifications.h"

#include "core/json/JSON.h"

#include <cmath>

namespace Brenzo::Notifications
{

// Needs a current bridge, which Instance checks before it constructs this class.
LocalNotificationsPlatform_Android::LocalNotificationsPlatform_Android()
    : m_androidObject(Android::Bridge::Current()->Create("com.brenzo.notifications.LocalNotifications", {}))
{
    m_androidObject->Call("Initialise");
}

void LocalNotificationsPlatform_Android::CancelNotification(int32_t identifier)
{
    m_androidObject->Call("CancelNotification", identifier);
}

void LocalNotificationsPlatform_Android::CancelAllNotifications()
{
    m_androidObject->Call("CancelAllNotifications");
}

void LocalNotificationsPlatform_Android::ScheduleNotification(const LocalNotification& notification)
{
    // Zero is a valid Android identifier, so only negative values fall back: with Identifier 7, -1
    // gives 7 but 0 stays 0.
    const int32_t androidId = notification.AndroidNotificationIdentifier >= 0
                                  ? notification.AndroidNotificationIdentifier
                                  : notification.Identifier;
    // The scheduled time is on the device's clock. Without the conversion it would be off by the
    // time zone's offset.
    const base::TimeSpan since1970 = notification.ScheduledTime.ToUniversalTime() - base::DateTime::UnixEpoch();
    // The division is done in floating point and then rounded, so 1.5 milliseconds become 2 where
    // whole numbers would cut them to 1.
    const int64_t milliseconds =
        std::llround(static_cast<double>(since1970.Ticks()) / base::TimeSpan::TicksPerMillisecond);
    Core::JsonMap payload{{"title", notification.Title},     {"message", notification.Message},
                          {"small_icon", notification.Icon}, {"badge_number", notification.BadgeNumber},
                          {"notification_id", androidId},    {"channel_id", notification.AndroidChannel}};
    // Without a link the key is left out altogether, not sent as an empty text.
    if (notification.DeepLink)
        payload["deep_link"] = *notification.DeepLink;
    m_androidObject->Call("ScheduleNotification", notification.Identifier, androidId, milliseconds,
                          Core::Json::Serialize(payload));
}

ILocalNotificationsPlatform& LocalNotifications::Instance()
{
    // The choice is made once: when there is no bridge at the first call, the stub stays until Use
    // replaces it. Use also destroys the former object, so do not keep the returned reference
    // across it.
    if (!s_platform && Android::Bridge::Current())
        s_platform = std::make_unique<LocalNotificationsPlatform_Android>();
    else if (!s_platform)
        s_platform = std::make_unique<LocalNotificationsPlatform_Stub>();
    return *s_platform;
}

} // namespace Brenzo::Notifications
