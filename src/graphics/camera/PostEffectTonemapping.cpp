/*
 * Hands the chosen tone curve and its limits to the screen effects and, for the two adaptive
 * Reinhard types, follows the brightness of the picture over time. A user's curve is baked into a
 * texture at creation. For adaptive types AddTo makes the one-pixel target and names this object
 * as the meter; Measure writes into that target, so it must come after AddTo.
 */
#include "graphics/camera/PostEffectTonemapping.h"

#include "engine/picture/Picture.h"
#include "engine/picture/Shader.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

using engine::Picture;
using engine::RenderTexture;

namespace
{

constexpr int CurvePixels = 256;
constexpr float Least = 0.001f; // of exposure, grey and speed

// Numbers of passes in the tonemapper's shader, so their order has to match it.
enum Pass
{
    Light,
    Smaller,
    Adapt,
    AdaptAtOnce,
};

} // namespace

void PostEffectTonemapping::Describe(engine::TypeBuilder<PostEffectTonemapping>& type)
{
    using Self = PostEffectTonemapping;
    type.Field("m_type", &Self::m_type)
        .Field("adaptiveTextureSize", &Self::m_adaptiveTextureSize)
        .Field("remapCurve", &Self::m_remapCurve)
        .Field("exposureAdjustment", &Self::m_exposureAdjustment)
        .Field("middleGrey", &Self::m_middleGrey)
        .Field("white", &Self::m_white)
        .Field("adaptionSpeed", &Self::m_adaptionSpeed);
}

void PostEffectTonemapping::OnDisable()
{
    // Both go together: Measure takes a missing material as the sign that the target holds nothing
    // yet to adapt from.
    m_adapted = nullptr;
    m_tonemapMaterial = nullptr;
}

bool PostEffectTonemapping::IsAdaptive() const
{
    return m_type == TonemapperType::AdaptiveReinhard || m_type == TonemapperType::AdaptiveReinhardAutoWhite;
}

void PostEffectTonemapping::MakeCurveTexture()
{
    if (m_type != TonemapperType::UserCurve)
        return;
    // A curve without keys becomes a straight line on which light of 2 shows as 1, and light of 1
    // as 0.5.
    if (!m_remapCurve.HasKeys())
        m_remapCurve = engine::Curve::Linear(0.0f, 0.0f, 2.0f, 1.0f);
    engine::Image image(CurvePixels, 1);
    for (int pixel = 0; pixel < CurvePixels; ++pixel)
    {
        // Dividing by 255 rather than 256 puts the last pixel exactly on the end of the curve.
        const float share = static_cast<float>(pixel) / (CurvePixels - 1);
        const float shown = m_remapCurve.Evaluate(share * m_remapCurve.Duration());
        image.Set(pixel, 0, engine::Colour(shown, shown, shown));
    }
    m_curveTexture = std::make_unique<engine::Texture>(std::move(image));
}

void PostEffectTonemapping::AddTo(engine::ScreenEffects& effects) const
{
    engine::ToneMapping& tones = effects.tones;
    tones.curve = m_type;
    tones.exposure = std::max(m_exposureAdjustment, Least);
    tones.middleGrey = std::max(m_middleGrey, Least);
    tones.white = m_white;
    if (m_curveTexture)
    {
        tones.table = m_curveTexture.get();
        // A curve that lasts no time gets a range of 1, so that the range is never zero.
        tones.tableRange = m_remapCurve.Duration() > 0.0f ? m_remapCurve.Duration() : 1.0f;
    }
    if (!IsAdaptive())
        return;
    tones.meter = this;
    if (!m_adapted)
        m_adapted = std::make_unique<RenderTexture>(RenderTexture::Settings{1, 1, RenderTexture::Format::Light});
    tones.table = m_adapted.get();
}

void PostEffectTonemapping::Measure(const RenderTexture& light) const
{
    const bool isFirst = !m_tonemapMaterial;
    if (isFirst)
        m_tonemapMaterial = std::make_unique<engine::Material>(engine::Shader::BuiltIn("Hidden/Tonemapper"));
    // The exponential keeps the pace the same at all frame rates: at speed 1.5 and 1/30 s, 1 -
    // e^-0.05 closes about 4.9% of the gap.
    const float share = 1.0f - std::exp(-std::max(m_adaptionSpeed, Least) * engine::Time::Delta());
    m_tonemapMaterial->Values().Set("_AdaptionSpeed", share);

    int size = static_cast<int>(m_adaptiveTextureSize);
    const auto takeSquare = [&] { return Picture::TakeTemporary({size, size, RenderTexture::Format::Light}); };
    RenderTexture* measured = takeSquare();
    Picture::Blit(light, *measured, m_tonemapMaterial.get(), Light);
    // From 256 this takes eight rounds. Each larger square is given back once it has been read, so
    // at most two are held.
    while (size > 1)
    {
        size /= 2;
        RenderTexture* smaller = takeSquare();
        Picture::Blit(*measured, *smaller, m_tonemapMaterial.get(), Smaller);
        Picture::ReturnTemporary(measured);
        measured = smaller;
    }
    Picture::Blit(*measured, *m_adapted, m_tonemapMaterial.get(), isFirst ? AdaptAtOnce : Adapt);
    Picture::ReturnTemporary(measured);
}
