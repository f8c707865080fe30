#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// The heroes that can be played. There is only one yet.
STAND_IN class CharacterDataManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(CharacterDataManager, engine::Component)
};
