#pragma once

#include "engine/objects/Component.h"

/// On a long wall or fence that players jump over: they come down on its other side, and never run along inside it.
class JumpAcross : public engine::Component
{
    ENGINE_TYPE_PLAIN(JumpAcross, engine::Component)

public:
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    void OnUpdate() override;
    void OnDisable() override { m_side = 0.0f; }

private:
    float m_side = 0.0f; // where they are going, −1 or 1; 0: nobody is on it
};
