/*
 * Makes bloom values known to content, lets code fill them as well, and turns them into what the
 * engine's bloom takes. Both ways write the same fields, which Spread reads afresh at each call.
 */
#include "graphics/camera/BloomData.h"

#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"

void BloomData::Describe(engine::TypeBuilder<BloomData>& type)
{
    type.Field("m_threshold", &BloomData::m_threshold)
        .Field("m_intensity", &BloomData::m_intensity)
        .Field("m_blurSize", &BloomData::m_blurSize)
        .Field("m_resolution", &BloomData::m_resolution)
        .Field("m_blurIterations", &BloomData::m_blurIterations)
        .Field("m_blurType", &BloomData::m_blurType)
        .Field("m_fastBloomShader", &BloomData::m_fastBloomShader);
}

void BloomData::Initialise(float threshold, float intensity, float blurSize, BloomResolution resolution,
                           int blurIterations, BloomBlurType blurType, engine::Shader* fastBloomShader)
{
    m_threshold = threshold;
    m_intensity = intensity;
    m_blurSize = blurSize;
    m_resolution = resolution;
    m_blurIterations = blurIterations;
    m_blurType = blurType;
    m_fastBloomShader = fastBloomShader;
}

engine::GlareSpread BloomData::Spread() const
{
    // Counts halvings: of 1080 lines, 1 leaves 540 and 2 leaves 270. The shader may be null, which
    // leaves the choice to the engine.
    return {.softness = {.downsample = m_resolution == BloomResolution::High ? 1 : 2,
                         .blurSize = m_blurSize,
                         .blurIterations = static_cast<float>(m_blurIterations)},
            .isQuick = m_blurType == BloomBlurType::Sgx,
            .shader = m_fastBloomShader.get()};
}
