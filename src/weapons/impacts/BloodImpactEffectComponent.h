#pragma once

#include "graphics/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"

/// Blood where the weapon hits, and more of it where it kills. Cuts bring their own.
class BloodImpactEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(BloodImpactEffectComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

    /// Whether the hit came from the weapon on which this lies.
    virtual bool IsCorrectWeapon(const DamageInfo& damageInfo) const;

private:
    ParticleEffectPool m_bloodpoolNonFatal;
    ParticleEffectPool m_bloodpoolFatal;
};
