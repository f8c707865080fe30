#pragma once

#include "base/Enum.h"
#include "engine/maths/Curve.h"
#include "engine/picture/Material.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/effects/ScreenEffect.h"

#include <cstdint>
#include <memory>

/// Another way from light to what a screen can show than the film of the level's grade, whose contrast and tint stay.
class PostEffectTonemapping : public engine::ScreenEffect, public engine::LightMeter
{
    ENGINE_TYPE(PostEffectTonemapping, engine::ScreenEffect)

public:
    using TonemapperType = engine::ToneCurve;

    /// Of the picture from which an adaptive one takes the measure.
    enum class AdaptiveTexSize : int32_t
    {
        Square16 = 16,
        Square32 = 32,
        Square64 = 64,
        Square128 = 128,
        Square256 = 256,
        Square512 = 512,
        Square1024 = 1024
    };
    ENUM_NAMES_IN_CLASS(AdaptiveTexSize, Square16, Square32, Square64, Square128, Square256, Square512, Square1024)

    void AddTo(engine::ScreenEffects& effects) const override;
    /// How bright it is on average, and where it is brightest. The eyes take a while to follow.
    void Measure(const engine::RenderTexture& light) const override;

protected:
    void OnCreate() override { MakeCurveTexture(); }
    void OnDisable() override;

private:
    bool IsAdaptive() const;
    void MakeCurveTexture();

    TonemapperType m_type = TonemapperType::Photographic;
    AdaptiveTexSize m_adaptiveTextureSize = AdaptiveTexSize::Square256;
    engine::Curve m_remapCurve;        // brightness shown for that of the light; for UserCurve
    float m_exposureAdjustment = 1.5f; // for an adaptive one the most that it gains, so that a night stays one
    float m_middleGrey = 0.4f;         // what average light becomes
    float m_white = 2.0f;              // times that grey; brighter light is white
    float m_adaptionSpeed = 1.5f;

    std::unique_ptr<engine::Texture> m_curveTexture;
    mutable std::unique_ptr<engine::Material> m_tonemapMaterial;
    mutable std::unique_ptr<engine::RenderTexture> m_adapted; // one pixel: average, brightest
};
