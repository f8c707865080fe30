/*
 * Turns objects towards a point in space, with the point worked out in a component's own OnUpdate
 * and handed to Transform().LookAt. The components share no state. Two keep something between
 * frames: LookAlongLine the handle of its sweep, to which OnUpdate leaves the turning while it
 * runs, and LookFromPositionTowardsPlayer the point its gaze has reached so far.
 * PlayerLastChanceCameraCorrect looks at nothing, but copies the place and tilt of a reference.
 */
#include "game/behaviours/LookBehaviours.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Camera.h"
#include "engine/routines/Routine.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

using engine::Time;
using engine::Vector3;

void LookAtPlayer::Describe(engine::TypeBuilder<LookAtPlayer>& type)
{
    type.Field("m_playerSpaceOffset", &LookAtPlayer::m_playerSpaceOffset);
}

void LookAtPlayer::OnUpdate()
{
    const auto game = GameContext::Instance();
    if (game && game->PlayerMovement)
        Transform().LookAt(game->PlayerMovement->Transform().TransformPoint(m_playerSpaceOffset));
}

void TreeLookAt::OnUpdate()
{
    if (const engine::Camera* camera = engine::Camera::Main())
        Transform().LookAt(camera->Transform().Position());
}

void LookAlongLine::Describe(engine::TypeBuilder<LookAlongLine>& type)
{
    type.Field("m_startTransform", &LookAlongLine::m_startTransform)
        .Field("m_endTransform", &LookAlongLine::m_endTransform)
        .Field("m_lerpCurve", &LookAlongLine::m_lerpCurve)
        .Field("m_secondsOverride", &LookAlongLine::m_secondsOverride)
        .Method("Trigger", &LookAlongLine::Trigger);
}

void LookAlongLine::Trigger()
{
    m_lookAlongCoroutine = StartRoutine(LookAlong());
}

void LookAlongLine::OnUpdate()
{
    if (!m_lookAlongCoroutine.Running())
        Transform().LookAt(m_endTransform->Transform().Position());
}

engine::Routine LookAlongLine::LookAlong()
{
    const float length = m_lerpCurve.Duration();
    // The override stretches or squeezes the curve instead of cutting it: with a curve of 2 s and
    // an override of 4 s, time 1 reads the curve at 0.5 s. A duration of zero skips the loop, and
    // the division with it.
    const float duration = m_secondsOverride > 0.0f ? m_secondsOverride : length;
    Transform().LookAt(m_startTransform->Transform().Position());
    for (float time = 0.0f; time < duration; time += Time::Delta())
    {
        const float share = engine::Clamp01(m_lerpCurve.Evaluate(time * length / duration));
        // Both ends are read anew in each frame, so the sweep stays right when they move.
        const Vector3 start = m_startTransform->Transform().Position();
        Transform().LookAt(start + (m_endTransform->Transform().Position() - start) * share);
        co_await engine::NextFrame();
    }
    // The loop stops before it reads the curve at its last moment, so the exact end is set here.
    Transform().LookAt(m_endTransform->Transform().Position());
}

void LookFromPositionTowardsPlayer::Describe(engine::TypeBuilder<LookFromPositionTowardsPlayer>& type)
{
    type.Field("m_initialTarget", &LookFromPositionTowardsPlayer::m_initialTarget)
        .Field("m_aimArea", &LookFromPositionTowardsPlayer::m_aimArea)
        .Field("m_playerSpaceOffset", &LookFromPositionTowardsPlayer::m_playerSpaceOffset)
        .Field("m_speed", &LookFromPositionTowardsPlayer::m_speed);
}

const engine::Transform& LookFromPositionTowardsPlayer::Player()
{
    return GameContext::Instance()->PlayerMovement->Transform();
}

void LookFromPositionTowardsPlayer::OnEnable()
{
    // Each switching on starts the gaze at the initial target again, wherever it had got to
    // before.
    m_currentTargetPosition = m_initialTarget->Transform().Position();
    Transform().LookAt(m_currentTargetPosition);
}

void LookFromPositionTowardsPlayer::OnUpdate()
{
    constexpr float FurthestArea = 100.0f;
    const Vector3 target = Player().TransformPoint(m_playerSpaceOffset);
    m_currentTargetPosition = MoveTowards(m_currentTargetPosition, target, m_speed * Time::Delta());
    if (!m_aimArea || m_aimArea->Bounds().Contains(m_currentTargetPosition))
        return Transform().LookAt(m_currentTargetPosition);

    // The trailing point itself may leave the area; only the gaze is held back. The ray runs from
    // that point back towards this object and is tested against the area alone, to find the edge
    // on the point's side.
    const auto edge = engine::Physics::CastRay(
        m_currentTargetPosition, Transform().Position() - m_currentTargetPosition, FurthestArea, *m_aimArea);
    const Vector3 nearest = edge ? edge->point : Vector3::Zero();
    Transform().LookAt({nearest.x, target.y, nearest.z});
}

void PlayerLastChanceCameraCorrect::Describe(engine::TypeBuilder<PlayerLastChanceCameraCorrect>& type)
{
    type.Field("referenceCameraPoint", &PlayerLastChanceCameraCorrect::referenceCameraPoint);
}

void PlayerLastChanceCameraCorrect::Correct()
{
    const engine::Transform& reference = referenceCameraPoint->Transform();
    const Vector3 degrees = reference.EulerAngles();
    Transform().SetPosition(reference.Position());
    // Only the turn about the upright axis is fixed; the other two angles follow the reference.
    Transform().SetEulerAngles({degrees.x, -180.0f, degrees.z});
}
