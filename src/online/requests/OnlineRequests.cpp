/*
 * Carries out the requests as routines that share one pattern: wait for the backend or a signed-in
 * player, find the service, start its operation, wait for it and copy the result into the request.
 * A way out before the end leaves IsSuccessful false, so callers check that before they use the
 * data. The routines write to their own request object, which must therefore live until they end.
 */
#include "online/requests/OnlineRequests.h"

#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "online/requests/ZQ2User.h"

using Brenzo::Orbalt::Services::LeaderboardService;
using Brenzo::Orbalt::Services::LimitedTimeEventService;
using Brenzo::Orbalt::Services::MessagingService;
using Brenzo::Orbalt::Services::RemoteConfigService;

namespace
{

constexpr int EventExpirationGracePeriodInDays = 10;

template <typename Service>
Service* Find()
{
    // The game context and its service manager must exist by now. The service itself may be null,
    // which the inbox and leaderboard requests test for.
    return GameContext::Instance()->OnlineServiceManager->GetService<Service>();
}

} // namespace

engine::Routine Online::RemoteConfig::RefreshRemoteConfig::ProcessRequest()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    // The server object may itself appear late, so the condition looks it up anew each time it is
    // tested.
    co_await engine::Until([online] { return online->OrbaltServer() && online->OrbaltServer()->IsReady(); });
    auto* service = Find<RemoteConfigService>();
    const auto operation = service->RequestLatestConfig(true);
    co_await operation;
    if (!operation->IsSuccessful())
        co_return;
    Resources = service->Resources();
    IsSuccessful = true;
}

engine::Routine Online::Inbox::RefreshInboxMessages::ProcessRequest()
{
    // Lives in the routine's frame, so it stays valid while Run is awaited.
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    auto* service = Find<MessagingService>();
    if (!login.User || !service)
        co_return;
    const auto operation = service->RefreshMessages();
    co_await operation;
    // Success is judged by whether the operation brought data, not by its success flag.
    if (!operation->Data())
        co_return;
    OrbaltMessages = service->AllMessages();
    IsSuccessful = true;
}

engine::Routine Online::Inbox::RefreshLTEMessages::ProcessRequest()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    auto* service = Find<LimitedTimeEventService>();
    // Null when nobody is signed in or the service is absent, so the one test below covers these
    // cases as well as a service that returns no operation.
    const auto operation = login.User && service ? service->RefreshInboxEvents(false) : nullptr;
    if (!operation)
        co_return;
    co_await operation;
    if (!operation->IsSuccessful())
        co_return;
    // Purged before the list is read, so the copy below shows the state after the purge.
    service->PurgeAllExpiredEvents(EventExpirationGracePeriodInDays);
    OrbaltEvents = service->CurrentEvents();
    IsSuccessful = true;
}

engine::Routine Online::Inbox::MarkMessageRead::ProcessRequest()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    if (!login.User)
        co_return;
    const auto operation = m_message->MarkMessageRead(m_callback);
    if (operation)
        co_await operation;
    // No operation counts as success, so both flags become true without any wait.
    MarkedRead = IsSuccessful = !operation || operation->IsSuccessful();
}

engine::Routine Online::Leaderboards::QueryLeaderboardRank::ProcessRequest()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    auto* service = Find<LeaderboardService>();
    // Arguments were stored by the constructor, because this point is reached only after the
    // sign-in.
    const auto operation = login.User && service ? service->RequestLeaderboard(m_type, m_boardName, m_count, false,
                                                                               m_metaData, m_forcePartition)
                                                 : nullptr;
    if (!operation)
        co_return;
    co_await operation;
    IsSuccessful = operation->IsSuccessful();
    // The data is read only after a success; otherwise Scores stays empty.
    if (IsSuccessful)
        Scores = operation->Data().Scores;
}

engine::Routine Online::Leaderboards::QueryLeaderboardScores::ProcessRequest()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    auto* service = Find<LeaderboardService>();
    // Asks for the listed ranks, where the request above asks by type and count.
    const auto operation =
        login.User && service ? service->RequestLeaderboardRanks(m_ranks, m_boardName, false, m_metaData) : nullptr;
    if (!operation)
        co_return;
    co_await operation;
    IsSuccessful = operation->IsSuccessful();
    if (IsSuccessful)
        Scores = operation->Data().Scores;
}
