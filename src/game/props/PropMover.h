#pragma once

#include "engine/objects/Component.h"

/// Marks props that leave the tile they appear on.
class MovingProp final : public engine::Component
{
    ENGINE_TYPE_PLAIN(MovingProp, engine::Component)
};

/// Moves its object steadily through the world.
class PropMover final : public engine::Component
{
    ENGINE_TYPE(PropMover, engine::Component)

protected:
    void OnStart() override { m_startDelayTimer = m_startDelay; }
    void OnUpdate() override;

private:
    float m_startDelay = -1.0f; // seconds; −1: none
    engine::Vector3 m_velocity = engine::Vector3::Zero();
    float m_startDelayTimer = -1.0f;
};
