#pragma once

#include "base/StandIn.h"

#include <cstdint>
#include <optional>
#include <string>

/// One way in which a player proves to the backend who they are.
struct UserAuthService
{
    std::string Type;
    std::string ID;
    std::string Token;
};

/// The player as the backend knows them. Nobody can sign in yet.
STAND_IN struct User
{
    int64_t OrbaltID = 0;
    std::string Alias; // what others see
    std::optional<UserAuthService> PrimaryAuthService;
};
