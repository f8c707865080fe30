#pragma once

#include "game/triggers/EventTrigger.h"

/// Makes something happen when the player comes near, once each time its prop is put up.
class ProximityTrigger : public EventTrigger
{
    ENGINE_TYPE(ProximityTrigger, EventTrigger)

public:
    void Init() override;

    float m_distance = 40.0f;        // metres
    float m_distanceVariance = 0.0f; // half of it to either side

protected:
    void OnUpdate() override;

private:
    float m_modifiedDistanceSq = 0.0f;
};
