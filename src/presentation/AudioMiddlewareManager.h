#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Loads the banks of sounds. There are none to load yet.
STAND_IN class AudioMiddlewareManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(AudioMiddlewareManager, engine::Component)
};
