/*
 * Asks for leave to show notifications and passes on the push token or error that the phone
 * reports. PushNotifications is the way in: its static calls go through Platform(), which picks
 * the Android or the stub implementation by whether a bridge exists. Reports come back on a
 * separate path, through PushNotificationsComponent, which stores the token and raises the events.
 */
#include "platform/PushNotifications.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "platform/android/AndroidBridge.h"

using engine::Log;

namespace Brenzo::Notifications
{

void PushNotificationsPlatform_Android::RegisterDevice()
{
    constexpr const char* Permission = "android.permission.POST_NOTIFICATIONS";
    Log::Plain("[PushNotificationsPlatform_Android] RegisterDevice()");
    if (m_registered)
        return Log::Plain("[PushNotificationsPlatform_Android] m_registered == true, aborting");
    // Not checked for null: Platform() makes this class only when there is a bridge.
    Android::Bridge& phone = *Android::Bridge::Current();
    // Leaves m_registered false, so Enabled() does not tell whether the permission is held.
    if (phone.HasPermission(Permission))
        return;
    Log::Plain("[PushNotificationsPlatform_Android] Sending android.permission.POST_NOTIFICATIONS()");
    // The answer is written to this object, which must still exist when it comes.
    phone.AskForPermission(Permission, [this](Android::PermissionAnswer answer) {
        // Indexed by the answer's number, so the order has to follow the enum.
        static constexpr const char* Answers[] = {"Granted", "Denied", "DeniedAndDontAskAgain"};
        Log::Plain(std::string("[PushNotificationsPlatform_Android] PermissionCallbacks_Permission") +
                   Answers[static_cast<size_t>(answer)]);
        // A refusal for good sets the flag as well, which stops further questions. After a plain
        // refusal the next RegisterDevice() asks again.
        m_registered = answer != Android::PermissionAnswer::Denied; // then it may ask again
    });
}

int32_t PushNotificationsPlatform_Android::GetNotificationID(const std::string& messageId)
{
    // The counter moves only when the message is new: the first gets 1000, the same one again
    // 1000, and the next different one 1001.
    const auto [entry, isNew] = m_notificationIDCache.try_emplace(messageId, m_nextNotificationID);
    m_nextNotificationID += isNew;
    return entry->second;
}

void PushNotificationsComponent::Describe(engine::TypeBuilder<PushNotificationsComponent>& type)
{
    type.Method("OnPushNotificationsDeviceRegistered", &PushNotificationsComponent::OnPushNotificationsDeviceRegistered)
        .Method("OnPushNotificationsDeviceRegistrationError",
                &PushNotificationsComponent::OnPushNotificationsDeviceRegistrationError);
}

void PushNotificationsComponent::OnPushNotificationsDeviceRegistered(std::string token)
{
    // Stored before the event, so a listener that reads PushToken() already sees the new one.
    PushNotifications::s_pushToken = std::move(token);
    PushNotifications::DeviceRegistered.Raise(PushNotifications::s_pushToken);
}

void PushNotificationsComponent::OnPushNotificationsDeviceRegistrationError(std::string message)
{
    Log::Plain("PUSH ERROR: " + message);
    // An earlier token is kept.
    PushNotifications::DeviceRegistrationError.Raise(message);
}

} // namespace Brenzo::Notifications

Brenzo::Notifications::IPushNotificationsPlatform& PushNotifications::Platform()
{
    using namespace Brenzo::Notifications;
    const bool isPhone = Android::Bridge::Current() != nullptr;
    // Made at first use, and again if a bridge has appeared or gone since. A new platform starts
    // unregistered and with no remembered message numbers.
    if (!s_platform || isPhone != s_isForPhone)
    {
        s_isForPhone = isPhone;
        if (isPhone)
            s_platform = std::make_unique<PushNotificationsPlatform_Android>();
        else
            s_platform = std::make_unique<PushNotificationsPlatform_Stub>();
    }
    PushNotificationsComponent::Instance(); // the phone's side calls it by its name
    return *s_platform;
}

void PushNotifications::RegisterDevice()
{
    Platform().RegisterDevice();
}

void PushNotifications::UnregisterDevice()
{
    Platform().UnregisterDevice();
}

bool PushNotifications::Enabled()
{
    return Platform().Enabled();
}
