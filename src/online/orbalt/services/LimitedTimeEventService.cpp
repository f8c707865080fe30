#include "online/orbalt/services/LimitedTimeEventService.h"

#include "base/Parse.h"
#include "core/json/JSON.h"
#include "core/json/ReadJson.h"
#include "core/storage/KeyValueStorage.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/TimeService.h"
#include "online/orbalt/services/UserService.h"

#include <algorithm>

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;
using Core::Storage::DictionaryValue;
using Core::Storage::KeyValueStorage;

void LimitedTimeEventService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    PlayerService::Start(requestManager, serviceManager);
    m_services = &serviceManager;
    LoadEventsFromDisc();
}

void LimitedTimeEventService::LoadEventsFromDisc()
{
    const auto stored = KeyValueStorage::TryGetKeyValue<DictionaryValue>(c_lteStorageKey);
    if (!stored)
        return;
    for (const auto& [key, value] : *stored)
    {
        int32_t id = 0;
        const auto* text = value.ToType<std::string>();
        const auto event =
            text && base::TryParse(key, id) ? LimitedTimeEvent::CreateFromDataTree(Core::ReadJson(*text)) : nullptr;
        if (event)
            m_events.Set(id, event);
    }
}

void LimitedTimeEventService::StoreEventsOnDisc() const
{
    DictionaryValue::Entries entries;
    for (const auto& [id, event] : m_events)
        entries.emplace_back(std::to_string(id), Core::Json::Serialize(event->GenerateDataTree()));
    KeyValueStorage::SetDictionary(c_lteStorageKey, entries);
    KeyValueStorage::Flush();
}

OrbaltOperation<LimitedTimeEventService::Result> LimitedTimeEventService::RefreshInboxEvents(bool force,
                                                                                             Refreshed callback)
{
    const auto* inbox = m_services->GetService<MessagingService>();
    if (!inbox)
        return nullptr;
    std::vector<int32_t> ids;
    for (const MessagePtr& message : inbox->AllMessages())
        if (message->LinkedToEvent())
            ids.push_back(message->EventID);
    return RefreshEvents(ids, force, std::move(callback));
}

OrbaltOperation<LimitedTimeEventService::Result> LimitedTimeEventService::RefreshEvents(const std::vector<int32_t>& ids,
                                                                                        bool force, Refreshed callback)
{
    Refresh refresh;
    refresh.callback = std::move(callback);
    for (const int32_t id : ids)
        (force || !m_events.Contains(id) ? refresh.toFetch : refresh.toCheck).push_back(id);
    return refresh.toCheck.empty() ? DoActualEventRefresh(std::move(refresh))
                                   : DoCacheValidationCheck(std::move(refresh));
}

OrbaltOperation<LimitedTimeEventService::Result> LimitedTimeEventService::DoCacheValidationCheck(Refresh refresh)
{
    const auto request = std::make_shared<Request>(GetServiceURL("hashes/valid"), m_userService->CurrentUser());
    refresh.operation = std::make_shared<MultiPartAsyncOrbaltOperation<Result>>(request);
    JsonMap hashes;
    for (const auto& ids : {refresh.toCheck, OrphanedCachedEventIds(refresh.toCheck)})
        for (const int32_t id : ids)
            hashes.Set(std::to_string(id), m_events.At(id)->Hash);
    request->SetArgument("hashes", std::move(hashes));
    const Operation operation = refresh.operation;
    request->SetCompleteCallback(
        [this, refresh = std::move(refresh)](const Request& ended) { OnCacheResultsReceived(ended, refresh); });
    m_requestManager->SendRequest(request);
    return operation;
}

/// The inbox names them no more, but they may have changed, too.
std::vector<int32_t> LimitedTimeEventService::OrphanedCachedEventIds(const std::vector<int32_t>& known) const
{
    std::vector<int32_t> orphans;
    for (const auto& [id, event] : m_events)
        if (!std::ranges::count(known, id))
            orphans.push_back(id);
    return orphans;
}

void LimitedTimeEventService::OnCacheResultsReceived(const Request& request, Refresh refresh)
{
    const JsonMap* reply = request.SuccessfulData();
    const auto* changed = reply ? Helpers::TryGetTypedValue<JsonList>(*reply, "changed_hashes") : nullptr;
    if (!changed)
        return Report(refresh, std::nullopt);
    for (const JsonValue& element : *changed)
    {
        const auto* whole = element.As<int64_t>();
        const auto id = whole ? static_cast<int32_t>(*whole) : 0;
        if (!whole || std::ranges::count(refresh.toFetch, id))
            continue;
        refresh.toFetch.push_back(id);
        std::erase(refresh.toCheck, id);
    }
    if (!refresh.toFetch.empty())
    {
        refresh.hashesChanged = true;
        DoActualEventRefresh(std::move(refresh));
        return;
    }
    EventList events;
    for (const int32_t id : refresh.toCheck)
        if (const auto* event = m_events.Find(id))
            events.push_back(*event);
    Report(refresh, events);
}

