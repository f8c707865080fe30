#pragma once

#include "online/RemoteKeyValueConfig.h"

/// The order in which the days of the daily mode come, as the backend would have it.
class RemoteDailyRotationOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteDailyRotationOverride, RemoteKeyValueConfig)

public:
    static constexpr std::string_view ORDER_KEY = "Ordering";
    static constexpr std::string_view NEW_USER_ORDER_KEY = "New User Ordering";

    std::string_view ResourceName() const override { return "DailyRotationOverride"; }
    /// Not done with what arrives: only on demand.
    static void UpdateLocalRotationDefinition(const Table& keyValues);
};
