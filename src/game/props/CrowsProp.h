#pragma once

#include "game/pools/PoolGameObjectBehaviour.h"

class Flock;

/// Crows that sit about the road and fly off when the player comes near, once each time their prop is put up.
class CrowsProp : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(CrowsProp, PoolGameObjectBehaviour)

public:
    void OnActivated() override;
    void Trigger();

protected:
    void OnUpdate() override;

private:
    /// False when there is no ground below one of them yet.
    bool PutLandingSpotsOnGround() const;
    float DistanceToPlayer() const;

    engine::Ref<Flock> m_flockController;
    float m_scareDistance = 50.0f;
    float m_maxDistanceAudioTrigger = 100.0f; // farther away nobody hears them
    int m_numCrows = 30;
    bool m_raycastLandingPositions = true; // sit on the ground
    bool m_raycastNeeded = false;
    bool m_triggered = false;
};
