#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// What brings points in this stage of an event. There are no events yet.
STAND_IN class PauseMenuEventUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(PauseMenuEventUI, engine::Component)

public:
    void RefreshUI() { GetObject()->SetActive(false); }
};
