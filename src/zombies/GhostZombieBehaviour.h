#pragma once

#include "base/StandIn.h"
#include "zombies/ZombieBehaviour.h"

/// One that floats, and fades when it dies. It walks like the others yet.
STAND_IN class GhostZombieBehaviour : public ZombieBehaviour
{
    ENGINE_TYPE_PLAIN(GhostZombieBehaviour, ZombieBehaviour)
};
