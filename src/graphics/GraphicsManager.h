#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Suits the picture to the device. It has nothing to set yet.
STAND_IN class GraphicsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GraphicsManager, engine::Component)

public:
    /// For shaders that came with a level, too.
    void SetShaderLod() {}
};
