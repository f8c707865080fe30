#pragma once

#include "engine/maths/Quaternion.h"
#include "utils/timing/Timers.h"
#include "weapons/projectiles/ProjectileComponent.h"
#include "weapons/slicing/SlicerEffect.h"

#include <cstdint>
#include <string>

/// A flying blade. It cuts through all whom it kills, and shatters on the first who survives.
class SlicerComponent : public ProjectileComponent
{
    ENGINE_TYPE(SlicerComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject*) override { LaunchProjectile(); }
    void ProjectileDetonated() override;

protected:
    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroy() override { m_shatteringEffectPool.Cleanup(); }

private:
    void Roll();
    void Sweep();
    /// Tells whether the blade flies on.
    bool Hit(engine::SceneObject& contact);
    bool Cut(ZombieBehaviour& zombie);
    /// Tells whether that killed.
    bool Damage(engine::SceneObject& target) const;
    /// None without a template.
    ParticleEffectPool* SharedShatters();
    void Shatter();

    SlicerEffect m_slicerEffect;
    uint32_t m_detonateLayers = 0;
    uint32_t m_sliceLayer = 0;
    engine::Vector3 m_targetFindingRadius = engine::Vector3::One(); // half the size of the box that it sweeps
    float m_hitDetectionDistance = 2.0f;                            // metres ahead
    float m_rotationDegreesSec = 450.0f;                            // degrees a second
    float m_rotationDelay = 0.5f;                                   // seconds until it rolls; 0 or less: never
    std::string m_shatterAudioKey;
    ParticleEffectPool m_shatteringEffectPool;

    float m_rotationTimer = Utils::NoTimerRunning;
    engine::Quaternion m_targetRotation;
    WeaponTargets m_killed; // in this flight
    bool m_hitAnyone = false;

    static inline engine::Ref<SlicerComponent> s_sharedPoolOwner; // whose effects all blades play
};
