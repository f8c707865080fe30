#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// Flies on through what it hits, until it has outrun its weapon's range or its own time.
class PenetratingProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(PenetratingProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject*) override { LaunchProjectile(); }
    bool CanDestroySelf() const override;

private:
    engine::Routine Expire();

    float m_lifetime = 1.0f;       // seconds
    float m_range = 50.0f;         // metres; its weapon's, once it has one
    float m_launchedAtTime = 0.0f; // level time
    float m_launchedAtZ = 0.0f;
};
