#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// What the tutorial shows over a run. There is no tutorial yet.
STAND_IN class UIHudNufNodes : public engine::Component
{
    ENGINE_TYPE_PLAIN(UIHudNufNodes, engine::Component)

public:
    void Refresh() {}
    void SetEnabled(bool) {}
};
