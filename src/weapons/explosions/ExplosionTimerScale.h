#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

class Explosion;

/// Chooses the delay of an explosion that sticks to something by how far from the player that is.
class ExplosionTimerScale : public engine::Component
{
    ENGINE_TYPE(ExplosionTimerScale, engine::Component)

public:
    /// Once each time it is switched on.
    engine::Event<> OnDelayTimerSet;

protected:
    void OnEnable() override;
    void OnDisable() override { StopListening(); }

private:
    void OnFollowTargetSet();
    void StopListening();

    engine::Ref<Explosion> m_explosion;
    float m_maxDistance = 0.0f; // metres
    float m_minDistance = 0.0f;
    float m_maxDelay = 0.0f; // seconds at those distances
    float m_minDelay = 0.0f;
};
