#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

namespace engine
{
class Rigidbody;
}
class ZombieBehaviour;

/// Homes on a zombie at a steady speed along the road. Without one it sinks, as slowly as it likes.
class IndependentTargetedProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(IndependentTargetedProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override { m_zombieTarget = nullptr; }
    void LaunchProjectileAtTarget(engine::SceneObject* target) override;

protected:
    void OnPhysicsStep() override;

private:
    void Steer();

    engine::Ref<engine::Rigidbody> m_rigidbody;
    float m_gravity = 3.0f;            // metres a second²
    float m_preferredYPosition = 0.7f; // share of the zombie's height
    float m_ZSpeed = 10.0f;            // metres a second
    engine::Ref<ZombieBehaviour> m_zombieTarget;
};
