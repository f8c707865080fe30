#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// A bolt or an arrow: where it arrives, its weapon deals the hit.
class NotifyOwnerProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE_PLAIN(NotifyOwnerProjectileComponent, ProjectileComponent)

public:
    void OnReset() override { m_target = nullptr; } // the last flight may have ended without a detonation
    void ProjectileDetonated() override;
    void LaunchProjectileAtTarget(engine::SceneObject* target) override { m_target = target; }
    void OverrideTarget(engine::SceneObject* target) override { m_target = target; }

private:
    engine::Ref<engine::SceneObject> m_target;
};
