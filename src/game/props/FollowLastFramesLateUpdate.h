#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/objects/Component.h"

/// Leaves its parent, and is from then on always where its target was a frame ago.
class FollowLastFramesLateUpdate : public engine::Component
{
    ENGINE_TYPE(FollowLastFramesLateUpdate, engine::Component)

public:
    engine::SceneObject* Target() const { return m_target.get(); }
    void SetTarget(engine::SceneObject* target) { m_target = target; }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override { RememberTarget(); }

private:
    void RememberTarget();

    engine::Ref<engine::SceneObject> m_target;
    engine::Vector3 m_lastFramePosition;
    engine::Quaternion m_lastFrameRotation;
};
