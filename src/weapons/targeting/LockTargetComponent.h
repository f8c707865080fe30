#pragma once

#include "weapons/WeaponComponent.h"

class BeamComponent;

/// Stays with whom it has hit until the trigger is released, a reload begins, or the target gets away.
class LockTargetComponent : public WeaponComponent
{
    ENGINE_TYPE(LockTargetComponent, WeaponComponent)

public:
    engine::SceneObject* CurrentTarget() const { return m_currentTarget.get(); }
    void RemoveTarget() { SetTarget(nullptr); }

    void TargetSelected(engine::SceneObject& target, int) override { SetTarget(&target); }
    bool OnPotentialTargetsSelected(WeaponTargets& selected, const WeaponTargets& possible) override;
    void ActionReleased() override { RemoveTarget(); }
    void ReloadStart() override { RemoveTarget(); }

private:
    void SetTarget(engine::SceneObject* target);

    engine::Ref<BeamComponent> m_beamComponent; // points at the target, if there is one
    engine::Ref<engine::SceneObject> m_currentTarget;
};
