#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

namespace engine
{
class Rigidbody;
}

/// Turns towards its target without losing speed, and detonates when it has passed it.
class TargetedProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(TargetedProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override { m_target = nullptr; }
    void LaunchProjectileAtTarget(engine::SceneObject* target) override;

protected:
    void OnPhysicsStep() override { Steer(); }

private:
    engine::SceneObject* ChooseAimPoint(engine::SceneObject& target) const;
    void Steer();

    engine::Ref<engine::Rigidbody> m_grenadePhysics;
    bool m_ignoreTargetsY = true; // it rises and falls as it was thrown
    engine::Ref<engine::SceneObject> m_target;
};
