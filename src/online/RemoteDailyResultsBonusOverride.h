#pragma once

#include "online/RemoteKeyValueConfig.h"

/// Lets the backend change what a daily run earns.
class RemoteDailyResultsBonusOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteDailyResultsBonusOverride, RemoteKeyValueConfig)

public:
    static constexpr std::string_view BonusPercentageKey = "BonusPercentage";
    static constexpr float None = -1.0f;

    std::string_view ResourceName() const override { return "DailyResultsBonusOverride"; }
    float GetBonusPercentageOverride() const;
};
