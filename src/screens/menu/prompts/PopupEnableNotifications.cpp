/*
 * Handles the two answers of the notifications prompt: a yes stores the choice and registers the
 * device, then leaves by the same path as a later, which moves the tutorial on.
 */
#include "screens/menu/prompts/PopupEnableNotifications.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/PushNotifications.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"

void PopupEnableNotifications::Describe(engine::TypeBuilder<PopupEnableNotifications>& type)
{
    type.Method("EnableOnClick", &PopupEnableNotifications::EnableOnClick)
        .Method("LaterOnClick", &PopupEnableNotifications::LaterOnClick);
}

void PopupEnableNotifications::EnableOnClick()
{
    OnEnableNotificationsConversion.Raise();
    m_playerProfile->SetValue(ProfileKeys::NotificationsEnabled, true);
    PushNotifications::RegisterDevice();
    // Shares the other button's way out, so either answer moves the tutorial by exactly one step.
    LaterOnClick();
}

void PopupEnableNotifications::LaterOnClick()
{
    const auto tutorial = GameContext::Instance()->NUFManager;
    tutorial->TriggerNUFFunnelEvent(NUFFunnelStep::EnableNotificationsClosed);
    tutorial->IncrementNUFStep();
    ClosePopup();
}
