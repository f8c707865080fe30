/*
 * Holds the steps that sign-in code puts together: wait for the backend, look for a user who is
 * already signed in, judge a reply and store the result in the profile. WaitForBackend has to
 * finish before Users or FindSignedIn is called, since Users follows the game context and its
 * service manager without checking them.
 */
#include "platform/profiles/BackendSignIn.h"

#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"

using Brenzo::Orbalt::Services::UserService;

engine::Routine BackendSignIn::WaitForBackend()
{
    // Looks everything up afresh each time, as the game context or its manager may not exist yet.
    co_await engine::Until([] {
        const auto game = GameContext::Instance();
        const auto* backend = game && game->OnlineServiceManager ? game->OnlineServiceManager->OrbaltServer() : nullptr;
        return backend && backend->IsReady();
    });
}

UserService& BackendSignIn::Users()
{
    return *GameContext::Instance()->OnlineServiceManager->GetService<UserService>();
}

bool BackendSignIn::IsBanned(const Reply& reply, UserProfile& profile)
{
    if (!reply.RequestStatus || reply.RequestStatus->OrbaltError != Brenzo::Orbalt::Error::UserBanned)
        return false;
    Log2::Log(LogLevel::Warning, Log2::Online, "Orbalt Login: User Banned");
    // Assigns and returns true at once; a reply without a ban leaves the flag as it was.
    return profile.IsBanned = true;
}

void BackendSignIn::LogFailure(const std::string& what, const Reply& reply)
{
    Log2::Log(LogLevel::Error, Log2::Online, "Orbalt Login: " + what);
    if (reply.RequestStatus)
        Log2::Log(LogLevel::Error, Log2::Online, reply.RequestStatus->ToString());
}

void BackendSignIn::Finish(UserProfile& profile, const Brenzo::Orbalt::UserPtr& userOrNone, bool isPresent)
{
    // Without a user this clears the old one, while UserName keeps its value.
    profile.OrbaltUser = userOrNone;
    if (!userOrNone)
        return;
    profile.UserName = userOrNone->Alias;
    Log2::Log(LogLevel::Info, Log2::Corvanex, "UserName: " + userOrNone->Alias);
    if (isPresent)
        OnlineServiceManager::SaveOrbaltUserToDisk(*userOrNone);
}

Brenzo::Orbalt::UserPtr BackendSignIn::FindSignedIn(const UserProfile& profile)
{
    const Brenzo::Orbalt::UserPtr user = Users().CurrentUser();
    const Brenzo::Orbalt::UserAuthService* primary = user ? user->PrimaryAuthService() : nullptr;
    // A user without a primary service is logged out too, so primary is not null in the next
    // branch. The right player with an outdated token stays logged in, but null is returned.
    if (user && (!primary || primary->ID != profile.GamerProfileId))
        Users().Logout();
    else if (user && user->IsAuthenticated() && primary->Token == profile.AccessToken)
        return user;
    return nullptr;
}
