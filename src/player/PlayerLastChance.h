#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

class PlayerDeath;
class ZombieBehaviour;

/// The struggle with a zombie that got hold of the player. They lose it at once.
STAND_IN class PlayerLastChance : public engine::Component
{
    ENGINE_TYPE_PLAIN(PlayerLastChance, engine::Component)

public:
    void StartLastChance(ZombieBehaviour& zombie);

    bool m_shankInProgress = false;

protected:
    void OnCreate() override;
};
