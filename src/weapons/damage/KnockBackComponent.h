#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/damage/DamageData.h"

/// Throws back those who are hit.
class KnockBackComponent : public WeaponComponent
{
    ENGINE_TYPE(KnockBackComponent, WeaponComponent)

public:
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;

private:
    KnockBackData DefaultData; // of the model; while active it counts in place of the level's
};
