/*
 * Hands the strength, threshold and spread of the glare to the screen effects, replacing what they
 * held.
 */
#include "engine/picture/effects/Bloom.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void Bloom::Describe(TypeBuilder<Bloom>& type)
{
    // The spread is not described here; it comes through SetSpread.
    type.Field("m_strength", &Bloom::m_strength).Field("m_threshold", &Bloom::m_threshold);
}

void Bloom::AddTo(ScreenEffects& effects) const
{
    effects.glare = {m_strength, m_threshold};
    effects.spread = m_spread;
}

} // namespace engine
