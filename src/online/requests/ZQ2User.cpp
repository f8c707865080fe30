/*
 * Waits until the player has a backend user and leaves it in User. With a profile manager, the
 * user comes from the current profile, and the routine starts sign-ins itself until one works;
 * without one, it waits for the user service. There is no limit on the wait.
 */
#include "online/requests/ZQ2User.h"

#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"

namespace
{

// Looked up anew at each call, because the current profile can change during a wait.
Brenzo::Orbalt::UserPtr UserOfPlayer()
{
    const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile();
    return profile ? profile->OrbaltUser : nullptr;
}

/// A change of players signs in by itself.
bool IsFreeToSignIn()
{
    return MultiProfileManager::CurrentUserProfile() && !GameReloadHelper::IsSwitching() &&
           !MultiProfileManager::IsSigningIn();
}

// No profile counts as not banned, so a wait for the end of a ban does not hang on it.
bool IsBanned()
{
    const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile();
    return profile && profile->IsBanned;
}

} // namespace

engine::Routine ZQ2User::OrbaltLogin::ProcessRequest()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    // Captures the manager by value, as the lambda is used again across the waits below.
    const auto isReady = [online] { return online->OrbaltServer() && online->OrbaltServer()->IsReady(); };
    co_await engine::Until(isReady);
    if (!MultiProfileManager::Exists())
    {
        const auto* users = online->GetService<Brenzo::Orbalt::Services::UserService>();
        co_await engine::Until([users] { return users->CurrentUser() != nullptr; });
        User = users->CurrentUser();
        co_return;
    }
    constexpr float Pause = 10.0f; // seconds, before a backend that did not answer is asked again
    while (!UserOfPlayer())
    {
        // A user may also arrive from a sign-in started elsewhere, which ends the wait without
        // starting another.
        co_await engine::Until([isReady] { return UserOfPlayer() || (isReady() && IsFreeToSignIn()); });
        if (UserOfPlayer())
            break;
        // Whoever asked may be gone before it ends.
        MultiProfileManager::Instance()->StartRoutine(MultiProfileManager::SignInToOrbalt());
        co_await engine::Until([] { return !MultiProfileManager::IsSigningIn(); });
        // A banned player is not signed in again every ten seconds: the routine waits until the
        // ban is gone, the profile changes to one without a ban, or a user appears.
        if (IsBanned())
            co_await engine::Until([] { return UserOfPlayer() || !IsBanned(); });
        else if (!UserOfPlayer())
            co_await engine::RealSeconds(Pause);
    }
    User = UserOfPlayer();
}
