#pragma once

#include "online/orbalt/services/LeaderboardService.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "online/orbalt/services/PlayerService.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// Knows the events that the inbox names. They stay on the device; the backend tells by their hashes which of them have
/// changed, and only those are fetched again.
class LimitedTimeEventService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"LimitedTimeEvent", "1.0"};

    static constexpr std::string_view c_lteStorageKey = "orbl.lte.all";
    static constexpr int ChangedEventGraceDays = 4; // after its end a changed event is not worth keeping

    using EventList = std::vector<std::shared_ptr<LimitedTimeEvent>>;
    using Result = std::optional<EventList>; // none when a request failed
    using Refreshed = std::function<void(const Result&)>;

    std::string_view ServiceURLName() const override { return "event"; }
    std::string_view ServiceVersionString() const override { return "v1"; }
    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;

    /// Changes in place.
    const LimitedTimeEvents& CurrentEvents() const { return m_events; }

    /// None when the game has no inbox.
    OrbaltOperation<Result> RefreshInboxEvents(bool force, Refreshed callback = {});
    /// Forced, all are fetched, changed or not.
    OrbaltOperation<Result> RefreshEvents(const std::vector<int32_t>& ids, bool force, Refreshed callback = {});

    /// Without a player who is signed in it returns none, and the callback gets none.
    OrbaltOperation<LeaderboardSubmitResult> SubmitScoreForEvent(
        const LimitedTimeEvent& event, int64_t score, const std::string& metaData,
        std::function<void(const LeaderboardSubmitResult*)> callback, const Core::JsonMap& extraParameters = {});
    /// None without a player who is signed in.
    OrbaltOperation<RankedRewardResult> GetRankedRewardData(
        const LimitedTimeEvent& event, std::function<void(const RankedRewardResult&)> callback = {});

    void PurgeEvents(const std::vector<int32_t>& ids);
    void PurgeAllExpiredEvents(int graceDays, const std::set<int32_t>& excluded = {});
    /// None is while the clock cannot be trusted.
    bool IsEventExpired(const LimitedTimeEvent& event, int graceDays) const;

private:
    using Operation = std::shared_ptr<MultiPartAsyncOrbaltOperation<Result>>;
    struct Refresh
    {
        std::vector<int32_t> toFetch;
        std::vector<int32_t> toCheck; // already here
        Operation operation;
        Refreshed callback;
        bool hashesChanged = false;
    };

    void LoadEventsFromDisc();
    void StoreEventsOnDisc() const;
    OrbaltOperation<Result> DoCacheValidationCheck(Refresh refresh);
    std::vector<int32_t> OrphanedCachedEventIds(const std::vector<int32_t>& known) const;
    void OnCacheResultsReceived(const Request& request, Refresh refresh);
    OrbaltOperation<Result> DoActualEventRefresh(Refresh refresh);
    void OnEventsRetreived(const Request& request, const Refresh& refresh);
    EventList TakeEvents(const Core::JsonList& records, bool hashesChanged);
    static void Report(const Refresh& refresh, const Result& result);

    LimitedTimeEvents m_events;
    IOnlineServiceManager* m_services = nullptr;
};

} // namespace Brenzo::Orbalt::Services
