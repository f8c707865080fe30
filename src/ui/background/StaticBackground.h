#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Component.h"
#include "engine/picture/RenderTexture.h"

#include <memory>

// What the StaticBackgroundRenderManager works with in the scenes.

/// On a camera of the world behind the menus: takes the still, and shows it in place of the live picture. It is
/// switched on only for that, as it passes on every picture of its camera.
class StaticBackgroundRenderer : public engine::Component
{
    ENGINE_TYPE(StaticBackgroundRenderer, engine::Component)

public:
    void SetStaticBackground(bool setActive);
    /// Takes the still now, as large as the screen.
    void FetchCameraRenderTexture();

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override { m_renderTexture = nullptr; }
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    void MakeTexture(float shareOfScreen, bool withDepth);

    int BitDepthBuffer = 0; // of the still
    int m_softness = 0;     // how often the picture is halved on the way into it
    engine::Ref<engine::Camera> m_camera;
    std::unique_ptr<engine::RenderTexture> m_renderTexture;
    bool m_active = false;
    bool m_pendingCapture = false;
};

/// Its object is switched off while the still shows.
class StaticBackgroundGODisabler : public engine::Component
{
    ENGINE_TYPE_PLAIN(StaticBackgroundGODisabler, engine::Component)

protected:
    void OnStart() override;
};

/// The still shows during this state, and afterwards if what the player comes to asks for it too.
class StaticBackgroundBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(StaticBackgroundBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;
};
