/*
 * Bends the flight towards an aim point chosen at launch and detonates once that point lies behind
 * it in z. Steer runs at launch and in each physics step, and turns the velocity without changing
 * its length. Without a target it does nothing.
 */
#include "weapons/projectiles/TargetedProjectileComponent.h"

#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/ArrowAttachingComponent.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

using engine::SceneObject;
using engine::Vector3;

void TargetedProjectileComponent::Describe(engine::TypeBuilder<TargetedProjectileComponent>& type)
{
    type.Field("m_grenadePhysics", &TargetedProjectileComponent::m_grenadePhysics)
        .Field("m_ignoreTargetsY", &TargetedProjectileComponent::m_ignoreTargetsY);
}

void TargetedProjectileComponent::LaunchProjectileAtTarget(SceneObject* target)
{
    // Comes first because it clears m_target here, and because other components may set the
    // velocity that Steer then turns.
    m_projectile->LaunchProjectile();
    m_target = target ? ChooseAimPoint(*target) : nullptr;
    Steer();
}

SceneObject* TargetedProjectileComponent::ChooseAimPoint(SceneObject& target) const
{
    const WeaponBehaviour* weapon = m_projectile->Owner();
    // Only weapons with an ArrowAttachingComponent aim at an arrow locator, which depends on
    // whether the hit is critical.
    if (!weapon || !weapon->GetComponent<ArrowAttachingComponent>())
        return m_ignoreTargetsY ? &target : MiddleOf(&target);
    auto* criticalHits = weapon->GetComponent<CriticalHitComponent>();
    SceneObject* locator = ArrowAttachingComponent::GetArrowLocator(target, criticalHits && criticalHits->CacheCrit());
    return locator ? locator : &target;
}

void TargetedProjectileComponent::Steer()
{
    if (!m_target)
        return;
    const Vector3 way = m_target->Transform().Position() - Transform().Position();
    if (way.z < 0.0f)
    {
        m_projectile->Detonate();
        return;
    }
    const Vector3 steered = m_ignoreTargetsY ? Vector3(1.0f, 0.0f, 1.0f) : Vector3::One(); // the axes that it minds
    const Vector3 velocity = m_grenadePhysics->Velocity();
    // With y ignored, a velocity of (0, 4, 6) and a way of (3, 1, 4) become (3.6, 4, 4.8): the 6
    // is turned, the 4 stays.
    const Vector3 untouched = velocity - velocity * steered;
    m_grenadePhysics->SetVelocity((way * steered).Normalised() * (velocity * steered).Length() + untouched);
}
