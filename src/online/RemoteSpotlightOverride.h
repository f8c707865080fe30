#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets the backend choose what the menus point at. Nothing is loaded yet.
STAND_IN class RemoteSpotlightOverride : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteSpotlightOverride, engine::Component)
};
