#pragma once

#include "engine/objects/Component.h"

/// A streak that is gone again after a moment.
class TracerSpawn : public engine::Component
{
    ENGINE_TYPE(TracerSpawn, engine::Component)

public:
    void Initiate() { m_set = true; }

protected:
    void OnPhysicsStep() override;

private:
    bool m_set = false;
    int m_framesVisible = 1; // steps of the physics
    int m_currentFrames = 0;
};
