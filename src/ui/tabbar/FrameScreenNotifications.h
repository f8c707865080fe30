#pragma once

#include "engine/objects/Component.h"

class PlayerProfile;
class SmartText;

/// The badges of the tab bar. None points at where the player is already, and any may be missing.
class FrameScreenNotifications : public engine::Component
{
    ENGINE_TYPE(FrameScreenNotifications, engine::Component)

public:
    void RefreshNotifications();
    /// Those of the hub and of the tab bar, as far as these are there.
    static void TryRefreshNotifications();
    /// Today's daily run and the running events are no news to a player whose save has just come from the cloud.
    static void DisableNotificationsAfterProfileRestore(PlayerProfile& profile);

private:
    void RefreshHamburger() const;
    void RefreshArmory() const;
    void RefreshRun() const;

    engine::Ref<engine::SceneObject> m_hamburgerNotification;
    engine::Ref<SmartText> m_inboxItemText; // on that badge
    engine::Ref<engine::SceneObject> m_weaponsNotification;
    engine::Ref<engine::SceneObject> m_companionNotification;
    engine::Ref<engine::SceneObject> m_boostNotification;
    engine::Ref<engine::SceneObject> m_runNotificationNew;
    engine::Ref<engine::SceneObject> m_runNotificationExclamation;
};
