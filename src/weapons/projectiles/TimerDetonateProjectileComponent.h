/*
 * Holds the fuse of a projectile that ends by time. Both ways of launching set it to the full
 * m_timeToExplode, so a launch that arrives twice merely starts it afresh.
 */
#pragma once

#include "utils/timing/Timers.h"
#include "weapons/projectiles/ProjectileComponent.h"

/// Detonates so long after its launch.
class TimerDetonateProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(TimerDetonateProjectileComponent, ProjectileComponent)

public:
    float TimeToExplode() const { return m_timeToExplode; }

    void LaunchProjectile() override { m_explodeTimer = m_timeToExplode; }
    void LaunchProjectileAtTarget(engine::SceneObject*) override { m_explodeTimer = m_timeToExplode; }

protected:
    void OnUpdate() override;

private:
    float m_timeToExplode = 2.0f;     // seconds
    bool m_preventDetonation = false; // it just disappears
    // No timer runs until a launch sets one.
    float m_explodeTimer = Utils::NoTimerRunning;
};
