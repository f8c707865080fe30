#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"

#include <string>

/// Where the backend can push notifications to. No system of this game has such a place yet.
STAND_IN class PushNotifications
{
public:
    static void RegisterDevice() {}
    static const std::string& PushToken() { return s_pushToken; } // empty: none

    static inline engine::Event<const std::string&> DeviceRegistered; // with the new token

private:
    static inline std::string s_pushToken;
};
