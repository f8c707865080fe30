/*
 * Keeps a launched projectile on course for one zombie by rewriting the rigidbody's velocity at
 * each physics step. A targeted launch first sends a plain launch through the whole projectile,
 * then stores the zombie and steers. Once the zombie can't be interacted with it is dropped, and
 * m_gravity pulls the projectile down until the next launch.
 */
#include "weapons/projectiles/IndependentTargetedProjectileComponent.h"

#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "zombies/ZombieBehaviour.h"

using engine::Vector3;

void IndependentTargetedProjectileComponent::Describe(engine::TypeBuilder<IndependentTargetedProjectileComponent>& type)
{
    using Self = IndependentTargetedProjectileComponent;
    type.Field("m_rigidbody", &Self::m_rigidbody)
        .Field("m_gravity", &Self::m_gravity)
        .Field("m_preferredYPosition", &Self::m_preferredYPosition)
        .Field("m_ZSpeed", &Self::m_ZSpeed);
}

void IndependentTargetedProjectileComponent::LaunchProjectileAtTarget(engine::SceneObject* target)
{
    // This reaches LaunchProjectile of this class too, which clears m_zombieTarget, so the zombie
    // must be stored afterwards.
    m_projectile->LaunchProjectile();
    m_zombieTarget = target ? target->GetComponent<ZombieBehaviour>() : nullptr;
    Steer();
}

void IndependentTargetedProjectileComponent::OnPhysicsStep()
{
    if (m_zombieTarget && !m_zombieTarget->CanInteractWith())
        m_zombieTarget = nullptr;
    Steer();
}

void IndependentTargetedProjectileComponent::Steer()
{
    const Vector3 velocity = m_rigidbody->Velocity();
    if (!m_zombieTarget)
    {
        m_rigidbody->SetVelocity(velocity - Vector3::Up() * (m_gravity * engine::Time::PhysicsStep()));
        return;
    }
    const Vector3 aim =
        m_zombieTarget->Transform().Position() + Vector3::Up() * (m_zombieTarget->Height() * m_preferredYPosition);
    const Vector3 straight = (aim - Transform().Position()).Normalised() * velocity.Length();
    // The direction's own z gives way to m_ZSpeed: at speed 10 towards (0.6, 0, 0.8) the result is
    // (6, 0, 10), not (6, 0, 8).
    m_rigidbody->SetVelocity({straight.x, straight.y, m_ZSpeed});
}
