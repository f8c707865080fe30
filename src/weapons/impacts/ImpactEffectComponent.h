#pragma once

#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"
#include "weapons/damage/DamageInfoCondition.h"

/// An effect on the chest of whoever the weapon hits. One that holds an explosion also deals the damage of the hit.
class ImpactEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(ImpactEffectComponent, WeaponComponent)

public:
    /// None: the pool stays as it is.
    virtual engine::SceneObject* GetImpactflashPrefab() { return m_impactEffectPool.PoolPrefab(); }

    void TargetDamaged(engine::SceneObject& target, DamageInfo& damageInfo) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;
    void ZombieExplode(engine::SceneObject& target) override;
    void OnSetAmmo() override;

protected:
    void OnDestroy() override { m_impactEffectPool.Cleanup(); }
    /// What a hit shows unless it explodes.
    virtual void SpawnEffects(engine::SceneObject& target);

    ParticleEffectPool m_impactEffectPool;

private:
    /// With what the hit came to, once all who amend it had their turn.
    void Arm(class Explosion& explosion, engine::SceneObject& target, const DamageInfo& damageInfo) const;

    DamageInfoConditionData m_damageInfoConditionData; // the hits that show it
    bool m_appliedToExplodedZombies = false;
    ParticleEffectPool::AttachmentType m_attachmentType = ParticleEffectPool::AttachmentType::PARENTED;
    bool m_isExplosion = false;
    engine::Ref<engine::SceneObject> m_explosionPooledEffect; // of the hit that is being dealt
    engine::Ref<engine::SceneObject> m_targetLocator;         // where that goes off
};
