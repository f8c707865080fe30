/*
 * Moves the mixer to the mix that a record names, and logs a warning when the mixer does not take
 * it.
 */
#include "engine/sound/SoundSnapshot.h"

#include "engine/log/Log.h"
#include "engine/sound/Sound.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void SoundSnapshot::Describe(TypeBuilder<SoundSnapshot>& type)
{
    type.Field("family", &SoundSnapshot::m_family).Field("name", &SoundSnapshot::m_name);
}

void SoundSnapshot::MoveTo(float seconds) const
{
    // An empty name does nothing and warns of nothing.
    if (Given() && !Sound::Mixer().MoveTo(m_family, m_name, seconds))
        Log::Warning("The mixer has no snapshot " + m_family + "/" + m_name);
}

} // namespace engine
