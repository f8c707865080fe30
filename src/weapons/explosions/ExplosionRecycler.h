#pragma once

#include "game/pools/PoolGameObjectBehaviour.h"

class Explosion;
class ExplosionTimerScale;

/// On the root of a pooled explosion: sets it off once each time the pool hands it out, late in the frame, so that
/// whoever took it has time to place it.
class ExplosionRecycler : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(ExplosionRecycler, PoolGameObjectBehaviour)

public:
    void OnActivated() override;

protected:
    void OnLateUpdate() override;

private:
    void Init();
    void StartCountdown();
    /// Some weapons want time to be seen before their rounds go off.
    float MinimumDelay() const;

    engine::Ref<ExplosionTimerScale> m_explosionTimerScale; // with one, the countdown waits for its word

    engine::Ref<Explosion> m_explosion;
    float m_delayTimer = 0.0f; // seconds
    bool m_inited = false;
    bool m_explosionQueued = false;
    bool m_processedAdditionalTimer = false;
};
