#pragma once

#include "game/triggers/EventTrigger.h"

/// Makes something happen when the player runs through it, whatever its chance.
class PlayerCollisionTrigger : public EventTrigger
{
    ENGINE_TYPE_PLAIN(PlayerCollisionTrigger, EventTrigger)

public:
    void OnPlayerCollision() { Trigger(); }
};
