#pragma once

#include "engine/routines/Routine.h"
#include "weapons/WeaponComponent.h"
#include "zombies/DamageInfo.h"

class ZombieBehaviour;

/// Those who are thrown hurt whom they hit, each once.
class KnockbackCollateralComponent : public WeaponComponent
{
    ENGINE_TYPE(KnockbackCollateralComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

private:
    engine::Routine FollowFlight(engine::Ref<ZombieBehaviour> flying);
    void Sweep(const ZombieBehaviour& flying, WeaponTargets& alreadyHit) const;
    /// `offset`: metres that it stands to the right of the flying one.
    void KnockOver(engine::SceneObject& target, float offset) const;

    float m_hitBoxWidth = 1.5f;      // metres
    float m_innerHitBoxWidth = 0.5f; // metres to either side within which they fall straight back
};