OrbaltOperation<LimitedTimeEventService::Result> LimitedTimeEventService::DoActualEventRefresh(Refresh refresh)
{
    const auto request = std::make_shared<Request>(GetServiceURL("ids/get"), m_userService->CurrentUser());
    request->SetArgument("ids", refresh.toFetch);
    if (refresh.operation)
        refresh.operation->AddRequest(request);
    else
        refresh.operation = std::make_shared<MultiPartAsyncOrbaltOperation<Result>>(request);
    const Operation operation = refresh.operation;
    request->SetCompleteCallback(
        [this, refresh = std::move(refresh)](const Request& ended) { OnEventsRetreived(ended, refresh); });
    m_requestManager->SendRequest(request);
    return operation;
}

LimitedTimeEventService::EventList LimitedTimeEventService::TakeEvents(const JsonList& records, bool hashesChanged)
{
    EventList taken;
    for (const JsonValue& element : records)
    {
        const auto event = LimitedTimeEvent::CreateFromDataTree(element);
        if (!event)
            continue;
        if (hashesChanged && m_events.Contains(event->ID) && IsEventExpired(*event, ChangedEventGraceDays))
        {
            m_events.Remove(event->ID);
            continue;
        }
        taken.push_back(event);
        m_events.Set(event->ID, event);
    }
    return taken;
}

void LimitedTimeEventService::OnEventsRetreived(const Request& request, const Refresh& refresh)
{
    const JsonMap* reply = request.SuccessfulData();
    const auto* records = reply ? Helpers::TryGetTypedValue<JsonList>(*reply, "events") : nullptr;
    Result result;
    if (records)
    {
        result = TakeEvents(*records, refresh.hashesChanged);
        for (const int32_t id : refresh.toCheck)
        {
            const auto* event = m_events.Find(id);
            if (event && std::ranges::none_of(*result, [&](const auto& known) { return known->ID == id; }))
                result->push_back(*event);
        }
    }
    Report(refresh, result);
    StoreEventsOnDisc();
}

void LimitedTimeEventService::Report(const Refresh& refresh, const Result& result)
{
    refresh.operation->Complete(result);
    if (refresh.callback)
        refresh.callback(result);
}

bool LimitedTimeEventService::IsEventExpired(const LimitedTimeEvent& event, int graceDays) const
{
    const auto* time = m_services->GetService<TimeService>();
    return time && time->ServerTimeReliability == TimeService::Reliability::TimeReliable &&
           event.EndTime() < time->ComputedCurrentServerTime().AddDays(-graceDays);
}

void LimitedTimeEventService::PurgeEvents(const std::vector<int32_t>& ids)
{
    for (const int32_t id : ids)
        m_events.Remove(id);
    StoreEventsOnDisc();
}

void LimitedTimeEventService::PurgeAllExpiredEvents(int graceDays, const std::set<int32_t>& excluded)
{
    std::vector<int32_t> expired;
    for (const auto& [id, event] : m_events)
        if (!excluded.contains(id) && IsEventExpired(*event, graceDays))
            expired.push_back(id);
    PurgeEvents(expired);
}

OrbaltOperation<LeaderboardSubmitResult> LimitedTimeEventService::SubmitScoreForEvent(
    const LimitedTimeEvent& event, int64_t score, const std::string& metaData,
    std::function<void(const LeaderboardSubmitResult*)> callback, const JsonMap& extraParameters)
{
    if (!m_userService || !m_userService->IsCurrentUserAuthenticated())
    {
        if (callback)
            callback(nullptr);
        return nullptr;
    }
    const auto request = std::make_shared<Request>("/event/submit_score", m_userService->CurrentUser());
    request->SetArgument("score", score);
    request->SetArgument("event_id", event.ID);
    if (!metaData.empty())
        request->SetArgument("score_metadata", metaData);
    for (const auto& [name, value] : extraParameters)
        request->SetArgument(name, value);
    const auto operation = std::make_shared<AsyncOrbaltOperation<LeaderboardSubmitResult>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        LeaderboardService::OnPostScoreComplete(ended, operation, [&](const LeaderboardSubmitResult& result) {
            if (callback)
                callback(&result);
        });
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<RankedRewardResult> LimitedTimeEventService::GetRankedRewardData(
    const LimitedTimeEvent& event, std::function<void(const RankedRewardResult&)> callback)
{
    if (!m_userService || !m_userService->IsCurrentUserAuthenticated())
        return nullptr;
    const auto request = std::make_shared<Request>(GetServiceURL("get_ranked_reward"), m_userService->CurrentUser());
    request->SetArgument("event_id", event.ID);
    const auto operation = std::make_shared<AsyncOrbaltOperation<RankedRewardResult>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        const auto result = RankedRewardResult::CreateFromDataTree(ended.SuccessfulData(), ended.Status);
        operation->Complete(result);
        if (callback)
            callback(result);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

} // namespace Brenzo::Orbalt::Services
