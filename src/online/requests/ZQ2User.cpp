#include "online/requests/ZQ2User.h"

#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

engine::Routine ZQ2User::OrbaltLogin::ProcessRequest()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    co_await engine::Until([online] { return online->OrbaltServer() && online->OrbaltServer()->IsReady(); });
    const auto* users = online->GetService<Brenzo::Orbalt::Services::UserService>();
    co_await engine::Until([users] { return users->CurrentUser() != nullptr; });
    User = users->CurrentUser();
}
