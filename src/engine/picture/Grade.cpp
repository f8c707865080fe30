#include "engine/picture/Grade.h"

#include "engine/picture/drawing/FrameValues.h"
#include "engine/types/TypeBuilder.h"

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

void Grade::WriteTo(FrameValues& values) const
{
    values.gradeCurve = {exposure, contrast, saturation, vignette};
    values.gradeShadows = Vector4(shadows, 0.0f);
    values.gradeLights = Vector4(lights, 0.0f);
}

} // namespace engine
