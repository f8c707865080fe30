#pragma once

#include "engine/objects/Component.h"

#include <memory>

/// What a scope makes of the picture.
class IScopeVisionProcessor
{
public:
    virtual ~IScopeVisionProcessor() = default;

    virtual void Run() = 0;
    virtual void Stop() = 0;
    /// Has to fill the destination, also while it is stopped.
    virtual void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) = 0;
};

/// On a camera: lets a scope work on each of its pictures. Costs nothing until there is one.
class ScopeRenderingMixer : public engine::Component
{
    ENGINE_TYPE_PLAIN(ScopeRenderingMixer, engine::Component)

public:
    void Init(std::shared_ptr<IScopeVisionProcessor> processor);
    void Run();
    void Stop();
    engine::Camera* Camera() const { return m_camera.get(); }

protected:
    void OnStart() override;
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    engine::Ref<engine::Camera> m_camera;
    std::shared_ptr<IScopeVisionProcessor> m_scopeVision;
};
