/*
 * Switches the blur on in the screen effects and hands over its softness.
 */
#include "engine/picture/effects/Blur.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void Blur::Describe(TypeBuilder<Blur>& type)
{
    // The three names lead through `softness` to its members.
    type.Field("downsample", &Blur::softness, &Softness::downsample)
        .Field("blurSize", &Blur::softness, &Softness::blurSize)
        .Field("blurIterations", &Blur::softness, &Softness::blurIterations);
}

void Blur::AddTo(ScreenEffects& effects) const
{
    effects.blur = true;
    effects.softness = softness;
}

} // namespace engine
