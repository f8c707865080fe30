/*
 * Provides an explosion component that does no more than report a zero delay.
 */
#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Nothing explodes yet.
STAND_IN class Explosion : public engine::Component
{
    ENGINE_TYPE_PLAIN(Explosion, engine::Component)

public:
    float Delay() const { return 0.0f; } // seconds
};
