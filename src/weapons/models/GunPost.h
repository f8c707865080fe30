#pragma once

#include "engine/objects/Component.h"

/// What the player sees of a mounted gun: it turns on its post to where the weapon points, but never out of the
/// picture.
class GunPost : public engine::Component
{
    ENGINE_TYPE(GunPost, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_aim; // points at the target
    engine::Vector3 m_pivot;                // from the eyes, while it looks ahead
    // Degrees that it comes near to, however steep the aim
    float m_mostRise = 8.0f;
    float m_mostDip = 4.0f; // a barrel that sinks further hides behind the gun
    float m_mostTurn = 12.0f;
};
