/*
 * Moves the projectile by setting its transform in a routine, a step each frame: a climb, then
 * circles or a straight line, then the detonation. The manner is chosen once, from the distance at
 * launch, and distance is measured along z alone. A launch at a target runs the plain launch first
 * and starts the flight itself afterwards.
 */
#include "weapons/projectiles/DrunkenFlyingProjectileComponent.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/random/RandomVector.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

#include <algorithm>

using engine::Quaternion;
using engine::Time;
using engine::Vector3;

void DrunkenFlyingProjectileComponent::Describe(engine::TypeBuilder<DrunkenFlyingProjectileComponent>& type)
{
    using Self = DrunkenFlyingProjectileComponent;
    type.Field("m_maxOffsetOnY", &Self::m_maxOffsetOnY)
        .Field("m_maxAngleChange", &Self::m_maxAngleChange)
        .Field("m_missedShotTargetPosition", &Self::m_missedShotTargetPosition)
        .Field("m_missedShotTargetDispertion", &Self::m_missedShotTargetDispertion)
        .Field("m_travelVelocity", &Self::m_travelVelocity)
        .Field("m_initialVelocity", &Self::m_initialVelocity)
        .Field("m_acceleration", &Self::m_acceleration)
        .Field("m_maxRadius", &Self::m_maxRadius)
        .Field("m_rotationVelocity", &Self::m_rotationVelocity)
        .Field("m_minDistance", &Self::m_minDistance);
}

void DrunkenFlyingProjectileComponent::LaunchProjectile()
{
    m_target = nullptr;
    // From a launch at the origin, the defaults give a goal between 35 and 45 metres ahead and up
    // to 3 to either side.
    m_noTargetRndPos = Transform().Position() + m_missedShotTargetPosition +
                       Utils::RandomVector(-m_missedShotTargetDispertion, m_missedShotTargetDispertion);
    if (!m_targetFollows)
        StartFlight();
}

void DrunkenFlyingProjectileComponent::LaunchProjectileAtTarget(engine::SceneObject* target)
{
    // The plain launch comes back to LaunchProjectile above, which clears m_target and would start
    // flying to the random goal. The flag holds that flight back, and the target is set afterwards
    // so that it is not cleared again.
    m_targetFollows = true;
    m_projectile->LaunchProjectile();
    m_targetFollows = false;
    m_target = MiddleOf(target);
    StartFlight();
}

void DrunkenFlyingProjectileComponent::StartFlight()
{
    // Two routines would move the same transform after a second launch.
    StopAllRoutines();
    StartRoutine(Fly());
}

engine::Routine DrunkenFlyingProjectileComponent::Fly()
{
    constexpr float LastStretch = 3.0f; // metres before a target, flown straight
    float distance = DistanceLeft();
    m_launchPos = Transform().Position();
    float speed = m_initialVelocity;
    // With the default of 20, a goal 25 metres ahead is flown to in circles, one at 15 straight.
    const bool drunken = distance > m_minDistance;
    while (drunken && Transform().Position().y < m_launchPos.y + m_maxOffsetOnY)
    {
        Climb(speed);
        speed = Accelerated(speed);
        co_await engine::NextFrame();
    }
    float angle = engine::Pi / 2.0f; // at the top of the circle, where the climb ended
    // Still the distance from launch in the first pass. A goal level with the launch or behind it
    // skips the loop and detonates at once.
    while (distance > 0.0f)
    {
        // Without a target it circles to the end, as there is nothing to hit exactly.
        if (drunken && (!m_target || distance > LastStretch))
            Wobble(speed, angle);
        else
            FlyStraight(speed);
        distance = DistanceLeft();
        speed = Accelerated(speed);
        co_await engine::NextFrame();
    }
    m_projectile->Detonate();
}

void DrunkenFlyingProjectileComponent::Climb(float speed)
{
    // A pitch of −90 degrees points the nose up. At 30 degrees a second the turn from level would
    // take 3 seconds, so the climb is a curve.
    const Quaternion straightUp = Quaternion::Euler(-90.0f, 0.0f, 0.0f);
    Transform().SetRotation(
        engine::RotateTowards(Transform().Rotation(), straightUp, m_maxAngleChange * Time::Delta()));
    Transform().Translate(Vector3::Forward() * (speed * Time::Delta()));
}

void DrunkenFlyingProjectileComponent::Wobble(float speed, float& angle)
{
    const Vector3 before = Transform().Position();
    const Vector3 goal = Goal();
    // Launched at z 0 for a goal at 40, it has a progress of 0.25 at 10: the radius is down to
    // 0.75 and the angle grows by 5 radians a second. The centre slides sideways to the goal but
    // stays at launch height.
    const float progress = engine::InverseLerp(m_launchPos.z, goal.z, before.z);
    angle += progress * Time::Delta() * m_rotationVelocity;
    const float radius = m_maxRadius * (1.0f - progress);
    const Vector3 after(engine::Lerp(m_launchPos.x, goal.x, progress) + radius * base::Cos(angle),
                        m_launchPos.y + radius * base::Sin(angle), before.z + speed * Time::Delta());
    Transform().SetPosition(after);
    // Looks as far ahead as this step went, so the nose follows the circle and not just the goal.
    Transform().LookAt(after + (after - before));
}

void DrunkenFlyingProjectileComponent::FlyStraight(float speed)
{
    // Moves along the old heading first; the new one counts from the next frame.
    Transform().Translate(Vector3::Forward() * (speed * Time::Delta()));
    Transform().LookAt(Goal());
}

float DrunkenFlyingProjectileComponent::Accelerated(float speed) const
{
    // Added once a frame: from 10, the default 40 is reached after six.
    return std::min(m_travelVelocity, speed + m_acceleration);
}

Vector3 DrunkenFlyingProjectileComponent::Goal() const
{
    return m_target ? m_target->Transform().Position() : m_noTargetRndPos;
}
