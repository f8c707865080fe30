#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Begins and ends a run. Nothing does so yet.
STAND_IN class GameModeManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GameModeManager, engine::Component)

public:
    bool m_runCompleted = false;
};
