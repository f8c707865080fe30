#pragma once

#include "weapons/WeaponComponent.h"

/// Stays with whom it has hit until the trigger is released, a reload begins, or the target gets away.
class LockTargetComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(LockTargetComponent, WeaponComponent)

public:
    engine::SceneObject* CurrentTarget() const { return m_currentTarget.get(); }
    void RemoveTarget() { m_currentTarget = nullptr; }

    void TargetSelected(engine::SceneObject& target, int) override { m_currentTarget = &target; }
    bool OnPotentialTargetsSelected(WeaponTargets& selected, const WeaponTargets& possible) override;
    void ActionReleased() override { RemoveTarget(); }
    void ReloadStart() override { RemoveTarget(); }

private:
    engine::Ref<engine::SceneObject> m_currentTarget;
};
