#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// A crate of prizes in the world behind the menus. There is none to open yet.
STAND_IN class LockBox3D : public engine::Component
{
    ENGINE_TYPE_PLAIN(LockBox3D, engine::Component)

public:
    void DestroyScene() {}
};
