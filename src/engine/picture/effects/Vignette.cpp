/*
 * Adds its darkening and colour shift to the frame's sums, so several add up: two of 0.3 darken by
 * 0.6.
 */
#include "engine/picture/effects/Vignette.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void Vignette::Describe(TypeBuilder<Vignette>& type)
{
    type.Field("m_intensity", &Vignette::m_intensity).Field("m_aberration", &Vignette::m_aberration);
}

void Vignette::AddTo(ScreenEffects& effects) const
{
    effects.vignette += m_intensity;
    effects.aberration += m_aberration;
}

} // namespace engine
