#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/RunIntensity.h"

/// Feels how hard the run presses. It never does yet.
STAND_IN class RunIntensityManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(RunIntensityManager, engine::Component)

public:
    /// The old intensity, then the new one.
    engine::Event<RunIntensity, RunIntensity> OnRunIntensityChanged;
};
