#pragma once

#include "online/RemoteKeyValueConfig.h"
#include "ui/tabbar/SpotlightModes.h"

/// Lets the backend choose what the menus point at.
class RemoteSpotlightOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteSpotlightOverride, RemoteKeyValueConfig)

public:
    static constexpr std::string_view ModeOverrideKey = "ModeOverride";
    static constexpr std::string_view AssetOverrideKey = "_AssetOverride";

    std::string_view ResourceName() const override { return "SpotlightOverride"; }

    /// The mode that the hub shows whatever its weight.
    std::optional<SpotlightModes> TryGetModeOverride() const;
    /// The weight that the backend gives the mode; never 0.
    std::optional<int> CheckForOnlineOverride(SpotlightModes mode) const;
    std::optional<std::string> TryGetAssetOverride() const;

    static SpotlightModes GetModeFromString(std::string_view name);
    /// The key of its weight; empty for None.
    static std::string_view GetStringFromMode(SpotlightModes mode);
};
