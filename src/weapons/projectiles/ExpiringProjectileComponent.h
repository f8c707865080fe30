#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// Takes away what has hit nothing for too long, without a bang.
class ExpiringProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(ExpiringProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject*) override { LaunchProjectile(); }

private:
    engine::Routine ExpireAt(float levelTime);

    float m_timer = 4.0f; // seconds
};
