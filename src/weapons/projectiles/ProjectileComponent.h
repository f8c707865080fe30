#pragma once

#include "engine/objects/Component.h"

class ProjectileBehaviour;

/// One thing that a projectile does: fly, notice that it has arrived, explode. A template combines several.
class ProjectileComponent : public engine::Component
{
    ENGINE_TYPE_PLAIN(ProjectileComponent, engine::Component)

public:
    virtual void Init(ProjectileBehaviour& projectile);
    /// Taken from its pool.
    virtual void OnReset() {}
    virtual void ProjectileDetonated() {}
    virtual void LaunchProjectile() {}
    virtual void LaunchProjectileAtTarget(engine::SceneObject*) {}
    virtual void OverrideTarget(engine::SceneObject*) {}
    virtual void SetBonusRadius([[maybe_unused]] float radius) {}
    /// Seconds after its end in which the object is still needed.
    virtual float PostExplosionDeallocationTime() const { return 0.0f; }
    /// Whether it ends when it detonates. All must agree.
    virtual bool CanDestroySelf() const { return true; }

protected:
    /// What to aim at: the middle of a body, anything else where it stands.
    static engine::SceneObject* MiddleOf(engine::SceneObject* target);

    engine::Ref<ProjectileBehaviour> m_projectile;
};
