#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Ends the player's life. Nothing does so yet.
STAND_IN class PlayerDeath : public engine::Component
{
    ENGINE_TYPE_PLAIN(PlayerDeath, engine::Component)

public:
    bool alive = true;
};
