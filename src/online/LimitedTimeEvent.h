#pragma once

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "base/StandIn.h"
#include "core/json/JsonValue.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// What the backend pays for a band of ranks. It only knows the ranks.
STAND_IN struct Reward
{
    std::optional<int> MinRank;
    std::optional<int> MaxRank;
};

/// An event as the backend tells of it. None arrives yet.
STAND_IN struct LimitedTimeEvent
{
    base::DateTime StartTime() const { return base::DateTime::FromUnixSeconds(static_cast<double>(StartTimeRaw)); }
    base::DateTime EndTime() const { return base::DateTime::FromUnixSeconds(static_cast<double>(EndTimeRaw)); }

    int ID = 0;
    int64_t StartTimeRaw = 0;
    int64_t EndTimeRaw = 0;
    Brenzo::Core::JsonMap Data = {};
    std::string Hash = {};
    std::vector<Reward> Rewards = {};
};

using LimitedTimeEvents = base::OrderedMap<int, std::shared_ptr<LimitedTimeEvent>>;
