#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Moves the camera along a map. It stands still yet.
STAND_IN class MapCameraScroller : public engine::Component
{
    ENGINE_TYPE_PLAIN(MapCameraScroller, engine::Component)
};
