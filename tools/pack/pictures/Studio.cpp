/*
 * Draws one picture from its template: a copy is posed, given a camera and light, has its
 * particles run ahead, and is then rendered. Scenes are rendered at their final size and captured
 * from the screen. The other styles are rendered larger onto a clear background and finished by
 * the steps of CutOuts. Look, grade, glare, reflection, quality and screen size are global to the
 * engine, so they are set anew for each picture, and only one can be drawn at a time.
 */
#include "pack/pictures/Studio.h"

#include "base/Errors.h"
#include "content/levels/LevelLightingDefinition.h"
#include "engine/controls/Sprite.h"
#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Camera.h"
#include "engine/picture/drawing/PictureModule.h"
#include "engine/picture/effects/Blur.h"
#include "engine/picture/effects/ColourGrading.h"
#include "graphics/camera/BloomData.h"
#include "pack/pictures/CutOuts.h"
#include "pack/pictures/Framing.h"
#include "pack/pictures/PictureSetup.h"

#include <algorithm>

using engine::Camera;
using engine::Image;
using engine::Picture;
using engine::SceneObject;
using engine::Screen;

namespace pack
{

namespace
{

constexpr int LargestSize = 2048;       // units
constexpr int CutOutFineness = 3;       // pixels drawn for each that is kept, across and upwards
// Shrinking by 3 leaves a line of 7 about 2.3 pixels wide; an edge, being only the outer half, a
// little over one.
constexpr int LineWidth = 7;            // of those drawn
constexpr float ParticleSeconds = 4.0f; // smoke has risen by then
constexpr engine::PictureQuality SceneQuality{.lodBias = 1.5f};
constexpr engine::PictureQuality CutOutQuality{.shadowSize = 0, .lodBias = 100.0f};

void CheckSetup(const PictureSetup& setup)
{
    // Checked before anything else: framing divides by the height, and the light is dereferenced
    // later.
    if (std::min(setup.size.x, setup.size.y) < 1.0f || std::max(setup.size.x, setup.size.y) > LargestSize)
        throw base::FormatError("a picture needs a \"size\" from 1 to " + std::to_string(LargestSize));
    if (!setup.light)
        throw base::FormatError("a picture needs a \"light\"");
}

Camera& AddCamera(SceneObject& root, const PictureSetup& setup)
{
    const PictureCamera& wanted = setup.camera;
    // Worked out before the camera and the lighting prefab join the root, so that the prefab's own
    // meshes are not framed along with the subject.
    const engine::Vector3 position =
        wanted.position ? *wanted.position : FramingPosition(root, wanted, setup.size.x / setup.size.y);
    SceneObject* object = SceneObject::Create("Camera", &root);
    object->SetTag("MainCamera");
    object->Transform().SetPositionAndRotation(position, wanted.rotation);
    Camera& camera = *object->AddComponent<Camera>();
    camera.SetFieldOfView(wanted.fieldOfView);
    camera.SetOrthographic(wanted.parallelHeight > 0.0f);
    // This size is counted from the middle to the top, so a view 3 metres high needs 1.5.
    camera.SetOrthographicSize(wanted.parallelHeight / 2);
    return camera;
}

void LightUp(Camera& camera, const LevelLightingDefinition& light)
{
    Picture::Look() = light.Look(QualitySetting::Max);
    Picture::Grade() = light.m_grade;
    // Falls back to the default glare, or that of the previous picture would stay.
    Picture::Glare() = light.m_bloomOverride ? light.m_bloomOverride->Glare() : engine::Glare();
    Picture::SetReflection(light.m_sceneCubemap.get());
    auto* grading = camera.GetObject()->AddComponent<engine::ColourGrading>();
    grading->SetContribution(light.m_colourGradingBlend);
    grading->SetLookup(light.m_colourGradingLookupTexture.get());
    if (!light.m_lightingPrefab)
        return;
    // They go along with the player, weather and all.
    const engine::Vector3 eye = camera.Transform().Position();
    // Follows the eye across the ground but stays at height 0: an eye at (3, 5, -8) puts it at (3,
    // 0, -8). As a child of the root it is found by RunParticles and destroyed with the picture.
    engine::Instantiate(*light.m_lightingPrefab, {eye.x, 0.0f, eye.z}, {}, camera.GetObject()->Parent());
}

void RunParticles(const SceneObject& root)
{
    uint32_t seed = 0;
    for (engine::ParticleSystem* particles : root.GetComponentsInChildren<engine::ParticleSystem>())
    {
        if (!particles->IsPlaying())
            continue;
        // Seeds count from 1 again for each picture, in the order of the tree, so the same picture
        // gets the same particles each time.
        particles->Seed(++seed);
        // An effect that ends is shown halfway, at 1.5 seconds of 3, since little may be left of
        // it at its end. Each system advances only itself, because the loop comes to those below
        // it anyway.
        particles->Advance(particles->Loops() ? ParticleSeconds : particles->Duration() / 2,
                           engine::ParticleSystem::Reach::Own, true);
    }
}

Image InStyle(const Image& drawn, const PictureSetup& setup)
{
    if (setup.style == PictureStyle::CutOut)
        return Shrunk(setup.edge ? Edged(drawn, LineWidth, *setup.edge) : drawn, CutOutFineness);
    const bool isLines = setup.style == PictureStyle::Lines;
    // Filled comes last and keeps the soft opacity that Shrunk has made; a silhouette is the
    // shrunk drawing with its colours replaced.
    return Filled(Shrunk(isLines ? LinesOf(drawn, LineWidth) : drawn, CutOutFineness), setup.colour);
}

} // namespace

// Defined here, where PictureModule is a complete type, which the unique_ptr to it needs; the
// header only declares it.
Studio::Studio() = default;

Studio::~Studio()
{
    // The reflection is a global pointer into the last picture's light and must not outlast the
    // studio.
    Picture::SetReflection(nullptr);
}

Image Studio::Draw(const SceneObject& picture)
{
    const PictureSetup& setup = *picture.GetComponent<PictureSetup>();
    CheckSetup(setup);
    if (!m_renderer)
        m_renderer = std::make_unique<engine::PictureModule>(engine::EngineSettings());
    const engine::Vector2 pixels = setup.size * engine::Sprite::PixelsPerUnit;
    Screen::SetDevice({.width = static_cast<int>(pixels.x), .height = static_cast<int>(pixels.y)});

    // A copy, so that poses, camera and weather never reach the loaded template. It is destroyed
    // on every way out, also when framing throws.
    const std::unique_ptr<SceneObject, void (*)(SceneObject*)> root(engine::Instantiate(picture), engine::DestroyNow);
    // The order matters: framing measures the posed meshes, LightUp needs the camera's place, and
    // the lighting prefab may bring particles of its own.
    for (PicturePose* pose : root->GetComponentsInChildren<PicturePose>())
        pose->Strike();
    Camera& camera = AddCamera(*root, setup);
    LightUp(camera, *setup.light);
    RunParticles(*root);

    return setup.style == PictureStyle::Scene ? DrawScene(camera, setup) : InStyle(DrawOnNothing(camera), setup);
}

Image Studio::DrawScene(Camera& camera, const PictureSetup& setup)
{
    if (setup.blurred)
        camera.GetObject()->AddComponent<engine::Blur>();
    Picture::Quality() = SceneQuality;
    m_renderer->Painter().ForgetShadows(); // or the picture would depend on the one before
    m_renderer->Render();
    return Picture::Capture();
}

Image Studio::DrawOnNothing(Camera& camera)
{
    // A picture of 200 by 100 pixels is drawn at 600 by 300, which Shrunk brings back.
    engine::RenderTexture target(
        {.width = Screen::Width() * CutOutFineness, .height = Screen::Height() * CutOutFineness, .depth = true});
    camera.SetTargetTexture(&target);
    camera.SetClear(engine::CameraClear::Colour);
    // Pixels that no model covers stay at opacity 0, by which CutOuts tells the shape from its
    // surroundings.
    camera.SetBackgroundColour(engine::Colour::Clear());
    Picture::Quality() = CutOutQuality;
    m_renderer->Draw(camera);
    // The target is local, while the camera lives on until the root is destroyed.
    camera.SetTargetTexture(nullptr);
    return target.Read();
}

} // namespace pack
