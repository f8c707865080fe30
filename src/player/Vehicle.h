#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <cstdint>

/// Takes the player along for a stretch of the road. None drives yet.
STAND_IN class Vehicle : public engine::Component
{
    ENGINE_TYPE_PLAIN(Vehicle, engine::Component)

public:
    enum class VEHICLE_STATE : int32_t
    {
        IDLE,
        MOVING_TO, // the player gets in
        ACTIVE,
        STOPPED,
    };

    VEHICLE_STATE CurrentState = VEHICLE_STATE::IDLE;
};
