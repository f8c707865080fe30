#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Notes what happens in the game and tells Analytics. It notes nothing yet.
STAND_IN class Tracking : public engine::Component
{
    ENGINE_TYPE_PLAIN(Tracking, engine::Component)

public:
    /// Once all it listens to is there.
    void Initialise() {}

protected:
    void OnCreate() override;
};
