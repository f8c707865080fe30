#pragma once

#include "game/triggers/PlayerCollisionTrigger.h"

/// Says for how long the player aims freely at the gun that they run into here.
class FreeAimTrigger : public PlayerCollisionTrigger
{
    ENGINE_TYPE(FreeAimTrigger, PlayerCollisionTrigger)

public:
    void Trigger() override;

private:
    float m_freeAimTime = 0.0f; // seconds
};
