/*
 * Turns a node towards a target each frame, within limits of angle and speed. The node itself
 * serves as scratch space: it is first set to the wished direction and clamped, then overwritten
 * with the direction reached so far. That direction is kept in m_currentRotation between frames.
 */
#include "companions/ClampedRotatorNode.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/maths/Angles.h"

#include <utility>

using engine::Quaternion;
using engine::Vector3;

void ClampedRotatorNode::Describe(engine::TypeBuilder<ClampedRotatorNode>& type)
{
    type.Field("m_restriction", &ClampedRotatorNode::m_restriction)
        .Field("m_rotationNode", &ClampedRotatorNode::m_rotationNode)
        .Field("m_reverse", &ClampedRotatorNode::m_reverse)
        .Field("m_rotationSpeed", &ClampedRotatorNode::m_rotationSpeed);
}

void ClampedRotatorNode::SetRotationNode(engine::SceneObject* node)
{
    m_rotationNode = node;
    RememberRest();
}

/// Of the first node that it gets, from its template or later.
void ClampedRotatorNode::RememberRest()
{
    // The node is tested first, so a call without one does not use up the flag.
    if (m_rotationNode && !std::exchange(m_knowsRest, true))
        m_defaultRotation = m_currentRotation = m_rotationNode->Transform().Forward();
}

Vector3 ClampedRotatorNode::GetTargetDirection() const
{
    // The rest direction is returned as it was recorded; m_reverse does not apply to it.
    if (!m_target)
        return m_defaultRotation;
    const Vector3 direction = (m_target->Transform().Position() - m_rotationNode->Transform().Position()).Normalised();
    return m_reverse ? -direction : direction;
}

void ClampedRotatorNode::OnLateUpdate()
{
    if (!m_rotationNode)
        return;
    engine::Transform& node = m_rotationNode->Transform();
    const engine::SceneObject* parent = m_rotationNode->Parent();
    const Vector3 up = parent ? parent->Transform().Up() : Vector3::Up();
    node.SetRotation(Quaternion::LookRotation(GetTargetDirection(), up));
    node.SetLocalEulerAngles(
        Utils::ClampEularAngle(node.LocalEulerAngles(), m_restriction.x, m_restriction.y, m_restriction.z));
    // The clamped forward is only the goal. At 1 radian per second and a frame of 0.02 seconds,
    // the step is at most 0.02 radians.
    m_currentRotation = RotateTowards(m_currentRotation, node.Forward(), m_rotationSpeed * engine::Time::Delta(), 0.0f);
    node.SetRotation(Quaternion::LookRotation(m_currentRotation, up));
}
