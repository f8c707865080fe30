#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Tells the makers how the game is played. Nobody listens yet.
STAND_IN class Analytics : public engine::Component
{
    ENGINE_TYPE_PLAIN(Analytics, engine::Component)
};
