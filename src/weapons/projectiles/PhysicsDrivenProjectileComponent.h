#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// Thrown: takes the player's speed along, then falls.
class PhysicsDrivenProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(PhysicsDrivenProjectileComponent, ProjectileComponent)

public:
    const engine::Vector3& Force() const { return m_force; }
    void SetForce(const engine::Vector3& force) { m_force = force; }

    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject*) override { LaunchProjectile(); }

private:
    engine::Routine InterpolateFromNextFrame();

    engine::Vector3 m_force{0.0f, 0.0f, 0.0f}; // metres per second, as the player looks
};
