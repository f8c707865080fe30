#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Knows which gamepad is held and what its buttons do. It knows none yet.
STAND_IN class GamepadManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GamepadManager, engine::Component)
};
