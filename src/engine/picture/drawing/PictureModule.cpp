/*
 * Runs the drawing of a frame, from the settings and scene objects to the window. Render copies
 * the settings into the painter, fits the targets to the resolution, collects the world, draws the
 * cameras, finishes the light into the screen target and lays canvases over it. While time stands
 * still under a blur, a stored picture replaces the scene. Draw does a smaller round for one
 * camera with its own texture. Both share m_world, the painter and m_cameraTarget, and both need
 * settings and world collected before a camera is drawn.
 */
#include "engine/picture/drawing/PictureModule.h"

#include "base/Sort.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/log/Log.h"
#include "engine/objects/ComponentCallbacks.h"
#include "engine/picture/Camera.h"
#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Light.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/drawing/CommandContext.h"
#include "engine/picture/effects/ScreenEffect.h"
#include "engine/time/FramePart.h"
#include "engine/time/Time.h"

#include <SDL.h>

#include <algorithm>
#include <ranges>

namespace engine
{

namespace
{

// Set for as long as a module exists; Current gives null outside that time.
PictureModule* g_module = nullptr;
FramePart g_cameras("Camera.Render");
FramePart g_imageEffects("Camera.ImageEffects");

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
        return GraphicsContext::InWindow({settings.title, settings.width, settings.height, Window::ChosenFullScreen()});
    return GraphicsContext::OffScreen();
}

bool IsSoftware(const std::string& renderer)
{
    constexpr std::string_view Names[] = {"llvmpipe", "softpipe", "SwiftShader", "Software"};
    // Looks for the name anywhere in the string, because drivers add details around it. Upper and
    // lower case count.
    return std::ranges::any_of(Names, [&](std::string_view name) { return renderer.find(name) != renderer.npos; });
}

/// Without a camera: on the screen itself.
bool Shows(const RenderCanvas& canvas, const Camera* camera)
{
    if (!camera)
        return canvas.onScreen;
    // A canvas that names no camera shows in each camera whose mask has its layer. The shift binds
    // before the &, so a mask of binary 100 and layer 2 give 1.
    return !canvas.onScreen && canvas.inFront && (!canvas.camera || canvas.camera == camera) &&
           camera->CullingMask() >> canvas.layer & 1;
}

Screen::Facts FactsOf(SDL_Window* window, int width, int height)
{
    Screen::Facts facts;
    float dotsPerInch = 0.0f;
    // Without a window, or if SDL cannot tell, the density keeps its default.
    if (window && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dotsPerInch, nullptr, nullptr) == 0)
        facts.dotsPerInch = dotsPerInch;
    facts.width = width;
    facts.height = height;
    facts.safeArea = {0, 0, static_cast<float>(width), static_cast<float>(height)};
    return facts;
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
    // FollowWindow compares with these facts and divides by the device height, so they must be set
    // before it is called. It then replaces them if the window came out at another size.
    Screen::SetDevice(FactsOf(m_context->Window(), settings.width, settings.height));
    FollowWindow();
    Device::Facts device = Device::Get();
    device.graphicsName = m_context->DeviceName();
    device.drawsInSoftware = DrawsInSoftware();
    Device::Set(std::move(device));
}

PictureModule::~PictureModule()
{
    g_module = nullptr;
}

PictureModule* PictureModule::Current()
{
    return g_module;
}

bool PictureModule::DrawsInSoftware() const
{
    return IsSoftware(m_context->DeviceName());
}

const RenderTexture& PictureModule::CameraTarget() const
{
    // The fallback needs MakeTargets to have run once.
    const RenderTexture* target = m_cameraTarget.get();
    return target ? *target : *m_screen;
}

void PictureModule::FollowWindow()
{
    SDL_Window* window = m_context->Window();
    if (!window)
        return;
    int width = 0;
    int height = 0;
    // In pixels, which on dense displays are more than the units of the window's size.
    SDL_GL_GetDrawableSize(window, &width, &height);
    const bool same = width == Screen::DeviceWidth() && height == Screen::DeviceHeight();
    if (same || width <= 0 || height <= 0) // some window systems say 0 while it is minimised
        return;
    // Taken before SetDevice changes the height it is measured against. A resolution of 540 lines
    // on a device of 1080 gives 0.5, so a window of 2560 by 1440 is then drawn at 1280 by 720.
    const float share = static_cast<float>(Screen::Height()) / static_cast<float>(Screen::DeviceHeight());
    Screen::SetDevice(FactsOf(window, width, height));
    Screen::SetResolution(static_cast<int>(static_cast<float>(width) * share),
                          static_cast<int>(static_cast<float>(height) * share));
}

