#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// What the player sees, and the way from screen to screen. There are no screens yet.
STAND_IN class UIManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(UIManager, engine::Component)

public:
    void RefreshFrame() {}
};
