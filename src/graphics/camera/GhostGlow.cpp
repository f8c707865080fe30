/*
 * Draws soft halos around glowing objects and adds them to the finished picture. OnBeforeCull
 * gathers the glows that the camera can see; OnAfterRender then records the work into
 * m_commandBuffer and executes it once. DrawGlows paints flat shapes into a temporary target, Blur
 * shrinks and grows copies of it, and Compose joins the blurred and the flat one and adds the
 * result to the camera's image. The steps hand targets on by name, so their order is fixed.
 * GhostGlowEnabler switches a single glow to suit a weapon's skin or a companion.
 */
#include "graphics/camera/GhostGlow.h"

#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/device/Screen.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"
#include "profile/skins/WeaponSkinsDefinition.h"

#include <algorithm>
#include <span>
#include <utility>

using engine::CommandBuffer;

namespace
{

constexpr const char* FlatGlows = "GhostGlow_InitialRT";
constexpr const char* Halos = "GhostGlow_BloomRT";
constexpr int MostBlurLevels = 4;

// These are passed on as pass numbers of Hidden/GhostGlow, so their order has to match the
// shader's. The same goes for ComposePass and Hidden/GhostGlowBlurPass.
enum GlowPass
{
    Solid,
    CutOut,
};

enum ComposePass
{
    Downsample,
    Upsample,
    Combine,
    AddOverImage,
};

/// The share of the picture that has them: a software driver paints each pixel that is passed over.
engine::Rect PlaceOfHalos(const engine::Camera& camera, std::span<const engine::Ref<GhostGlow>> glows)
{
    constexpr float Reach = 0.12f; // beyond what glows
    engine::Vector2 least(1.0f, 1.0f);
    engine::Vector2 most(0.0f, 0.0f);
    for (const auto& glow : glows)
    {
        const engine::Bounds bounds = glow->Renderer()->WorldBounds();
        for (int corner = 0; corner < 8; ++corner)
        {
            // The three bits of corner pick the side on each axis: 5 is 101 in binary and gives
            // (1, -1, 1).
            const engine::Vector3 side(corner & 1 ? 1.0f : -1.0f, corner & 2 ? 1.0f : -1.0f, corner & 4 ? 1.0f : -1.0f);
            const engine::Vector3 seen = camera.WorldToViewport(bounds.centre + side * bounds.extents);
            // A corner at or behind the near plane has no usable place in the picture, so the
            // whole picture is taken.
            if (seen.z <= camera.NearPlane())
                return engine::CommandBuffer::Whole;
            least = {std::min(least.x, seen.x), std::min(least.y, seen.y)};
            most = {std::max(most.x, seen.x), std::max(most.y, seen.y)};
        }
    }
    // Glows from 0.3 to 0.5 across become 0.18 to 0.62, a width of 0.44. Glows off to the right,
    // from 1.2 on, would run from 1.08 back to 1, and that negative width is raised to 0.
    least = {std::max(least.x - Reach, 0.0f), std::max(least.y - Reach, 0.0f)};
    most = {std::min(most.x + Reach, 1.0f), std::min(most.y + Reach, 1.0f)};
    return {least.x, least.y, std::max(most.x - least.x, 0.0f), std::max(most.y - least.y, 0.0f)};
}

} // namespace

void GhostGlow::AlphaCutOff::Describe(engine::TypeBuilder<AlphaCutOff>& type)
{
    type.Field("m_texture", &AlphaCutOff::m_texture).Field("m_cutoff", &AlphaCutOff::m_cutoff);
}

void GhostGlow::Describe(engine::TypeBuilder<GhostGlow>& type)
{
    type.Field("m_colour", &GhostGlow::m_colour)
        .Field("m_renderer", &GhostGlow::m_renderer)
        .Field("m_subMeshCutout", &GhostGlow::m_subMeshCutout);
}

void GhostGlowPostProcess::Describe(engine::TypeBuilder<GhostGlowPostProcess>& type)
{
    type.Field("m_intensity", &GhostGlowPostProcess::m_intensity)
        .Field("m_blurSize", &GhostGlowPostProcess::m_blurSize)
        .Field("m_blurIterations", &GhostGlowPostProcess::m_blurIterations)
        .Field("m_fogFadeDistanceMultiplier", &GhostGlowPostProcess::m_fogFadeDistanceMultiplier);
}

engine::Vector4 GhostGlowPostProcess::FogFade(float start, float end)
{
    if (start == end)
        return {0.0f, 0.0f, 0.0f, 1.0f};
    // Used as distance * z + w, this falls from 1 at the start to 0 at the end: 10 and 60 give
    // -0.02 and 1.2. Equal ends would divide by zero, so they get a constant 1 above.
    return {0.0f, 0.0f, -1.0f / (end - start), end / (end - start)};
}

void GhostGlowPostProcess::OnDisable()
{
    m_visibleGhostGlow.clear();
}

void GhostGlowPostProcess::OnBeforeCull(engine::Camera& camera)
{
    m_visibleGhostGlow.clear();
    for (GhostGlow* glow : GhostGlow::All())
    {
        engine::Renderer* renderer = glow->Renderer();
        // The shift binds before & and & before &&, so the mask's bit for the layer decides.
        // DrawGlows and PlaceOfHalos use the renderer without asking for null and rely on this
        // test.
        if (renderer && renderer->ActiveAndEnabled() && camera.CullingMask() >> renderer->GetObject()->Layer() & 1 &&
            camera.Sees(renderer->WorldBounds()))
            m_visibleGhostGlow.emplace_back(glow);
    }
}

