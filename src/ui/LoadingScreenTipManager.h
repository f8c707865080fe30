#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Chooses the tip of the loading screen. There are none yet.
STAND_IN class LoadingScreenTipManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(LoadingScreenTipManager, engine::Component)

public:
    /// Once there is a profile to choose by.
    void Initialise() {}
};