void PictureModule::TakeSettings()
{
    const PictureSettings& settings = PictureSettings::Current();
    m_painter->quality = settings.quality;
    m_painter->grade = settings.grade;
    m_painter->effects = CollectEffects();
    // Who switches on night vision would see nothing without it.
    if (const ScreenEffects& effects = m_painter->effects; !settings.quality.finishing && effects.nightVisionGain > 0)
        m_painter->grade = settings.grade.Intensified(effects.nightVisionColour, effects.nightVisionGain);
    // Replaces the painter's values, so what a camera set there while drawing does not outlast the
    // next call.
    m_painter->Globals() = settings.globals;
    m_painter->Keywords() = settings.keywords;
}

void PictureModule::MakeTargets()
{
    const PictureQuality& quality = m_painter->quality;
    const int width = Screen::Width();
    const int height = Screen::Height();
    // With finishing, the scene is drawn into the light target, which then has the samples, and
    // the screen needs just one. Without it the scene goes straight to the screen.
    const RenderTexture::Settings screen{width, height, RenderTexture::Format::Colour, true,
                                         quality.finishing ? 1 : quality.samples};
    const RenderTexture::Settings light{width, height, RenderTexture::Format::Light, true, quality.samples};
    if (!m_screen || m_screen->GetSettings() != screen)
    {
        m_screen = std::make_unique<RenderTexture>(screen);
        // The still was taken from the old screen and may have another size.
        m_still = nullptr;
    }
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
    m_world.frame = settings.frame;
    // Comes before the renderers add themselves, so that they can go by the levels chosen for this
    // frame.
    LodGroup::ChooseAll(Camera::Main());

    m_world.items.clear();
    m_world.sprites.clear();
    for (Renderer* renderer : Renderer::All())
        renderer->AddTo(m_world);
    m_world.lights.clear();
    for (Light* light : Light::All())
    {
        m_world.lights.push_back(light->UpdateLight());
        if (const RenderSprites* halo = light->UpdateHalo())
            m_world.sprites.push_back(halo);
    }
    m_world.canvases = settings.canvases;
    // Works on the world's own copy of the list. Canvases of equal order keep their sequence, or
    // they could change places from frame to frame.
    base::StableSort(m_world.canvases,
                     [](const RenderCanvas* a, const RenderCanvas* b) { return a->order < b->order; });
}

ScreenEffects PictureModule::CollectEffects()
{
    ScreenEffects effects;
    effects.glare = PictureSettings::Current().glare;
    for (const Camera* camera : Camera::All())
    {
        // Effects are applied once to the finished picture, so cameras that draw into a texture or
        // over the picture have no say in them.
        if (camera->TargetTexture() || camera->DrawsOverPicture())
            continue;
        const auto add = [&effects](const SceneObject& object) {
            for (const ScreenEffect* effect : object.GetComponents<ScreenEffect>())
                if (effect->Enabled())
                    effect->AddTo(effects);
        };
        add(*camera->GetObject());
        // Goes one level down and no deeper.
        for (const SceneObject* child : camera->GetObject()->Children())
            if (child->ActiveSelf() && !child->GetComponent<Camera>()) // which has its own
                add(*child);
    }
    return effects;
}

void PictureModule::Render()
{
    PictureSettings& settings = PictureSettings::Current();
    if (!settings.drawing)
    {
        m_still = nullptr; // the world may move on unseen
        return;
    }
    // Raised before CollectWorld hands it to the world; LampTurns tells frames apart by it.
    ++settings.frame;
    TakeSettings();
    MakeTargets();
    CollectWorld();
    m_painter->BeginFrame(m_world);

    // A list of its own, as callbacks during drawing may change which cameras there are.
    const std::vector<Camera*> cameras = Camera::All();
    // The first such frame still draws the scene and then keeps it; later ones show the copy until
    // time moves, the blur ends or the screen target is remade.
    const bool standsStill = m_painter->effects.blur && Time::Scale() == 0.0f;
    if (!standsStill)
        m_still = nullptr;
    g_cameras.Measure([&] { DrawScene(cameras); });
    if (standsStill && !m_still)
        TakeStill();

    const Foreground foreground = FindForeground(cameras);
    // With no foreground, everything counts as seen. If the second of three cameras has it, the
    // first is skipped, the second draws its canvases from there on but not its own scene, which
    // lies beneath them, and the third is drawn whole.
    bool isSeen = !foreground.camera;
    for (Camera* camera : cameras)
    {
        if (camera->TargetTexture() || (!isSeen && camera != foreground.camera))
            continue;
        if (isSeen && camera->DrawsOverPicture())
            DrawCamera(*camera, *m_screen);
        DrawCanvases(camera, *m_screen, &foreground);
        isSeen = true;
    }
    // Canvases of the screen itself come last and so lie over those of the cameras.
    DrawCanvases(nullptr, *m_screen);
    m_painter->EndFrame();
    TellPlayers();
    settings.counters = m_painter->Counters();
    Show();
}

