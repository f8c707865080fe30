#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// How much life a boss has left. There are no bosses yet.
STAND_IN class BossHealthUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(BossHealthUI, engine::Component)

public:
    void SetSide(bool) {}
};
