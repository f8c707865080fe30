#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// The bags to choose from after a run, in the world behind the menus. There are none yet.
STAND_IN class LootBags3D : public engine::Component
{
    ENGINE_TYPE_PLAIN(LootBags3D, engine::Component)
};
