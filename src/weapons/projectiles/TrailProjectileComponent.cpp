/*
 * Attaches the trail object at launch with a fresh position, rotation and scale, and lets go of it
 * on detonation.
 */
#include "weapons/projectiles/TrailProjectileComponent.h"

#include "engine/types/TypeBuilder.h"

using engine::Vector3;

void TrailProjectileComponent::Describe(engine::TypeBuilder<TrailProjectileComponent>& type)
{
    type.Field("m_trailEffect", &TrailProjectileComponent::m_trailEffect)
        .Field("m_attachmentPoint", &TrailProjectileComponent::m_attachmentPoint);
}

void TrailProjectileComponent::LaunchProjectile()
{
    m_trailEffect->SetActive(false); // or it would draw the way from its last end
    m_trailEffect->SetParent(m_attachmentPoint.get());
    engine::Transform& trail = m_trailEffect->Transform();
    trail.SetLocalScale(Vector3::One());
    trail.SetLocalPosition(Vector3::Zero());
    trail.SetRotation(engine::Quaternion::Identity());
    m_trailEffect->SetActive(true);
}

void TrailProjectileComponent::ProjectileDetonated()
{
    // Components hear of the detonation before the projectile is switched off, so a trail detached
    // here isn't switched off along with it.
    m_trailEffect->SetParent(nullptr);
    m_trailEffect->Transform().SetLocalScale(Vector3::One());
}
