/*
 * Feeds the frame time to the fuse that the launch has set. When UpdateTimer reports true, the
 * projectile either detonates or, with m_preventDetonation, is removed without its components
 * hearing of a detonation.
 */
#include "weapons/projectiles/TimerDetonateProjectileComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

void TimerDetonateProjectileComponent::Describe(engine::TypeBuilder<TimerDetonateProjectileComponent>& type)
{
    type.Field("m_timeToExplode", &TimerDetonateProjectileComponent::m_timeToExplode)
        .Field("m_preventDetonation", &TimerDetonateProjectileComponent::m_preventDetonation);
}

void TimerDetonateProjectileComponent::OnUpdate()
{
    if (!Utils::UpdateTimer(m_explodeTimer, engine::Time::Delta()))
        return;
    if (m_preventDetonation)
        m_projectile->DestroyProjectile();
    else
        m_projectile->Detonate();
}
