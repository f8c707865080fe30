/*
 * Moves the projectile with a routine that sets its position once a frame: a straight line from
 * start to end, plus a height read from the curve. The rigidbody is made kinematic first, so that
 * gravity and collisions don't pull it off that path.
 */
#include "weapons/projectiles/AnimDrivenProjectileComponent.h"

#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

using engine::Vector3;

void AnimDrivenProjectileComponent::Describe(engine::TypeBuilder<AnimDrivenProjectileComponent>& type)
{
    type.Field("m_animCurve", &AnimDrivenProjectileComponent::m_animCurve)
        .Field("m_flightDuration", &AnimDrivenProjectileComponent::m_flightDuration);
}

void AnimDrivenProjectileComponent::LaunchProjectileAtTarget(engine::SceneObject* target)
{
    if (target)
        StartRoutine(Fly(Transform().Position(), target->Transform().Position()));
}

engine::Routine AnimDrivenProjectileComponent::Fly(Vector3 start, Vector3 end)
{
    if (auto* body = GetComponent<engine::Rigidbody>())
    {
        body->SetInterpolates(true);
        body->SetKinematic(true);
    }
    // Takes off the curve's height at 0 so that the flight begins where the projectile is: from
    // 1.0 with a curve value of 0.2, the line starts at 0.8 and the sum is 1.0 again.
    start.y -= m_animCurve.Evaluate(0.0f);
    float timer = 0.0f;
    do
    {
        co_await engine::NextFrame();
        timer += engine::Time::Delta();
        // A duration of 0 gives a share of 1 instead of a division by zero, and the loop ends
        // after one frame.
        const float share = m_flightDuration > 0.0f ? timer / m_flightDuration : 1.0f;
        Transform().SetPosition(engine::Lerp(start, end, share) + Vector3::Up() * m_animCurve.Evaluate(share));
    } while (timer < m_flightDuration);
}
