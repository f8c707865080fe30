#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets the backend forbid the still behind the menus. Nothing is loaded yet.
STAND_IN class RemoteStaticBackgroundController : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteStaticBackgroundController, engine::Component)

public:
    /// Leaves the flag alone unless the backend says otherwise.
    void SetStaticBackgroundEnabled([[maybe_unused]] bool& systemEnabled) const {}
};
