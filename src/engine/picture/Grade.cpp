/*
 * Turns the settings for exposure, contrast, colour and grain into the values handed on for a
 * frame. Intensified derives a changed copy, and WriteTo packs either kind into three vectors of
 * FrameValues.
 */
#include "engine/picture/Grade.h"

#include "engine/picture/drawing/FrameValues.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void Grade::Describe(TypeBuilder<Grade>& type)
{
    type.Field("exposure", &Grade::exposure)
        .Field("contrast", &Grade::contrast)
        .Field("saturation", &Grade::saturation)
        .Field("vignette", &Grade::vignette)
        .Field("shadows", &Grade::shadows)
        .Field("lights", &Grade::lights);
}

void Glare::Describe(TypeBuilder<Glare>& type)
{
    type.Field("strength", &Glare::strength).Field("threshold", &Glare::threshold);
}

Grade Grade::Intensified(const Colour& colour, float gain) const
{
    // What is added to grey takes nearly the same share from each of its steps.
    const Vector3 missing(colour.r - 1.0f, colour.g - 1.0f, colour.b - 1.0f);
    // Contrast and vignette carry over. With saturation at zero the tint is left to shadows and
    // lights, and white makes both of them zero.
    Grade result = *this;
    result.exposure *= gain;
    result.saturation = 0.0f;
    result.shadows = missing * 0.25f;
    result.lights = missing;
    result.grain = 0.045f;
    return result;
}

void Grade::WriteTo(FrameValues& values, uint32_t frame) const
{
    constexpr float HalfStep = 1.0f / 255; // keeps long gradients from falling into bands
    constexpr float GoldenRatio = 0.618034f;
    values.gradeCurve = {exposure, contrast, saturation, vignette};
    values.gradeShadows = Vector4(shadows, std::max(grain, HalfStep));
    // Steps of this fraction spread the offsets evenly between 0 and 1: frames 1, 2 and 3 give
    // 0.618, 0.236 and 0.854. The remainder keeps the product small, so that the float still holds
    // its fraction well.
    const float shift = static_cast<float>(frame % 1024) * GoldenRatio;
    values.gradeLights = Vector4(lights, grain > 0.0f ? shift - std::floor(shift) : 0.0f);
}

} // namespace engine
