#pragma once

#include "engine/events/Event.h"
#include "ui/UIPopup.h"

/// Asks for the right to remind the player. Either answer brings the tutorial on.
class PopupEnableNotifications : public UIPopup
{
    ENGINE_TYPE(PopupEnableNotifications, UIPopup)

public:
    static inline engine::Event<> OnEnableNotificationsImpression;
    static inline engine::Event<> OnEnableNotificationsConversion;

    void OnPopupEnter() override { OnEnableNotificationsImpression.Raise(); }
    void EnableOnClick();
    void LaterOnClick();
};