/// The halos are added where the picture lies: handing it on through a pass of our own would copy it three times.
void GhostGlowPostProcess::OnAfterRender(engine::Camera& camera)
{
    if (m_visibleGhostGlow.empty())
        return;
    // Both materials are made together on first use, so asking for one is enough.
    if (!m_composeMaterial)
    {
        m_ghostGlowMaterial = std::make_unique<engine::Material>(engine::Shader::BuiltIn("Hidden/GhostGlow"));
        m_composeMaterial = std::make_unique<engine::Material>(engine::Shader::BuiltIn("Hidden/GhostGlowBlurPass"));
    }
    const engine::RenderTexture* target = camera.TargetTexture();
    const int width = target ? target->Width() : engine::Screen::Width();
    const int height = target ? target->Height() : engine::Screen::Height();
    m_commandBuffer.Reset();
    DrawGlows(width, height);
    Compose(Blur(width, height), width, height, PlaceOfHalos(camera, m_visibleGhostGlow));
    engine::Picture::Execute(m_commandBuffer);
}

void GhostGlowPostProcess::DrawGlows(int width, int height)
{
    const engine::SceneLook& look = engine::Picture::Look();
    m_commandBuffer.TakeTemporary(FlatGlows, {width, height});
    m_commandBuffer.SetTarget(FlatGlows, CommandBuffer::DepthOf::Camera);
    // Colour alone: the depth is that of the camera's picture and has to stay for the glows to be
    // tested against.
    m_commandBuffer.ClearTarget(CommandBuffer::Clear::Colour, engine::Colour::Black());
    m_commandBuffer.SetGlobal("_GlowFogParam", FogFade(look.fogStart, look.fogEnd * m_fogFadeDistanceMultiplier));
    for (const auto& glow : m_visibleGhostGlow)
    {
        m_commandBuffer.SetGlobal("_GhostGlowColor", glow->Colour());
        // The place in the list is the number of the sub-mesh, so a part without an entry is not
        // drawn. An entry without a texture is drawn solid.
        for (size_t part = 0; const GhostGlow::AlphaCutOff& cutOut : glow->SubMeshCutout())
        {
            if (cutOut.m_texture)
            {
                m_commandBuffer.SetGlobal("_AlphaCutoutTex", cutOut.m_texture.get());
                m_commandBuffer.SetGlobal("_GlowCutoff", cutOut.m_cutoff); // "_Cutoff" would reach all cut-outs
            }
            m_commandBuffer.Draw(*glow->Renderer(), *m_ghostGlowMaterial, part++, cutOut.m_texture ? CutOut : Solid);
        }
    }
}

std::string GhostGlowPostProcess::Blur(int width, int height)
{
    std::string latest = FlatGlows;
    const auto resample = [&](std::string name, ComposePass pass) {
        // Width and height are captured by reference, so they have to be changed before the call.
        // Sizes that shrink to 0 are raised to 1.
        m_commandBuffer.TakeTemporary(name, {std::max(width, 1), std::max(height, 1)});
        m_commandBuffer.Blit(latest, name, m_composeMaterial.get(), pass);
        // The flat glows are kept, since Compose reads them once more.
        if (latest != FlatGlows)
            m_commandBuffer.ReleaseTemporary(latest);
        latest = std::move(name);
    };
    m_commandBuffer.SetGlobal("_Spread", m_blurSize);
    width /= 4;
    height /= 4;
    resample("GhostGlow_DownscaleRT", Downsample);
    // A picture of 1920 by 1080 with 3 iterations goes to 480 by 270, 240 by 135 and 120 by 67,
    // then back through 240 by 134 to 480 by 268. With 1 or less just the quarter-size copy is
    // made.
    const int further = std::clamp(m_blurIterations, 1, MostBlurLevels) - 1;
    for (int level = 0; level < further; ++level)
    {
        width /= 2;
        height /= 2;
        resample(StringUtils::Format("GhostGlow_DownscaleRT_{0}", level), Downsample);
    }
    for (int level = 0; level < further; ++level)
    {
        width *= 2;
        height *= 2;
        resample(StringUtils::Format("GhostGlow_UpscaleRT_{0}", level), Upsample);
    }
    return latest;
}

void GhostGlowPostProcess::Compose(const std::string& blurred, int width, int height, const engine::Rect& place)
{
    m_commandBuffer.TakeTemporary(Halos, {width / 2, height / 2}); // soft as they are
    m_commandBuffer.SetGlobalTemporary("_BloomTex", FlatGlows);
    // Both blits keep to the same place, so what lies in the halo target outside it is not added
    // to the picture.
    m_commandBuffer.Blit(blurred, Halos, m_composeMaterial.get(), Combine, place);
    m_composeMaterial->Values().Set("_BloomIntensity", m_intensity);
    m_commandBuffer.BlitOverCamera(Halos, m_composeMaterial.get(), AddOverImage, place);
}

void GhostGlowEnabler::Describe(engine::TypeBuilder<GhostGlowEnabler>& type)
{
    type.Field("m_ghostGlow", &GhostGlowEnabler::m_ghostGlow);
}

void GhostGlowEnabler::RefreshModel(const WeaponDefinition& weapon, const WeaponSkinData* skin) const
{
    if (!m_ghostGlow)
        return;
    // A skin passed in goes before the weapon's current one; with neither, the glow is off.
    const WeaponSkinData* shown = skin ? skin : weapon.CurrentSkin();
    m_ghostGlow->SetEnabled(shown && shown->m_requiresGhostGlow);
}

void GhostGlowEnabler::RefreshModel(const CompanionDefinition& companion) const
{
    if (m_ghostGlow)
        m_ghostGlow->SetEnabled(companion.IsCompanionGhost());
}
