#pragma once

#include "base/DateTime.h"
#include "online/RemoteKeyValueConfig.h"

class DailyModeDefinition;

/// Lets the backend choose what is played on a certain day of the daily mode.
class RemoteDailyCarnageOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteDailyCarnageOverride, RemoteKeyValueConfig)

public:
    std::string_view ResourceName() const override { return "DailyCarnageOverride"; }
    /// None when the date has no entry, or one that leads to no day.
    const DailyModeDefinition* GetOverride(base::DateTime date) const;
};
