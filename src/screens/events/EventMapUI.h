#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// The map of an event's stages. It has none yet.
STAND_IN class EventMapUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(EventMapUI, engine::Component)

public:
    void PrepMap() {}
};
