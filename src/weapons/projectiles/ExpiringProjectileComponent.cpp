/*
 * Sets a deadline in level time at launch, and destroys the projectile when it has passed.
 */
#include "weapons/projectiles/ExpiringProjectileComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

void ExpiringProjectileComponent::Describe(engine::TypeBuilder<ExpiringProjectileComponent>& type)
{
    type.Field("m_timer", &ExpiringProjectileComponent::m_timer);
}

void ExpiringProjectileComponent::LaunchProjectile()
{
    // Launched at 10 and again at 12 with 4 seconds, it must last until 16; the old routine would
    // end it at 14.
    StopAllRoutines();
    StartRoutine(ExpireAt(engine::Time::Level() + m_timer));
}

engine::Routine ExpiringProjectileComponent::ExpireAt(float levelTime)
{
    co_await engine::Until([levelTime] { return engine::Time::Level() >= levelTime; });
    m_projectile->DestroyProjectile();
}
