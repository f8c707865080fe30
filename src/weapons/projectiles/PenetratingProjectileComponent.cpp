/*
 * Limits a flight by its distance along z and by level time, both counted from the launch.
 * Detonating doesn't end it while CanDestroySelf says no; Expire ends it when the time is up.
 */
#include "weapons/projectiles/PenetratingProjectileComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "weapons/targeting/TargeterComponent.h"
#include "weapons/targeting/TargeterData.h"

void PenetratingProjectileComponent::Describe(engine::TypeBuilder<PenetratingProjectileComponent>& type)
{
    type.Field("m_lifetime", &PenetratingProjectileComponent::m_lifetime)
        .Field("m_range", &PenetratingProjectileComponent::m_range);
}

void PenetratingProjectileComponent::LaunchProjectile()
{
    const WeaponBehaviour* weapon = m_projectile->Owner();
    if (!weapon)
        return;
    if (const auto* targeter = weapon->GetComponent<TargeterComponent>())
        m_range = targeter->Data().Range();
    m_launchedAtTime = engine::Time::Level();
    m_launchedAtZ = Transform().Position().z;
    // An expiry still waiting from an earlier launch would cut this flight short.
    StopAllRoutines();
    StartRoutine(Expire());
}

engine::Routine PenetratingProjectileComponent::Expire()
{
    co_await engine::Seconds(m_lifetime);
    if (ActiveAndEnabled())
        m_projectile->DestroyProjectile();
}

bool PenetratingProjectileComponent::CanDestroySelf() const
{
    // Launched at z 10 with a range of 50, it survives a detonation at z 60 but not one at z 61.
    return Transform().Position().z - m_launchedAtZ > m_range || engine::Time::Level() - m_launchedAtTime > m_lifetime;
}
