#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Knows what the device is good for. Every device is alike to it yet.
STAND_IN class DeviceQualityManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DeviceQualityManager, engine::Component)

public:
    /// Finds out which device it is.
    void Initialise() {}
};
