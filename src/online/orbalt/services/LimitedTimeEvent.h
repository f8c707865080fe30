#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"
#include "base/OrderedMap.h"
#include "core/json/JsonValue.h"
#include "online/orbalt/RequestStatus.h"
#include "online/orbalt/services/Reward.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

enum class LTEType : int32_t
{
    Unknown = 0,
    AllianceEvent = 257,
    UserEvent = 258,
};
ENUM_NAMES(LTEType, Unknown, AllianceEvent, UserEvent)

/// A board of an event.
struct LTELeaderboard
{
    Core::JsonMap ToDataTree() const { return {{"id", ID}, {"name", Name}}; }
    std::string ToString() const;

    int32_t ID = 0;
    std::string Name;
};

/// An event as the backend tells of it.
struct LimitedTimeEvent
{
    /// None when something that every event has is missing.
    static std::shared_ptr<LimitedTimeEvent> CreateFromDataTree(const Core::JsonValue& element);
    Core::JsonMap GenerateDataTree() const;

    base::DateTime StartTime() const;
    base::DateTime EndTime() const;
    std::string ToString() const;

    int32_t ID = 0;
    LTEType Type = LTEType::Unknown;
    int64_t StartTimeRaw = 0; // seconds since 1970; 0: not told
    int64_t EndTimeRaw = 0;
    Core::JsonMap Data = {}; // what the game makes an event of
    std::string Hash = {};   // changes with the event
    std::optional<std::vector<LTELeaderboard>> Leaderboards = {};
    std::optional<std::vector<Reward>> Rewards = {}; // by rank

private:
    bool PopulateFromDataTree(const Core::JsonMap& record);
};

/// By id.
using LimitedTimeEvents = base::OrderedMap<int32_t, std::shared_ptr<LimitedTimeEvent>>;

/// How the player came off in an event that has ended. Only the request's result is always there.
struct RankedRewardResult
{
    static RankedRewardResult CreateFromDataTree(const Core::JsonMap* replyOrNone,
                                                 const std::optional<RequestStatus>& requestResult);

    int64_t Score = 0;
    int64_t Rank = 0;
    std::optional<int16_t> Partition;
    std::optional<std::string> ScoreMetaData;
    std::optional<Services::Reward> Reward;
    std::optional<RequestStatus> RequestResult;
};

} // namespace Brenzo::Orbalt::Services
