#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "ui/SpotlightModes.h"

#include <map>
#include <optional>

/// Lets the backend choose what the menus point at. Nothing is loaded yet.
STAND_IN class RemoteSpotlightOverride : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteSpotlightOverride, engine::Component)

public:
    /// The mode that the hub shows whatever its weight.
    std::optional<SpotlightModes> TryGetModeOverride() const { return m_mode; }
    /// The weight that the backend gives the mode; never 0.
    std::optional<int> CheckForOnlineOverride(SpotlightModes mode) const
    {
        const auto found = m_weights.find(mode);
        return found != m_weights.end() && found->second != 0 ? std::optional(found->second) : std::nullopt;
    }

    std::optional<SpotlightModes> m_mode;
    std::map<SpotlightModes, int> m_weights;
};
