#pragma once

#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/projectiles/ProjectileComponent.h"

#include <cstdint>

namespace engine
{
class Collider;
class Rigidbody;
} // namespace engine

/// Glances sideways off what stands in its way, a few times, and then detonates.
class RicochetingProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(RicochetingProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject*) override { LaunchProjectile(); }

protected:
    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroy() override { m_collisionEffectPool.Cleanup(); }

private:
    /// False when it cannot glance off any more.
    bool TryBounce(engine::Collider& obstacle);

    engine::Ref<engine::Rigidbody> m_rigidbody;
    uint32_t m_ricochetLayers = 0;
    float m_hitDetectionDistance = 2.0f;                     // metres that it feels ahead
    engine::Vector3 m_targetFindingRadius{1.0f, 1.0f, 1.0f}; // half the size of the box with which it does
    float m_maxDotWithBackVector = 0.3f;                     // how far it may head back towards the player
    int m_maxBounces = 2;
    ParticleEffectPool m_collisionEffectPool;

    int m_timesRicocheted = 0;
    engine::Ref<engine::Collider> m_lastCollider;

    static inline engine::Ref<RicochetingProjectileComponent> s_sharedPoolOwner; // whose effects all of them play
};
