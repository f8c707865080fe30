/*
 * Registers the events of its sets while it is enabled. It keeps its own list of them, so that
 * disabling removes exactly what was added, whatever the sets hold by then.
 */
#include "engine/sound/SoundBank.h"

#include "engine/sound/Sound.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void SoundBank::Describe(TypeBuilder<SoundBank>& type)
{
    type.Field("sounds", &SoundBank::m_sounds);
}

void SoundBank::OnEnable()
{
    for (const Ref<SoundSet>& sounds : m_sounds)
        if (sounds)
            m_added.insert(m_added.end(), sounds->GetEvents().begin(), sounds->GetEvents().end());
    for (const auto& event : m_added)
        Sound::System().Add(event);
}

void SoundBank::OnDisable()
{
    for (const auto& event : m_added)
        Sound::System().Remove(event);
    m_added.clear();
}

} // namespace engine
