/*
 * Hands the camera's pictures and the calls to run or stop on to the scope's processor, and is
 * enabled or disabled by whether Init has given it one.
 */
#include "player/sight/ScopeRenderingMixer.h"

#include "engine/picture/Camera.h"

#include <utility>

void ScopeRenderingMixer::OnStart()
{
    m_camera = GetComponent<engine::Camera>();
    // Init may have come first, so this looks at the processor instead of simply switching off.
    SetEnabled(m_scopeVision != nullptr);
}

void ScopeRenderingMixer::Init(std::shared_ptr<IScopeVisionProcessor> processor)
{
    m_scopeVision = std::move(processor);
    SetEnabled(m_scopeVision != nullptr);
}

void ScopeRenderingMixer::Run()
{
    if (m_scopeVision)
        m_scopeVision->Run();
}

void ScopeRenderingMixer::Stop()
{
    if (m_scopeVision)
        m_scopeVision->Stop();
}

void ScopeRenderingMixer::OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination)
{
    if (m_scopeVision)
        m_scopeVision->OnRenderImage(source, destination);
}
