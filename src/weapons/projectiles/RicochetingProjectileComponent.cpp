/*
 * Feels ahead with a box cast in each late update and mirrors the sideways speed when something
 * new is in the way. When TryBounce refuses, the projectile detonates instead. The bounce count
 * and the last collider belong to one flight and are cleared at launch. The bounce effects come
 * from one pool shared through s_sharedPoolOwner.
 */
#include "weapons/projectiles/RicochetingProjectileComponent.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

#include <array>
#include <span>

using engine::Vector3;

void RicochetingProjectileComponent::Describe(engine::TypeBuilder<RicochetingProjectileComponent>& type)
{
    using Self = RicochetingProjectileComponent;
    type.Field("m_rigidbody", &Self::m_rigidbody)
        .Field("m_ricochetLayers", &Self::m_ricochetLayers)
        .Field("m_hitDetectionDistance", &Self::m_hitDetectionDistance)
        .Field("m_targetFindingRadius", &Self::m_targetFindingRadius)
        .Field("m_maxDotWithBackVector", &Self::m_maxDotWithBackVector)
        .Field("m_maxBounces", &Self::m_maxBounces)
        .Field("m_collisionEffectPool", &Self::m_collisionEffectPool);
}

void RicochetingProjectileComponent::OnStart()
{
    // The first instance to start provides the effect pool; later ones leave theirs uninitialised.
    if (s_sharedPoolOwner)
        return;
    s_sharedPoolOwner = this;
    if (!m_collisionEffectPool.Initialised() && m_collisionEffectPool.HasData())
        m_collisionEffectPool.Initialise(nullptr);
}

void RicochetingProjectileComponent::LaunchProjectile()
{
    m_timesRicocheted = 0;
    m_lastCollider = nullptr;
}

void RicochetingProjectileComponent::OnLateUpdate()
{
    const Vector3 direction = m_rigidbody->Velocity().Normalised();
    // A single cast reports at most 16 hits.
    std::array<engine::PhysicsHit, 16> hits;
    const int count =
        engine::Physics::CastBox(hits, Transform().Position(), m_targetFindingRadius, direction,
                                 engine::Quaternion::LookRotation(direction), m_hitDetectionDistance, m_ricochetLayers);
    // The obstacle just bounced off can still be inside the box in the next frame; without the
    // check on m_lastCollider it would turn the projectile back into it.
    for (const engine::PhysicsHit& hit : std::span(hits).first(static_cast<size_t>(count)))
        if (hit.collider && hit.collider != m_lastCollider && !TryBounce(*hit.collider))
            m_projectile->Detonate();
}

bool RicochetingProjectileComponent::TryBounce(engine::Collider& obstacle)
{
    if (m_timesRicocheted >= m_maxBounces)
        return false;
    // Counted before the angle check, so a refused bounce uses one up too.
    ++m_timesRicocheted;
    Vector3 mirrored = m_rigidbody->Velocity();
    mirrored.x = -mirrored.x;
    // Only heading back counts: at a limit of 0.3, a velocity of (6, 0, −8) gives 0.8 and is
    // refused, while any forward flight gives a negative value and passes.
    if (engine::Dot(mirrored.Normalised(), -Vector3::Forward()) > m_maxDotWithBackVector)
        return false;
    m_rigidbody->SetVelocity(mirrored);
    m_lastCollider = &obstacle;
    if (s_sharedPoolOwner && s_sharedPoolOwner->m_collisionEffectPool.Initialised())
        s_sharedPoolOwner->m_collisionEffectPool.PlayEffect(
            *GetObject(), ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    return true;
}
