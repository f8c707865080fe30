#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/damage/DismemberData.h"

/// Shoots limbs off.
class DismemberComponent : public WeaponComponent
{
    ENGINE_TYPE(DismemberComponent, WeaponComponent)

public:
    /// Draws which limb it is, if any. A critical hit takes the head already. The weapon may be missing.
    static void ApplyDismemberment(const WeaponBehaviour* weapon, const DismemberData& data, DamageInfo& damage);

    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;

private:
    DismemberData DefaultData; // of the model; while active it counts in place of the level's
};
