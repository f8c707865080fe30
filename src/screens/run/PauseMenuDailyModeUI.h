#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// How far the player is with the goals of the day. The daily mode cannot be played yet.
STAND_IN class PauseMenuDailyModeUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(PauseMenuDailyModeUI, engine::Component)

public:
    void RefreshUI() { GetObject()->SetActive(false); }
};
