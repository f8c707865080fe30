#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// For a while the player stands or rides, and turns the weapon within a cone. Nothing turns it yet.
STAND_IN class FreeAimingModeNoSnapping : public engine::Component
{
    ENGINE_TYPE_PLAIN(FreeAimingModeNoSnapping, engine::Component)

public:
    float ConeAngle() const { return m_coneAngle; }
    void SetConeAngle(float degrees) { m_coneAngle = degrees; }
    float ModeLength() const { return m_aimingModeLength; }
    void SetModeLength(float seconds) { m_aimingModeLength = seconds; }
    float CurrentAngle() const { return 0.0f; } // degrees from straight ahead

private:
    float m_coneAngle = 100.0f;       // degrees, from side to side
    float m_aimingModeLength = 10.0f; // seconds; −1: no limit
};
