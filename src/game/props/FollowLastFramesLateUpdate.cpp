/*
 * Stores the target's pose in the late update and takes it on in the next update, which makes the
 * delay of one frame.
 */
#include "game/props/FollowLastFramesLateUpdate.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

void FollowLastFramesLateUpdate::Describe(engine::TypeBuilder<FollowLastFramesLateUpdate>& type)
{
    type.Field("m_target", &FollowLastFramesLateUpdate::m_target);
}

void FollowLastFramesLateUpdate::OnStart()
{
    if (m_target)
        GetObject()->SetParent(nullptr);
    else
        SetEnabled(false);
    // Gives the first OnUpdate a pose to apply, since no late update has stored one yet.
    RememberTarget();
}

void FollowLastFramesLateUpdate::OnUpdate()
{
    Transform().SetPositionAndRotation(m_lastFramePosition, m_lastFrameRotation);
}

void FollowLastFramesLateUpdate::RememberTarget()
{
    if (!m_target)
        return;
    m_lastFramePosition = m_target->Transform().Position();
    m_lastFrameRotation = m_target->Transform().Rotation();
}
