#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "engine/picture/effects/ScreenEffects.h"

#include <cstdint>

namespace engine
{
class Shader;
}

/// Of the picture that is blurred.
enum class BloomResolution : int32_t
{
    Low, // a quarter of the screen's height
    High // half of it
};
ENUM_NAMES(BloomResolution, Low, High)

enum class BloomBlurType : int32_t
{
    Standard,
    Sgx // looks up half as much; for devices on which that is slow
};
ENUM_NAMES(BloomBlurType, Standard, Sgx)

/// How far and how strongly what is bright shines beyond its edges. Lights of levels, abilities and night vision bring
/// one of their own.
class BloomData : public engine::DataAsset
{
    ENGINE_TYPE(BloomData, engine::DataAsset)

public:
    float Threshold() const { return m_threshold; }
    float Intensity() const { return m_intensity; }
    BloomBlurType BlurType() const { return m_blurType; }

    void Initialise(float threshold, float intensity, float blurSize, BloomResolution resolution, int blurIterations,
                    BloomBlurType blurType, engine::Shader* fastBloomShader);

    // The same, as the engine wants it.
    engine::Glare Glare() const { return {m_intensity, m_threshold}; }
    engine::GlareSpread Spread() const;

private:
    float m_threshold = 1.1f;   // brightness from which light spills; 1 is a white wall
    float m_intensity = 0.085f; // share of it that does
    float m_blurSize = 1.0f;    // texels of each copy that flow into each other
    BloomResolution m_resolution = BloomResolution::Low;
    int m_blurIterations = 4; // copies, each half the size of the one before: how far it shines
    BloomBlurType m_blurType = BloomBlurType::Standard;
    engine::Ref<engine::Shader> m_fastBloomShader; // none: the engine's
};
