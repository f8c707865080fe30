#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/maths/Vector.h"

class CappedCommandBufferList;
namespace engine
{
class Camera;
class SceneObject;
} // namespace engine

/// Draws what a level may show once, beside the picture, so that its first real draw does not stall the game. Nothing
/// raises the event yet.
STAND_IN class GraphicsPrewarmer
{
public:
    /// Camera, buffers to draw into, where to draw, and a holder for objects that are needed only for this.
    engine::Event<engine::Camera&, CappedCommandBufferList&, const engine::Vector3&, engine::SceneObject&>
        OnSubmitMeshes;
};

STAND_IN class InGameGraphicsPrewarmer
{
public:
    /// The one of the whole game.
    static ::GraphicsPrewarmer& GraphicsPrewarmer()
    {
        static ::GraphicsPrewarmer prewarmer;
        return prewarmer;
    }
};
