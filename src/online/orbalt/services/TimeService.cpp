#include "online/orbalt/services/TimeService.h"

#include "core/application/Application.h"
#include "engine/time/Time.h"
#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"

#include <algorithm>

namespace Brenzo::Orbalt::Services
{

namespace
{

constexpr int64_t LatestBelievable = 32'503'680'000; // the year 3000; milliseconds would lie far beyond

double DeviceSecondsSinceEpoch()
{
    return (engine::Time::UtcNow() - base::DateTime::UnixEpoch()).TotalSeconds();
}

} // namespace

TimeService& TimeService::Current()
{
    static TimeService s_untold;
    const auto services = CoreObjectManager::ServiceManager;
    TimeService* service = services ? services->GetService<TimeService>() : nullptr;
    return service ? *service : s_untold;
}

void TimeService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    OnlineService::Start(requestManager, serviceManager);
    LastServerTimeRaw = 0;
    LocalToServerOffsetRaw = 0;
    m_pauseSubscription =
        Core::Application::ApplicationPaused().Add([this](bool paused) { OnApplicationPaused(paused); });
    m_networkSubscription = Core::NetworkState::NetworkStateChanged().Add(
        [this](Core::NetworkState::Status state) { OnNetworkStateChanged(state); });
}

void TimeService::Synchronise(bool force)
{
    if (!force && ServerTimeReliability == Reliability::TimeReliable)
        return;
    const auto request = std::make_shared<Request>("/time");
    request->RequiresSession = false;
    request->SetCompleteCallback([this](const Request& ended) { OnReply(ended); });
    m_requestManager->SendRequest(request);
}

void TimeService::OnReply(const Request& request)
{
    const Core::JsonMap* reply = request.SuccessfulData();
    const auto utc = reply ? Helpers::TryGetNumericValue<int64_t>(*reply, "utc") : std::nullopt;
    if (!utc || *utc < 0 || *utc > LatestBelievable)
    {
        LowerReliability(Reliability::TimeUnreliableDisconnected);
        Synchronised.Raise(false, 0);
        return;
    }
    LastServerTimeRaw = *utc;
    // A converted number is cut off, not rounded down.
    LocalToServerOffsetRaw = static_cast<int64_t>(static_cast<double>(*utc) - DeviceSecondsSinceEpoch());
    ServerTimeReliability = Reliability::TimeReliable;
    Synchronised.Raise(true, *utc);
}

int64_t TimeService::ComputedCurrentServerTimeRaw() const
{
    return static_cast<int64_t>(DeviceSecondsSinceEpoch() + static_cast<double>(LocalToServerOffsetRaw));
}

base::DateTime TimeService::ComputedCurrentServerTime() const
{
    return Helpers::EpochTimeToUTCTime(ComputedCurrentServerTimeRaw());
}

base::DateTime TimeService::LastServerTime() const
{
    return Helpers::EpochTimeToUTCTime(LastServerTimeRaw);
}

void TimeService::LowerReliability(Reliability most)
{
    ServerTimeReliability = std::min(ServerTimeReliability, most);
}

void TimeService::OnApplicationPaused(bool paused)
{
    LowerReliability(Reliability::TimeUnreliableLostFocus);
    if (!paused)
        Synchronise(false);
}

void TimeService::OnNetworkStateChanged(Core::NetworkState::Status state)
{
    if (state == Core::NetworkState::Status::Online)
        Synchronise(false);
    else
        LowerReliability(Reliability::TimeUnreliableDisconnected);
}

} // namespace Brenzo::Orbalt::Services
