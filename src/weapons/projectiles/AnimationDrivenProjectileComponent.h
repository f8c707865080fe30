#pragma once

#include "weapons/projectiles/WeaponProjectileComponent.h"

#include <vector>

/// The shot only chooses the target. The weapon's clip says when a projectile leaves, and from which of its places.
class AnimationDrivenProjectileComponent : public WeaponProjectileComponent
{
    ENGINE_TYPE(AnimationDrivenProjectileComponent, WeaponProjectileComponent)

public:
    /// Hides what is shown at that place.
    void OnAttackAnimationEnded(int index);

    void FireAt(engine::SceneObject* target) override { m_target = target; }
    void ActionMissed() override { m_target = nullptr; }

private:
    std::vector<engine::Ref<engine::SceneObject>> m_launchLocations;
};
