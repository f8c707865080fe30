#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "platform/DeepLinkDefinition.h"

#include <optional>

/// Follows links from outside the game, once the menus are there. None arrive yet.
STAND_IN class DeepLinkNotificationsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DeepLinkNotificationsManager, engine::Component)

public:
    /// The link that waits to be followed.
    const DeepLinkDefinition* Destination() const { return m_destination ? &*m_destination : nullptr; }

    std::optional<DeepLinkDefinition> m_destination;
};
