/*
 * Runs a few warm-up frames on a camera. StartRendering resets the counters and makes a holder
 * object; each Update then drops the previous buffers, lets the listeners of OnSubmitMeshes fill
 * new ones and hands these to the camera, until the frames are used up and StopRendering tidies
 * up.
 */
#include "graphics/warmup/GraphicsPrewarmer.h"

#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"

#include <ranges>

using engine::CameraMoment;

void GraphicsPrewarmer::StartRendering(engine::Camera* camera, int numFrames, std::string_view)
{
    m_camera = camera;
    m_prewarmComplete = false;
    m_warmupFrame = 0;
    m_numWarmupFrames = numFrames;
    m_rootRenderNode = engine::SceneObject::Create("RenderRoot");
}

void GraphicsPrewarmer::Update()
{
    constexpr float Distance = 80.0f; // metres ahead
    // With 2 frames, the calls at 0 and 1 draw and the third one stops. Later calls end up here as
    // well and find nothing left to destroy.
    if (!m_camera || m_warmupFrame < 0 || m_warmupFrame >= m_numWarmupFrames)
        return StopRendering();
    const engine::Transform& eye = m_camera->Transform();
    Clear();
    OnSubmitMeshes.Raise(*m_camera, m_bufferList, eye.Position() + eye.Forward() * Distance, *m_rootRenderNode);
    // Recorded after the draws in the last buffer, so that the warm-up leaves no trace in the
    // picture.
    if (!m_bufferList.Buffers().empty())
        m_bufferList.Buffers().back()->ClearTarget(engine::CommandBuffer::Clear::Both, m_camera->BackgroundColour());
    for (const auto& buffer : m_bufferList.Buffers())
        m_camera->AddCommandBuffer(CameraMoment::BeforeDrawing, buffer);
    ++m_warmupFrame;
}

void GraphicsPrewarmer::StopRendering()
{
    m_warmupFrame = NotRunning;
    m_prewarmComplete = true;
    if (!m_rootRenderNode || !m_camera)
        return;
    Clear();
    engine::Destroy(m_rootRenderNode.get());
    m_rootRenderNode = nullptr;
}

void GraphicsPrewarmer::Clear()
{
    for (const auto& buffer : m_camera->CommandBuffers(CameraMoment::BeforeDrawing) | std::views::reverse)
        m_camera->RemoveCommandBuffer(CameraMoment::BeforeDrawing, buffer);
    m_bufferList.Clear();
}
