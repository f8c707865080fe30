#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "graphics/DeviceQuality.h"

/// Knows what the device is good for. Every device is alike to it yet.
STAND_IN class DeviceQualityManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DeviceQualityManager, engine::Component)

public:
    /// With what suits the device, unless the player has chosen.
    void Initialise();
    /// What the game is played at.
    static QualitySetting CurrentQuality();
    const ::DeviceQuality& DeviceQuality() const { return m_deviceQuality; }
    ::DeviceQuality& DeviceQuality() { return m_deviceQuality; }

private:
    ::DeviceQuality m_deviceQuality;
};
