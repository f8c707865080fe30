#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/damage/DamageData.h"

/// Blows apart those whom it kills from close by.
class ProximityGibbingComponent : public WeaponComponent
{
    ENGINE_TYPE(ProximityGibbingComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

private:
    bool IsInRange(const engine::SceneObject& target) const;

    ProximityGibbingData DefaultData; // of the model; while active it counts in place of the level's
};
