#pragma once

#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"

/// Blood where the weapon hits, and more of it where it kills. Cuts bring their own, and so do some kinds of zombies.
class BloodImpactEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(BloodImpactEffectComponent, WeaponComponent)

public:
    /// Whether the hit came from the weapon on which this lies.
    virtual bool IsCorrectWeapon(const DamageInfo& damageInfo) const;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    ParticleEffectPool& PoolFor(const engine::SceneObject& target, bool fatal);

    ParticleEffectPool m_bloodpoolNonFatal;
    ParticleEffectPool m_bloodpoolFatal;
};

/// The same on the weapon of a companion.
class CompanionBloodImpactEffectComponent : public BloodImpactEffectComponent
{
    ENGINE_TYPE_PLAIN(CompanionBloodImpactEffectComponent, BloodImpactEffectComponent)

public:
    bool IsCorrectWeapon(const DamageInfo& damageInfo) const override;
};