void PictureModule::DrawScene(const std::vector<Camera*>& cameras)
{
    RenderTexture& sceneTarget = m_light ? *m_light : *m_screen;
    bool anyScene = false;
    for (Camera* camera : cameras)
    {
        // Cameras with a texture are drawn even while a still stands in for the scene.
        if (RenderTexture* texture = camera->TargetTexture())
        {
            DrawCamera(*camera, *texture);
            DrawCanvases(camera, *texture);
        }
        else if (!camera->DrawsOverPicture() && !m_still)
        {
            DrawCamera(*camera, sceneTarget);
            anyScene = true;
        }
    }
    // A still is already finished and must not go through Finish again. Without a light target,
    // the cameras have drawn on the screen directly and nothing is left to do.
    if (m_still)
        Picture::Blit(*m_still, *m_screen);
    else if (!anyScene)
        m_painter->Clear(*m_screen, Colour::Black());
    else if (m_light)
        g_imageEffects.Measure([this] { m_painter->Finish(*m_light, *m_screen); });
}

// Called between the scene and the canvases, so the copy holds the blurred scene without any
// interface, which may go on changing above it.
void PictureModule::TakeStill()
{
    m_still = std::make_unique<RenderTexture>(RenderTexture::Settings{m_screen->Width(), m_screen->Height()});
    m_still->SetFilter(Texture::Filter::Point);
    // With several samples, the picture can be read only once they are resolved.
    m_screen->Resolve();
    Picture::Blit(*m_screen, *m_still);
}

void PictureModule::Draw(Camera& camera)
{
    RenderTexture* target = camera.TargetTexture();
    if (!target)
        return;
    // Holds a reference, so the outer target stays alive until it is put back below.
    const Ref<const RenderTexture> outerTarget = m_cameraTarget; // another camera's callback may have asked for this
    TakeSettings();
    // The frame number is not raised here, so this counts as another view of the current frame.
    CollectWorld();
    m_painter->BeginFrame(m_world);
    DrawCamera(camera, *target);
    DrawCanvases(&camera, *target);
    m_cameraTarget = outerTarget;
}

bool PictureModule::WarmUp(const Shader& shader, uint32_t keywords, ShaderUse use)
{
    TakeSettings();
    MakeTargets();
    // Picks the target that the shader will later draw into, as its format and samples may differ
    // from those of the other.
    const RenderTexture& target = m_light && use != ShaderUse::OverPicture ? *m_light : *m_screen;
    // On a software driver, the last argument is true for common shaders alone.
    return m_painter->WarmUp(shader, keywords, target, use == ShaderUse::Common || !DrawsInSoftware());
}

void PictureModule::CarryOut(const Camera& camera, CameraMoment moment)
{
    // Each buffer has its own try, so one that fails is logged under the camera's path and the
    // others still run.
    for (const auto& buffer : camera.CommandBuffers(moment))
        try
        {
            Picture::Execute(*buffer);
        }
        catch (...)
        {
            Log::CurrentException(camera.Path());
        }
}

void PictureModule::DrawCamera(Camera& camera, RenderTexture& target)
{
    m_cameraTarget = &target;
    // A copy, because a callback may add or remove components while the list is walked.
    const std::vector<Component*> components(camera.GetObject()->Components().begin(),
                                             camera.GetObject()->Components().end());
    const auto tell = [&](auto&& callback) {
        for (Component* component : components)
            if (component->Enabled())
                callback(*component, camera);
    };
    // Told before camera.View() is asked for, so a callback can still move the camera for this
    // picture.
    tell(ComponentCallbacks::BeforeCull);
    m_painter->Draw(m_world, camera.View(), target, [&] { CarryOut(camera, CameraMoment::BeforeDrawing); });
    // Done before the commands and callbacks that follow, which may read the depth.
    if (camera.DepthTexture() && target.GetSettings().depth)
    {
        target.ResolveDepth();
        m_painter->Globals().Set("_CameraDepthTexture", &target.DepthPicture());
    }
    CarryOut(camera, CameraMoment::AfterDrawing);
    tell(ComponentCallbacks::AfterRender);
    g_imageEffects.Measure([&] { PassImage(camera, target); });
}

