/*
 * Adds gain and linear colour to the screen effects while switched on, and tells listeners of each
 * switch.
 */
#include "engine/picture/effects/NightVision.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void NightVision::Describe(TypeBuilder<NightVision>& type)
{
    type.Field("m_gain", &NightVision::m_gain)
        .Field("m_colour", &NightVision::m_colour)
        .Method("SetOn", &NightVision::SetOn);
}

void NightVision::SetOn(bool on)
{
    if (m_on == on)
        return;
    // Stored before the event, so listeners that ask IsOn get the new state.
    m_on = on;
    OnSwitched.Raise(on);
}

void NightVision::AddTo(ScreenEffects& effects) const
{
    if (!m_on)
        return;
    effects.nightVisionGain = m_gain;
    effects.nightVisionColour = m_colour.Linear();
}

} // namespace engine
