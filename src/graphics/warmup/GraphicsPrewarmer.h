#pragma once

#include "engine/events/Event.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "graphics/warmup/CappedCommandBufferList.h"

#include <string_view>

namespace engine
{
class Camera;
class SceneObject;
} // namespace engine

/// Draws what a level may show once, far ahead and under what is drawn then, so that its first real draw does not stall
/// the game.
class GraphicsPrewarmer
{
public:
    /// In each warm-up frame. Camera, buffers to draw into, where to draw, and a holder for objects that are needed
    /// only for this.
    engine::Event<engine::Camera&, CappedCommandBufferList&, const engine::Vector3&, engine::SceneObject&>
        OnSubmitMeshes;

    void StartRendering(engine::Camera* camera, int numFrames, std::string_view debugName);
    void StopRendering();
    /// Once a frame. It stops by itself after the last.
    void Update();
    bool PrewarmComplete() const { return m_prewarmComplete; }

private:
    static constexpr int NotRunning = -1;

    void Clear();

    engine::Ref<engine::SceneObject> m_rootRenderNode;
    engine::Ref<engine::Camera> m_camera;
    int m_warmupFrame = NotRunning;
    int m_numWarmupFrames = 2;
    CappedCommandBufferList m_bufferList;
    bool m_prewarmComplete = false;
};
