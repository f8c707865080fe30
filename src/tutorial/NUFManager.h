#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Takes new players by the hand. There is no tutorial yet.
STAND_IN class NUFManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(NUFManager, engine::Component)

public:
    // Steps of the tutorial
    static constexpr int WeaponSwap = 3;
    static constexpr int Complete = 23;

    int CurrentNUFStep() const { return Complete; }

    /// Once all it leads through is there.
    void Initialise() {}
};
