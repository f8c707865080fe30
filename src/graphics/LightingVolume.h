#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// A stretch of the level with a light of its own. It changes nothing yet.
STAND_IN class LightingVolume : public engine::Component
{
    ENGINE_TYPE_PLAIN(LightingVolume, engine::Component)

public:
    // The player
    void OnVolumeStay() {}
    void OnVolumeExit() {}
};
