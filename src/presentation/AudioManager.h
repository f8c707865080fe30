#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Turns the game's sound up, down and off. It leaves it as it is yet.
STAND_IN class AudioManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(AudioManager, engine::Component)
};
