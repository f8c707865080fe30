#pragma once

#include "engine/objects/Component.h"
#include "graphics/warmup/GraphicsPrewarmer.h"

/// Warms up what a level's pools hold, in its first frames. It sleeps until the pools are full, but has to come with
/// the scene: whatever an earlier level wanted shown is forgotten then.
class InGameGraphicsPrewarmer : public engine::Component
{
    ENGINE_TYPE_PLAIN(InGameGraphicsPrewarmer, engine::Component)

public:
    /// The one of the whole game.
    static ::GraphicsPrewarmer& GraphicsPrewarmer();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override { GraphicsPrewarmer().Update(); }
};
