/*
 * Blends between the component's own lookup and an override. Override and EndOverride only set the
 * direction and speed, OnUpdate moves the share by them, and AddTo divides the weight between both
 * lookups.
 */
#include "engine/picture/effects/ColourGrading.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Texture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void ColourGrading::Describe(TypeBuilder<ColourGrading>& type)
{
    type.Field("m_lookup", &ColourGrading::m_lookup)
        .Field("m_contribution", &ColourGrading::m_contribution)
        .Field("m_volumeBlending", &ColourGrading::m_volumeBlending);
}

void ColourGrading::Override(Texture* lookup, float contribution, float seconds)
{
    m_overrideLookup = lookup;
    m_overrideContribution = contribution;
    // 2 seconds give 0.5 a second; with no time the share jumps to its goal and the speed is 0.
    m_overrideSpeed = seconds > 0.0f ? 1.0f / seconds : 0.0f;
    if (seconds <= 0.0f)
        m_overrideShare = 1.0f;
}

// The override's lookup stays set, as it is still seen while it fades.
void ColourGrading::EndOverride(float seconds)
{
    m_overrideSpeed = seconds > 0.0f ? -1.0f / seconds : 0.0f;
    if (seconds <= 0.0f)
        m_overrideShare = 0.0f;
}

void ColourGrading::OnUpdate()
{
    m_overrideShare = Clamp01(m_overrideShare + m_overrideSpeed * Time::Delta());
}

void ColourGrading::AddTo(ScreenEffects& effects) const
{
    effects.lookup = m_lookup.get();
    // A contribution of 0.8 at an override share of 0.25 leaves 0.6.
    effects.lookupShare = m_lookup ? m_contribution * (1.0f - m_overrideShare) : 0.0f;
    effects.otherLookup = m_overrideLookup.get();
    effects.otherLookupShare = m_overrideLookup ? m_overrideContribution * m_overrideShare : 0.0f;
}

} // namespace engine
