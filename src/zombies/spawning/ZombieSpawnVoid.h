#pragma once

#include "engine/objects/Component.h"

/// No zombie comes within this object, a box as large as it is scaled.
class ZombieSpawnVoid : public engine::Component
{
    ENGINE_TYPE_PLAIN(ZombieSpawnVoid, engine::Component)
};
