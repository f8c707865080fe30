#pragma once

#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"

namespace engine
{
class Camera;
}

/// Whoever kills a zombie close by gets blood into their eyes.
class BloodCameraEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(BloodCameraEffectComponent, WeaponComponent)

public:
    /// The blood of this one. Nothing without it.
    virtual void PlayEffect(const engine::SceneObject* target);
    void PlayEffect(ParticleEffectPool& pool) const;
    void PlayEffectOnPlayerDeath();
    bool WithinRange(const engine::SceneObject& target) const;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnCreate() override;
    void OnDestroy() override { m_effectPool.Cleanup(); }
    /// Some kinds of zombies have their own.
    static ParticleEffectPool& PoolFor(const engine::SceneObject& target, ParticleEffectPool& usual);

private:
    static constexpr float AnyRange = -1.0f;

    float m_maxRange = AnyRange; // metres; any: that of the weapon's point-blank hits, if it has any
    ParticleEffectPool m_effectPool;
    engine::Ref<engine::Camera> m_targetCamera;
};
