#pragma once

#include "weapons/WeaponComponent.h"

/// Of those whom it kills, only pieces are left.
class FatalGibbingComponent : public WeaponComponent
{
    ENGINE_TYPE(FatalGibbingComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

private:
    bool m_criticalsOnly = false;
};
