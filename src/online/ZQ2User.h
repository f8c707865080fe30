#pragma once

#include "base/StandIn.h"
#include "engine/routines/Routine.h"
#include "online/User.h"

#include <optional>

/// A sign-in at the backend, which does its work while a routine waits for it. Nobody answers yet.
STAND_IN struct OrbaltLogin
{
    engine::Routine Run() { return {}; }

    std::optional<::User> User; // none when it failed
};

/// Requests about the player's account.
namespace ZQ2User
{

inline ::OrbaltLogin OrbaltLogin()
{
    return {};
}

} // namespace ZQ2User
