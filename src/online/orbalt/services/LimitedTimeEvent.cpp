/*
 * Converts limited-time events, their boards and their rewards between JSON and typed objects, and
 * reads the outcome of a ranked reward request. Reading checks the required fields before it fills
 * anything, and takes optional ones when they are there. Writing uses the same keys, so a written
 * event can be read again, though unrecognised types and empty lists don't come back as they were.
 * Start and end are kept as raw numbers and converted on demand.
 */
#include "online/orbalt/services/LimitedTimeEvent.h"

#include "base/Format.h"
#include "core/json/JSON.h"
#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;
using Helpers::TryGetTypedValue;

namespace
{

std::vector<LTELeaderboard> ReadLeaderboards(const JsonList& list)
{
    std::vector<LTELeaderboard> boards;
    for (const JsonValue& element : list)
    {
        // An element that is no object leaves both values empty, so the one test below covers it
        // as well.
        const auto* record = element.As<JsonMap>();
        const auto id = record ? TryGetTypedValue<int32_t>(*record, "id") : std::nullopt;
        const auto* name = record ? TryGetTypedValue<std::string>(*record, "name") : nullptr;
        if (id && name)
            boards.push_back({*id, *name});
    }
    return boards;
}

std::vector<Reward> ReadRewards(const JsonList& list)
{
    std::vector<Reward> rewards;
    // Unlike with boards, each object yields an entry, whatever it holds; only other elements are
    // skipped.
    for (const JsonValue& element : list)
        if (const auto* record = element.As<JsonMap>())
            rewards.push_back(Reward::CreateFromDataTree(*record));
    return rewards;
}

template <typename Records>
void WriteRecords(JsonMap& event, const char* name, const std::optional<Records>& records)
{
    // None and empty are both written as a missing key, so an empty list is read back as none.
    if (!records || records->empty())
        return;
    JsonList list;
    for (const auto& record : *records)
        list.push_back(record.ToDataTree());
    event.Set(name, std::move(list));
}

} // namespace

std::string LTELeaderboard::ToString() const
{
    return base::Format("[LTELeaderboard: ID={0}, Name={1}]", ID, Name);
}

std::shared_ptr<LimitedTimeEvent> LimitedTimeEvent::CreateFromDataTree(const JsonValue& element)
{
    const auto* record = element.As<JsonMap>();
    auto event = std::make_shared<LimitedTimeEvent>();
    return record && event->PopulateFromDataTree(*record) ? event : nullptr;
}

bool LimitedTimeEvent::PopulateFromDataTree(const JsonMap& record)
{
    const auto id = TryGetTypedValue<int32_t>(record, "id");
    const auto* hash = TryGetTypedValue<std::string>(record, "hash");
    const auto* data = TryGetTypedValue<JsonMap>(record, "data");
    const auto type = TryGetTypedValue<int32_t>(record, "type");
    // All four are checked before the first assignment, so a failed call leaves the event
    // unchanged.
    if (!id || !hash || !data || !type)
        return false;
    ID = *id;
    Hash = *hash;
    Data = *data;
    // A number without a name in LTEType becomes Unknown; GenerateDataTree then writes the number
    // of Unknown, not the one received.
    Type = base::EnumNameOf(static_cast<LTEType>(*type)) ? static_cast<LTEType>(*type) : LTEType::Unknown;
    // A missing time is stored as 0 and does not make the event invalid.
    StartTimeRaw = TryGetTypedValue<int64_t>(record, "start_time").value_or(0);
    EndTimeRaw = TryGetTypedValue<int64_t>(record, "end_time").value_or(0);
    // A missing key leaves the member as it was, which matters when an event that already has
    // lists is filled again.
    if (const auto* boards = TryGetTypedValue<JsonList>(record, "leaderboards"))
        Leaderboards = ReadLeaderboards(*boards);
    if (const auto* rewards = TryGetTypedValue<JsonList>(record, "rewards"))
        Rewards = ReadRewards(*rewards);
    return true;
}

JsonMap LimitedTimeEvent::GenerateDataTree() const
{
    JsonMap record{{"id", ID},
                   {"hash", Hash},
                   {"data", Data},
                   {"type", static_cast<int32_t>(Type)},
                   {"start_time", StartTimeRaw},
                   {"end_time", EndTimeRaw}};
    WriteRecords(record, "leaderboards", Leaderboards);
    WriteRecords(record, "rewards", Rewards);
    return record;
}

base::DateTime LimitedTimeEvent::StartTime() const
{
    return Helpers::EpochTimeToUTCTime(StartTimeRaw);
}

base::DateTime LimitedTimeEvent::EndTime() const
{
    return Helpers::EpochTimeToUTCTime(EndTimeRaw);
}

std::string LimitedTimeEvent::ToString() const
{
    constexpr const char* pattern = "MMMM dd, yyyy H:mm:ss zzz";
    return base::Format("[LimitedTimeEvent: ID={0}, Type={1}, StartTime={2}, EndTime={3}, Data={4}, Hash={5}]", ID,
                        Type, StartTime().ToString(pattern), EndTime().ToString(pattern), Core::Json::Serialize(Data),
                        Hash);
}

RankedRewardResult RankedRewardResult::CreateFromDataTree(const JsonMap* replyOrNone,
                                                          const std::optional<RequestStatus>& requestResult)
{
    RankedRewardResult result;
    // Set before the checks, so the outcome of the request is there even when the rest keeps its
    // defaults.
    result.RequestResult = requestResult;
    const auto score = replyOrNone ? TryGetTypedValue<int64_t>(*replyOrNone, "score") : std::nullopt;
    const auto rank = replyOrNone ? TryGetTypedValue<int64_t>(*replyOrNone, "rank") : std::nullopt;
    const auto* reward = replyOrNone ? TryGetTypedValue<JsonMap>(*replyOrNone, "reward") : nullptr;
    // Score, rank and reward count only together. Past this point replyOrNone can't be null, since
    // a null one gives no score.
    if (!score || !rank || !reward)
        return result;
    result.Score = *score;
    result.Rank = *rank;
    // The namespace is needed because the member Reward hides the type of the same name here.
    result.Reward = Services::Reward::CreateFromDataTree(*reward);
    result.Partition = TryGetTypedValue<int16_t>(*replyOrNone, "partition");
    if (const auto* meta = TryGetTypedValue<std::string>(*replyOrNone, "meta"))
        result.ScoreMetaData = *meta;
    return result;
}

} // namespace Brenzo::Orbalt::Services
