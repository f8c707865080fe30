#pragma once

#include "online/RemoteKeyValueConfig.h"

/// The bonus on the prizes that the results of a daily run speak of, when the backend names one.
class RemoteDailyResultsBonusOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteDailyResultsBonusOverride, RemoteKeyValueConfig)

public:
    static constexpr std::string_view BonusPercentageKey = "BonusPercentage";
    static constexpr float None = -1.0f;

    std::string_view ResourceName() const override { return "DailyResultsBonusOverride"; }
    float GetBonusPercentageOverride() const;
};
