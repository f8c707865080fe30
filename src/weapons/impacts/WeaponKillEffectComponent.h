#pragma once

#include "utils/timing/Timers.h"
#include "weapons/WeaponComponent.h"

namespace engine
{
class ParticleSystem;
}

/// An effect on the weapon itself that runs until a while after its last hit.
class WeaponKillEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(WeaponKillEffectComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::ParticleSystem> particlePrefab;
    engine::Ref<engine::SceneObject> attachPoint;
    float m_effectTime = 1.0f; // seconds
    bool m_includeBarrels = false;
    bool m_fatalOnly = false;
    engine::Ref<engine::ParticleSystem> particleClone;
    float m_currentTime = Utils::NoTimerRunning;
};
