#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// The struggle with a zombie that got hold of the player. There is none yet.
STAND_IN class PlayerLastChance : public engine::Component
{
    ENGINE_TYPE_PLAIN(PlayerLastChance, engine::Component)

public:
    bool m_shankInProgress = false;
};
