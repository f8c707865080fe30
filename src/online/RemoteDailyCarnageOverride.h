#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets the backend change the daily mode. Nothing is loaded yet.
STAND_IN class RemoteDailyCarnageOverride : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteDailyCarnageOverride, engine::Component)
};
