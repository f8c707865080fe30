/*
 * The scene's side of the still behind the menus. An animator state asks the manager for the
 * still, and the manager tells each registered renderer, which switches itself on, makes a texture
 * and fills it from the next picture of its camera. From then on it puts out that texture in place
 * of the live picture. Objects with a StaticBackgroundGODisabler only register here; the manager
 * switches them off and on.
 */
#include "ui/background/StaticBackground.h"

#include "engine/device/Screen.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/background/SoftFocus.h"
#include "ui/background/StaticBackgroundRenderManager.h"

#include <algorithm>
#include <utility>

namespace
{

StaticBackgroundRenderManager& StillManager()
{
    return *GameContext::Instance()->StaticBackgroundRenderManager;
}

} // namespace

void StaticBackgroundRenderer::Describe(engine::TypeBuilder<StaticBackgroundRenderer>& type)
{
    type.Field("BitDepthBuffer", &StaticBackgroundRenderer::BitDepthBuffer)
        .Field("m_softness", &StaticBackgroundRenderer::m_softness)
        .Field("m_camera", &StaticBackgroundRenderer::m_camera)
        .Method("FetchCameraRenderTexture", &StaticBackgroundRenderer::FetchCameraRenderTexture);
}

void StaticBackgroundRenderer::OnEnable()
{
    // The texture lives only while the component is on, as OnDisable drops it. A quarter of each
    // side is enough for a soft still: a screen of 1920 by 1080 gives 480 by 270.
    MakeTexture(0.25f, BitDepthBuffer > 0);
    m_pendingCapture = m_active; // the new texture is empty
}

void StaticBackgroundRenderer::OnStart()
{
    // Registers before it may switch itself off; the manager keeps the reference and switches it
    // on later.
    StillManager().RegisterRenderer(*this);
    SetEnabled(m_active);
}

void StaticBackgroundRenderer::MakeTexture(float shareOfScreen, bool withDepth)
{
    const auto share = [=](int pixels) {
        return std::max(static_cast<int>(static_cast<float>(pixels) * shareOfScreen), 1);
    };
    m_renderTexture = std::make_unique<engine::RenderTexture>(engine::RenderTexture::Settings{
        .width = share(engine::Screen::Width()), .height = share(engine::Screen::Height()), .depth = withDepth});
    m_renderTexture->SetName("static background texture");
}

void StaticBackgroundRenderer::SetStaticBackground(bool setActive)
{
    // m_active must be set before SetEnabled, because OnEnable reads it to decide whether a
    // capture is due. Asking for the present state again returns here and keeps the still already
    // taken.
    if (std::exchange(m_active, setActive) == setActive)
        return;
    m_pendingCapture = setActive;
    SetEnabled(setActive);
}

void StaticBackgroundRenderer::FetchCameraRenderTexture()
{
    MakeTexture(1.0f, true);
    const bool wasActive = std::exchange(m_active, false); // or the still would be drawn over itself
    engine::RenderTexture* ownTarget = m_camera->TargetTexture();
    // The camera draws into the still just for this one call. Its own target is put back right
    // after, or its later pictures would go into the still too.
    m_camera->SetTargetTexture(m_renderTexture.get());
    m_camera->Render();
    m_camera->SetTargetTexture(ownTarget);
    m_active = wasActive;
}

void StaticBackgroundRenderer::OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination)
{
    // Captures once for each request. The blit below then already shows the still in this same
    // picture, and it also passes the live picture on when no still is active, as the destination
    // has to be filled either way.
    if (std::exchange(m_pendingCapture, false))
        CopySoftly(source, static_cast<float>(m_softness), *m_renderTexture);
    engine::Picture::Blit(m_active ? *m_renderTexture : source, destination);
}

void StaticBackgroundGODisabler::OnStart()
{
    StillManager().RegisterGameObject(*GetObject());
}

void StaticBackgroundBehaviour::OnStateEnter(engine::Animator&, const engine::AnimatorState&)
{
    StillManager().SetStaticBackground(true, true);
}

void StaticBackgroundBehaviour::OnStateExit(engine::Animator&, const engine::AnimatorState&)
{
    const UIManager& ui = *GameContext::Instance()->UIManager;
    const UIPopupDefinition* popup = ui.CurrentUIPopupDefinition();
    const UIFlowNode* node = ui.CurrentScreenFlowNode();
    // An open popup decides alone, even if the screen beneath it wants the still. Without a popup
    // the screen's node decides, and with neither the still goes.
    if (!(popup ? popup->m_staticBackgroundOn : node && node->m_staticBackgroundOn))
        StillManager().SetStaticBackground(false, true);
}
