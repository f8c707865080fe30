#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

/// Throws the player's grenades. They have none yet.
STAND_IN class GrenadeAttack : public engine::Component
{
    ENGINE_TYPE_PLAIN(GrenadeAttack, engine::Component)

public:
    engine::Event<float> OnStartGrenadeThrowEvent; // seconds until it leaves the hand
    engine::Event<> OnGrenadeReleased;

    bool ThrowingGrenade() const { return false; }
    /// Called by the arms, when they let go.
    void OnGrenadeThrowRelease() {}
    void IncrementGrenadeCount(int, bool) {}
};
