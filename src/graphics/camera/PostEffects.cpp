/*
 * Three separate tools for a camera's picture: one draws it through a material, one enters an
 * overlay and a colour table into the shared screen effects, and one lends temporary textures by
 * name. The lender keeps an entry after its texture is released, so that the name can be filled
 * again, and gives back what it holds when it is switched off.
 */
#include "graphics/camera/PostEffects.h"

#include "engine/picture/Picture.h"

#include <algorithm>

using engine::Picture;
using engine::RenderTexture;

void BasicPostEffect::Describe(engine::TypeBuilder<BasicPostEffect>& type)
{
    type.Field("m_material", &BasicPostEffect::m_material);
}

void BasicPostEffect::OnRenderImage(RenderTexture& source, RenderTexture& destination)
{
    if (m_material)
        Picture::Blit(source, destination, m_material.get(), 0);
}

void PostEffectOverlayColourGrade::PostEffectScreenOverlaySettings::Describe(
    engine::TypeBuilder<PostEffectScreenOverlaySettings>& type)
{
    type.Field("blendMode", &PostEffectScreenOverlaySettings::blendMode)
        .Field("intensity", &PostEffectScreenOverlaySettings::intensity)
        .Field("texture", &PostEffectScreenOverlaySettings::texture);
}

void PostEffectOverlayColourGrade::PostEffectColourGradingSettings::Describe(
    engine::TypeBuilder<PostEffectColourGradingSettings>& type)
{
    type.Field("LUT", &PostEffectColourGradingSettings::LUT).Field("Blend", &PostEffectColourGradingSettings::Blend);
}

void PostEffectOverlayColourGrade::Describe(engine::TypeBuilder<PostEffectOverlayColourGrade>& type)
{
    type.Field("m_overlayMode", &PostEffectOverlayColourGrade::m_overlayMode)
        .Field("m_overlaySettings", &PostEffectOverlayColourGrade::m_overlaySettings)
        .Field("m_colourGradeSettings", &PostEffectOverlayColourGrade::m_colourGradeSettings);
}

void PostEffectOverlayColourGrade::AddTo(engine::ScreenEffects& effects) const
{
    if (m_overlayMode != OverlayMode::ColourGrade && m_overlaySettings.texture &&
        m_overlaySettings.blendMode != engine::OverlayBlend::None && !effects.overlay) // a flash of light wins
    {
        effects.overlay = m_overlaySettings.texture.get();
        effects.overlayBlend = m_overlaySettings.blendMode;
        effects.overlayIntensity = m_overlaySettings.intensity;
    }
    // Unlike the overlay, a table replaces one that was entered before, even with a Blend of 0.
    if (m_overlayMode != OverlayMode::Overlay && m_colourGradeSettings.LUT)
    {
        effects.lookup = m_colourGradeSettings.LUT.get();
        effects.lookupShare = m_colourGradeSettings.Blend;
    }
}

// The settings count only when a texture is taken. A name that still holds one returns it whatever
// size is asked for, so those who share a name must agree on the settings or release it first.
RenderTexture* PostEffects::GetRenderTexture(std::string_view name, const RenderTexture::Settings& settings)
{
    auto found = std::ranges::find(m_RenderTextures, name, &RenderTextureDescription::name);
    // Growing the vector can make the old iterator invalid, so the one from insert is used from
    // here on.
    if (found == m_RenderTextures.end())
        found = m_RenderTextures.insert(found, {std::string(name), {}});
    // Also the case for a name that was released, or for which no texture could be had the last
    // time.
    if (!found->rt)
        found->rt = Picture::TakeTemporary(settings);
    return found->rt.get();
}

void PostEffects::ReleaseRenderTexture(std::string_view name)
{
    const auto found = std::ranges::find(m_RenderTextures, name, &RenderTextureDescription::name);
    if (found == m_RenderTextures.end())
        return;
    Picture::ReturnTemporary(found->rt.get());
    // The entry itself stays, so NumRenderTargets still counts it until OnDisable.
    found->rt = nullptr;
}

void PostEffects::OnDisable()
{
    for (const RenderTextureDescription& texture : m_RenderTextures)
        Picture::ReturnTemporary(texture.rt.get());
    m_RenderTextures.clear();
}
