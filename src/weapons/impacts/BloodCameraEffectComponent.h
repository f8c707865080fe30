#pragma once

#include "graphics/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"

/// Whoever kills a zombie close by gets blood into their eyes.
class BloodCameraEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(BloodCameraEffectComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnCreate() override;
    void OnDestroy() override { m_effectPool.Cleanup(); }

private:
    bool WithinRange(const engine::SceneObject& target) const;

    float m_maxRange = -1.0f; // metres; −1: that of the weapon's point-blank hits, if it has any
    ParticleEffectPool m_effectPool;
};
