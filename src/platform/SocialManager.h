#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

/// Friends and achievements of the player's platform. There is none yet.
STAND_IN class SocialManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(SocialManager, engine::Component)

public:
    bool IsSignedIn() const { return false; }
    void SignIn() {}
    void SignOut() {}
    engine::Event<> OnAuthenticated;

    // The platform's own screens
    void ShowLeaderboard() {}
    void ShowAchievements() {}
    void ShowCloudSaves() {}
};
