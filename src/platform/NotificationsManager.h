/*
 * Holds what the game's reminders depend on: the database they are described in, whether they are
 * enabled, and whether some are planned. The app's pause and quit hooks lead in from the engine,
 * and the phone's side comes in through the public On methods. The collectors take a list of
 * PendingNotification by reference to add to, and being const they leave the manager's flags
 * alone.
 */
#pragma once

#include "engine/objects/Component.h"
#include "platform/notifications/LocalNotifications.h"
#include "platform/notifications/NotificationDatabase.h"

#include <string>
#include <vector>

class DeepLinkNotificationsManager;

/// Reminds players of the game while they are away: plans it when they leave, and forgets it when they are back.
class NotificationsManager : public engine::Component
{
    ENGINE_TYPE(NotificationsManager, engine::Component)

public:
    const NotificationDatabase* NotificationData() const { return m_notificationData.get(); }
    DeepLinkNotificationsManager* DeepLinkManager() const { return m_deepLinkManager.get(); }
    bool ShouldSendNotifications() const;

    void RefreshNotifications();
    void ClearNotifications();
    void CancelNotification(NotificationDatabase::NotificationType type) const;

    // The phone's side calls these by name.
    void OnVideoLaunched() { m_notificationsEnabled = false; }
    void OnNotificationsRegistered(std::string token);
    /// A notification was opened.
    void OnOpenURL(std::string url);

    std::vector<std::string> NotificationLinksReceived;

protected:
    void OnCreate() override;
    void OnAppPause(bool paused) override;
    // Quitting plans directly, without going through the pause hook.
    void OnAppQuit() override { RefreshNotifications(); }

private:
    struct PendingNotification
    {
        // Zero is a priority too. Only a negative number, such as the default -1, means none.
        bool HasPriority() const { return Priority >= 0; }

        int Priority = -1;
        int Stack = -1;
        Brenzo::Notifications::LocalNotification Notification;
    };

    std::vector<PendingNotification> GetPendingNotifications() const;
    void GetPendingWeaponBuildNotification(std::vector<PendingNotification>& pending) const;
    void GetPendingReEngagementNotifications(std::vector<PendingNotification>& pending) const;
    void GetPendingDailyModeNotifications(std::vector<PendingNotification>& pending) const;
    // Static, so the result rests on the data and time passed in and not on the manager's state.
    static PendingNotification PrepareLocalNotification(const NotificationDatabase::NotificationData& data,
                                                        base::DateTime time);

    engine::Ref<const NotificationDatabase> m_notificationData;
    engine::Ref<DeepLinkNotificationsManager> m_deepLinkManager;
    bool m_hasRegistered = false;
    bool m_sentNotifications = false; // some are planned
    bool m_notificationsEnabled = true;
};
