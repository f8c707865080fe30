#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Tells players when the backend cannot be reached. Nobody asks the backend yet.
STAND_IN class WWWRequestErrorHandler : public engine::Component
{
    ENGINE_TYPE_PLAIN(WWWRequestErrorHandler, engine::Component)
};
