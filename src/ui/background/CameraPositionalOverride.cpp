/*
 * Lays another pose over the camera's own late in each frame and takes it off at the next
 * OnUpdate, so that animation in between works on the camera's own place. The override pose lives
 * in m_cameraPositionOveride and m_cameraRotationOveride and carries on from frame to frame. A
 * flight to a target turns into an attachment on arrival, and a flight back ends the override.
 */
#include "ui/background/CameraPositionalOverride.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void CameraPositionalOverride::Describe(engine::TypeBuilder<CameraPositionalOverride>& type)
{
    type.Field("m_movementSpeed", &CameraPositionalOverride::m_movementSpeed);
}

void CameraPositionalOverride::MoveCameraToTarget(const engine::SceneObject& target, float speedOverride)
{
    // Must come before the state changes: StartFromCamera reads the camera's pose only while the
    // state is still NoOveride.
    StartFromCamera();
    m_attachment = &target;
    m_currentState = State::MovingToTarget;
    m_speedOveride = speedOverride;
}

void CameraPositionalOverride::AttachCameraToTarget(const engine::SceneObject& target)
{
    StartFromCamera();
    m_attachment = &target;
    m_currentState = State::AttachedToTarget;
}

void CameraPositionalOverride::RemoveOverrides(float speedOverride)
{
    StartFromCamera();
    m_attachment = nullptr;
    m_currentState = State::ReturningToDefault;
    m_speedOveride = speedOverride;
}

void CameraPositionalOverride::RemoveOverridesInstantly()
{
    m_attachment = nullptr;
    m_currentState = State::NoOveride;
    PutBack();
}

void CameraPositionalOverride::StartFromCamera()
{
    if (m_currentState != State::NoOveride) // the player sees it at the override already
        return;
    m_cameraPositionOveride = Transform().Position();
    m_cameraRotationOveride = Transform().Rotation();
}

void CameraPositionalOverride::PutBack()
{
    // The exchange empties m_ownPose, so a second call before the next OnLateUpdate changes
    // nothing.
    if (const auto pose = std::exchange(m_ownPose, std::nullopt))
        Transform().SetLocal(pose->position, pose->rotation, Transform().LocalScale());
}

void CameraPositionalOverride::OnLateUpdate()
{
    // The camera stands at its own pose here, since OnUpdate has put it back, so the flight home
    // follows that pose even while a clip moves it.
    if (m_currentState == State::ReturningToDefault && StepTowards(Transform()))
        m_currentState = State::NoOveride;
    else if (m_currentState == State::AttachedToTarget && m_attachment)
    {
        // Copied each frame to follow a target that moves. With m_attachment empty no branch runs,
        // and the camera is held at the last override pose.
        m_cameraPositionOveride = m_attachment->Transform().Position();
        m_cameraRotationOveride = m_attachment->Transform().Rotation();
    }
    else if (m_currentState == State::MovingToTarget && m_attachment && StepTowards(m_attachment->Transform()))
        m_currentState = State::AttachedToTarget;

    if (m_currentState == State::NoOveride)
        return;
    // Has to be saved before the next line overwrites it. It is kept relative to the parent, so a
    // parent that moves meanwhile still carries it along.
    m_ownPose = {Transform().LocalPosition(), Transform().LocalRotation()};
    Transform().SetPositionAndRotation(m_cameraPositionOveride, m_cameraRotationOveride);
}

bool CameraPositionalOverride::StepTowards(const engine::Transform& target)
{
    const float step = engine::Time::Delta() * (m_speedOveride == OwnSpeed ? m_movementSpeed : m_speedOveride);
    const float distance = Distance(m_cameraPositionOveride, target.Position());
    const bool arrives = distance <= step;
    // Turns by the same share of the way as it moves. With 10 units and 90 degrees left, a step of
    // 2 turns 18 degrees; then 8 units and 72 degrees are left, and it is 18 again. Arrival is
    // handled apart, which also avoids dividing by a distance of zero.
    const float degrees = arrives ? 0.0f : Angle(m_cameraRotationOveride, target.Rotation()) * step / distance;
    m_cameraPositionOveride = MoveTowards(m_cameraPositionOveride, target.Position(), step);
    m_cameraRotationOveride =
        arrives ? target.Rotation() : RotateTowards(m_cameraRotationOveride, target.Rotation(), degrees);
    return arrives;
}