void PictureModule::PassImage(Camera& camera, RenderTexture& target)
{
    std::vector<Component*> passes;
    for (Component* component : camera.GetObject()->Components())
        if (component->Enabled() && component->GetType().Has(Callback::RenderImage))
            passes.push_back(component);
    if (passes.empty())
        return;

    target.Resolve();
    const RenderTexture::Settings settings{target.Width(), target.Height(), target.GetSettings().format};
    RenderTexture* source = &target;
    // Asking also clears the mark. Earlier drawing is thus forgotten, and the question after each
    // pass concerns that pass alone.
    source->TakeDrawn();
    for (Component* pass : passes)
    {
        // Source and destination trade places after each pass that drew. With two such passes, the
        // first draws into A, the second reads A and draws into B, A is returned, and B ends as
        // the source. A pass that draws nothing leaves the source as it was.
        RenderTexture* destination = &m_painter->Targets().Take(settings);
        destination->TakeDrawn();
        ComponentCallbacks::RenderImage(*pass, *source, *destination);
        // A pass may also have drawn into its source, which the next one then reads.
        if (source->TakeDrawn())
            source->Resolve();
        if (destination->TakeDrawn())
            std::swap(source, destination);
        if (destination != &target)
            m_painter->Targets().Return(*destination);
    }
    // The passes may have changed the OpenGL state behind the painter's back.
    m_painter->ForgetState();
    if (source == &target)
        return;
    if (target.GetSettings().samples <= 1)
        target.SwapColour(*source);
    else
    {
        source->SetFilter(Texture::Filter::Point); // pixel for pixel, which software drivers copy far faster
        target.BindForDrawing();
        m_painter->DrawPicture(*source, nullptr, 0);
    }
    m_painter->Targets().Return(*source);
}

/// What lies on the screen itself does not count: below a loading screen the first frames make ready what shows next.
PictureModule::Foreground PictureModule::FindForeground(const std::vector<Camera*>& cameras) const
{
    // Searches from the top down, so the first hit is the uppermost, and what comes before it in
    // drawing order can be left out.
    for (const Camera* camera : cameras | std::views::reverse)
        for (const RenderCanvas* canvas : m_world.canvases | std::views::reverse)
            if (!camera->TargetTexture() && Shows(*canvas, camera))
                if (const auto firstIndex = m_painter->FirstSeen(*canvas, camera->View().WorldToClip()))
                    return {camera, canvas, *firstIndex};
    return {};
}

void PictureModule::DrawCanvases(const Camera* camera, const RenderTexture& target, const Foreground* foreground)
{
    // One unit is one pixel of the chosen resolution.
    Matrix4 toClip = Matrix4::Orthographic(0, static_cast<float>(Screen::Width()), 0,
                                           static_cast<float>(Screen::Height()), -1000, 1000);
    if (camera)
        toClip = camera->View().WorldToClip();
    // Starts as false only for the foreground's camera. Its canvases are then skipped up to the
    // foreground canvas, which starts at firstIndex; those above it are drawn in full. This relies
    // on the order that CollectWorld gave them.
    bool isSeen = !foreground || !camera || foreground->camera != camera;
    for (const RenderCanvas* canvas : m_world.canvases)
    {
        const bool isFirst = !isSeen && canvas == foreground->canvas;
        isSeen |= isFirst;
        if (isSeen && Shows(*canvas, camera))
            m_painter->Draw(*canvas, toClip, target, isFirst ? foreground->firstIndex : 0);
    }
}

void PictureModule::Show()
{
    m_screen->Resolve();
    if (SDL_Window* window = m_context->Window())
    {
        int width = 0;
        int height = 0;
        // Asked again here, since the window may differ in size from the resolution drawn at.
        SDL_GL_GetDrawableSize(window, &width, &height);
        m_screen->ShowInWindow(width, height);
    }
    m_context->Present(m_painter->quality.waitsForDisplay);
}

} // namespace engine
