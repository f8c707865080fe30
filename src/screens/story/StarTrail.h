#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

#include <vector>

/// Draws what flies across a screen. Its object is moved in coarse steps; its children glide after it, each behind the
/// one before, and vanish when it has come to rest.
class StarTrail : public engine::Component
{
    ENGINE_TYPE(StarTrail, engine::Component)

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    float m_lag = 0.04f;      // seconds that each child is behind
    float m_lingering = 0.2f; // seconds at rest until it has vanished

    engine::Vector3 m_position;            // in its parent
    float m_restTime = 0.0f;               // seconds
    std::vector<engine::Vector3> m_places; // of the children, in the world
};
