#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

/// Texts that the backend sets for all players. Nobody loads them yet.
STAND_IN class RemoteKeyValueConfig : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteKeyValueConfig, engine::Component)

public:
    /// None while nothing is loaded, and for an unknown key.
    std::optional<std::string> GetValue(std::string_view key) const
    {
        const auto found = m_values.find(key);
        return found != m_values.end() ? std::optional(found->second) : std::nullopt;
    }

    std::map<std::string, std::string, std::less<>> m_values;
};
