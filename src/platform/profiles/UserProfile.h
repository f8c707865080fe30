#pragma once

#include <memory>
#include <string>

namespace Brenzo::Orbalt
{
class User;
}

/// A player of this device. Each time that the platform names one there is a new object, even for the same player.
struct UserProfile
{
    std::string GamerProfileId;  // who the backend knows them by
    std::string AccessToken;     // proves it; never logged
    std::string ProfileFilePath; // of their save, without its ending
    std::string Language;        // of the game, or Localisation::UnsupportedLanguage

    // What signing in to the backend brought
    std::shared_ptr<Brenzo::Orbalt::User> OrbaltUser; // none when it failed
    std::string UserName;
    bool IsFirstLogin = false; // the account was made just now
    bool IsBanned = false;
};

using UserProfilePtr = std::shared_ptr<UserProfile>; // none while nobody has signed in
