#include "engine/picture/drawing/PictureModule.h"

#include "base/Sort.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/device/Screen.h"
#include "engine/objects/ComponentCallbacks.h"
#include "engine/picture/Camera.h"
#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Light.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/drawing/CommandContext.h"
#include "engine/picture/effects/ScreenEffect.h"
#include "engine/time/Time.h"

#include <SDL.h>

#include <algorithm>

namespace engine
{

namespace
{

PictureModule* g_module = nullptr;

/// Players may save themselves the moving of what nobody sees.
void TellPlayers()
{
    for (Renderer* renderer : Renderer::All())
        if (renderer->ChangesShape() && renderer->IsVisible())
            if (auto* player = renderer->GetComponentInParents<AnimationPlayer>())
                player->ReportSeen();
}

std::unique_ptr<GraphicsContext> MakeContext(const EngineSettings& settings)
{
    if (settings.display == EngineSettings::Display::Window)
        return GraphicsContext::InWindow({settings.title, settings.width, settings.height});
    return GraphicsContext::OffScreen();
}

} // namespace

PictureSettings& PictureSettings::Current()
{
    static PictureSettings settings;
    return settings;
}

PictureModule::PictureModule(const EngineSettings& settings) : m_context(MakeContext(settings))
{
    g_module = this;
    m_painter = std::make_unique<FramePainter>();
    int width = settings.width;
    int height = settings.height;
    if (SDL_Window* window = m_context->Window())
        SDL_GL_GetDrawableSize(window, &width, &height);
    Screen::Facts facts{width, height, {0, 0, static_cast<float>(width), static_cast<float>(height)}};
    Screen::SetDevice(facts);
}

PictureModule::~PictureModule()
{
    g_module = nullptr;
}

PictureModule* PictureModule::Current()
{
    return g_module;
}

void PictureModule::MakeTargets()
{
    const PictureQuality& quality = m_painter->quality;
    const int width = Screen::Width();
    const int height = Screen::Height();
    const RenderTexture::Settings screen{width, height, RenderTexture::Format::Colour, true,
                                         quality.finishing ? 1 : quality.samples};
    const RenderTexture::Settings light{width, height, RenderTexture::Format::Light, true, quality.samples};
    if (!m_screen || m_screen->GetSettings() != screen)
        m_screen = std::make_unique<RenderTexture>(screen);
    if (!quality.finishing)
        m_light = nullptr;
    else if (!m_light || m_light->GetSettings() != light)
        m_light = std::make_unique<RenderTexture>(light);
}

void PictureModule::CollectWorld()
{
    PictureSettings& settings = PictureSettings::Current();
    m_world.look = settings.look;
    m_world.time = Time::Level();
    m_world.frame = ++settings.frame;
    LodGroup::ChooseAll(Camera::Main());

    m_world.items.clear();
    m_world.sprites.clear();
    for (Renderer* renderer : Renderer::All())
    {
        if (const RenderItem* item = renderer->CurrentItem())
            m_world.items.push_back(item);
        if (const RenderSprites* sprites = renderer->CurrentSprites())
            m_world.sprites.push_back(sprites);
    }
    m_world.lights.clear();
    for (Light* light : Light::All())
    {
        m_world.lights.push_back(light->UpdateLight());
        if (const RenderSprites* halo = light->UpdateHalo())
            m_world.sprites.push_back(halo);
    }
    m_world.canvases = settings.canvases;
    base::StableSort(m_world.canvases,
                     [](const RenderCanvas* a, const RenderCanvas* b) { return a->order < b->order; });
}

ScreenEffects PictureModule::CollectEffects()
{
    ScreenEffects effects;
    effects.glare = PictureSettings::Current().glare;
    for (const Camera* camera : Camera::All())
    {
        if (camera->TargetTexture() || camera->DrawsOverPicture())
            continue;
        for (const ScreenEffect* effect : camera->GetObject()->GetComponents<ScreenEffect>())
            if (effect->Enabled())
                effect->AddTo(effects);
    }
    return effects;
}

void PictureModule::Render()
{
    PictureSettings& settings = PictureSettings::Current();
    if (!settings.drawing)
        return;
    m_painter->quality = settings.quality;
    m_painter->grade = settings.grade;
    m_painter->effects = CollectEffects();
    m_painter->Globals() = settings.globals;
    m_painter->Keywords() = settings.keywords;
    MakeTargets();
    CollectWorld();
    m_painter->BeginFrame(m_world);

    const std::vector<Camera*> cameras = Camera::All();
    const RenderTexture& sceneTarget = m_light ? *m_light : *m_screen;
    bool anyScene = false;
    for (Camera* camera : cameras)
    {
        if (const RenderTexture* texture = camera->TargetTexture())
            DrawCamera(*camera, *texture);
        else if (!camera->DrawsOverPicture())
        {
            DrawCamera(*camera, sceneTarget);
            anyScene = true;
        }
    }
    if (!anyScene)
        m_painter->Clear(*m_screen, Colour::Black());
    else if (m_light)
        m_painter->Finish(*m_light, *m_screen);

    for (Camera* camera : cameras)
    {
        if (camera->TargetTexture())
            continue;
        if (camera->DrawsOverPicture())
            DrawCamera(*camera, *m_screen);
        DrawCanvases(camera);
    }
    DrawCanvases(nullptr);
    m_painter->EndFrame();
    TellPlayers();
    settings.counters = m_painter->Counters();
    Show();
}

void PictureModule::Draw(Camera& camera)
{
    const RenderTexture* target = camera.TargetTexture();
    if (!target)
        return;
    CollectWorld();
    m_painter->BeginFrame(m_world);
    DrawCamera(camera, *target);
}

void PictureModule::DrawCamera(Camera& camera, const RenderTexture& target)
{
    m_cameraTarget = &target;
    const std::vector<Component*> components(camera.GetObject()->Components().begin(),
                                             camera.GetObject()->Components().end());
    const auto tell = [&](auto&& callback) {
        for (Component* component : components)
            if (component->Enabled())
                callback(*component, camera);
    };
    tell(ComponentCallbacks::BeforeCull);
    for (const auto& buffer : camera.CommandBuffers(CameraMoment::BeforeDrawing))
        Picture::Execute(*buffer);
    m_painter->Draw(m_world, camera.View(), target);
    for (const auto& buffer : camera.CommandBuffers(CameraMoment::AfterDrawing))
        Picture::Execute(*buffer);
    tell(ComponentCallbacks::AfterRender);
    PassImage(camera, target);
}

void PictureModule::PassImage(Camera& camera, const RenderTexture& target)
{
    std::vector<Component*> passes;
    for (Component* component : camera.GetObject()->Components())
        if (component->Enabled() && component->GetType().Has(Callback::RenderImage))
            passes.push_back(component);
    if (passes.empty())
        return;

    target.Resolve();
    const RenderTexture::Settings settings{target.Width(), target.Height(), target.GetSettings().format};
    RenderTexture* source = &m_painter->Targets().Take(settings);
    RenderTexture* destination = &m_painter->Targets().Take(settings);
    Picture::Blit(target, *source);
    for (Component* pass : passes)
    {
        ComponentCallbacks::RenderImage(*pass, *source, *destination);
        std::swap(source, destination);
    }
    m_painter->ForgetState();
    target.BindForDrawing();
    m_painter->DrawPicture(*source, nullptr, 0);
    m_painter->Targets().Return(*source);
    m_painter->Targets().Return(*destination);
}

void PictureModule::DrawCanvases(const Camera* camera)
{
    Matrix4 toClip = Matrix4::Orthographic(0, static_cast<float>(Screen::Width()), 0,
                                           static_cast<float>(Screen::Height()), -1000, 1000);
    if (camera)
        toClip = camera->View().WorldToClip();
    for (const RenderCanvas* canvas : m_world.canvases)
    {
        const bool shows =
            camera ? !canvas->onScreen && canvas->inFront &&
                         (canvas->camera == camera || (!canvas->camera && camera->CullingMask() >> canvas->layer & 1))
                   : canvas->onScreen;
        if (shows)
            m_painter->Draw(*canvas, toClip, *m_screen);
    }
}

void PictureModule::Show()
{
    m_screen->Resolve();
    if (SDL_Window* window = m_context->Window())
    {
        int width = 0;
        int height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        m_screen->ShowInWindow(width, height);
    }
    m_context->Present();
}

} // namespace engine
