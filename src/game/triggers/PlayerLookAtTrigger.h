#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

class PlayerAttack;

/// Draws the eyes of a player who aims freely: their cone is moved to a width, bit by bit, from where they look.
class PlayerLookAtTrigger : public engine::Component
{
    ENGINE_TYPE(PlayerLookAtTrigger, engine::Component)

public:
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void OnStart() override;

private:
    engine::Routine MoveCone();

    std::vector<std::string> m_tags; // of those who set it off
    engine::Curve m_angleChange;     // content may give one; the cone moves evenly
    float m_targetValue = 0.0f;      // degrees to either side
    float m_duration = 1.0f;         // seconds
    engine::Ref<PlayerAttack> m_playerAttack;
};
