#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Keeps a still picture of what lies behind a menu. It takes none yet.
STAND_IN class StaticBackgroundRenderManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(StaticBackgroundRenderManager, engine::Component)
};
