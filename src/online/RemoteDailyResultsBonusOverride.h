#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets the backend change what a daily run earns. Nothing is loaded yet.
STAND_IN class RemoteDailyResultsBonusOverride : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteDailyResultsBonusOverride, engine::Component)
};
