#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// Draws a trail behind it, which stays to fade when the projectile is gone.
class TrailProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(TrailProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject*) override { LaunchProjectile(); }
    void ProjectileDetonated() override;

private:
    engine::Ref<engine::SceneObject> m_trailEffect;
    engine::Ref<engine::SceneObject> m_attachmentPoint;
};
