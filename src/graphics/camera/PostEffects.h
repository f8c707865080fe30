#pragma once

#include "base/Enum.h"
#include "engine/picture/Material.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/effects/ScreenEffect.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Passes over a camera's picture that content puts together itself. For the usual ones see engine/picture/effects.

/// Draws the picture through a material: its first pass, with the picture as "_MainTex".
class BasicPostEffect : public engine::Component
{
    ENGINE_TYPE(BasicPostEffect, engine::Component)

protected:
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    engine::Ref<engine::Material> m_material;
};

/// Lays a texture over the picture, exchanges its colours by a table, or both.
class PostEffectOverlayColourGrade : public engine::ScreenEffect
{
    ENGINE_TYPE(PostEffectOverlayColourGrade, engine::ScreenEffect)

public:
    enum class OverlayMode : int32_t
    {
        OverlayAndColourGrade,
        ColourGrade,
        Overlay,
    };
    ENUM_NAMES_IN_CLASS(OverlayMode, OverlayAndColourGrade, ColourGrade, Overlay)

    struct PostEffectScreenOverlaySettings
    {
        ENGINE_RECORD(PostEffectScreenOverlaySettings)

        engine::OverlayBlend blendMode = engine::OverlayBlend::None;
        float intensity = 0.0f;
        engine::Ref<engine::Texture> texture;
    };
    struct PostEffectColourGradingSettings
    {
        ENGINE_RECORD(PostEffectColourGradingSettings)

        engine::Ref<engine::Texture> LUT; // see engine::ColourGrading
        float Blend = 0.0f;
    };

    void AddTo(engine::ScreenEffects& effects) const override;

private:
    OverlayMode m_overlayMode = OverlayMode::OverlayAndColourGrade;
    PostEffectScreenOverlaySettings m_overlaySettings;
    PostEffectColourGradingSettings m_colourGradeSettings;
};

/// Textures by name, which the passes of one camera share.
class PostEffects : public engine::Component
{
    ENGINE_TYPE_PLAIN(PostEffects, engine::Component)

public:
    /// The one of this name, else a new one; none when nothing is drawn.
    engine::RenderTexture* GetRenderTexture(std::string_view name, const engine::RenderTexture::Settings& settings);
    void ReleaseRenderTexture(std::string_view name);
    int NumRenderTargets() const { return static_cast<int>(m_RenderTextures.size()); }

protected:
    void OnDisable() override;

private:
    struct RenderTextureDescription
    {
        std::string name;
        engine::Ref<engine::RenderTexture> rt; // none once it was given back
    };
    std::vector<RenderTextureDescription> m_RenderTextures;
};
