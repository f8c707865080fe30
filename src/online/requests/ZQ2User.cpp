#include "online/requests/ZQ2User.h"

#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"

namespace
{

Brenzo::Orbalt::UserPtr UserOfPlayer()
{
    const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile();
    return profile ? profile->OrbaltUser : nullptr;
}

/// A change of players signs in by itself.
bool IsFreeToSignIn()
{
    return MultiProfileManager::CurrentUserProfile() && !GameReloadHelper::IsSwitching();
}

} // namespace

engine::Routine ZQ2User::OrbaltLogin::ProcessRequest()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    co_await engine::Until([online] { return online->OrbaltServer() && online->OrbaltServer()->IsReady(); });
    if (!MultiProfileManager::Exists())
    {
        const auto* users = online->GetService<Brenzo::Orbalt::Services::UserService>();
        co_await engine::Until([users] { return users->CurrentUser() != nullptr; });
        User = users->CurrentUser();
        co_return;
    }
    co_await engine::Until([] { return UserOfPlayer() || IsFreeToSignIn(); });
    if (!UserOfPlayer()) // whoever asked may be gone before it ends
        MultiProfileManager::Instance()->StartRoutine(MultiProfileManager::SignInToOrbalt());
    co_await engine::Until([] { return UserOfPlayer() != nullptr; });
    User = UserOfPlayer();
}
