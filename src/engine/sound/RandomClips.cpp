/*
 * Merges the clips of several sets into one event and keeps it registered with the sound system
 * while the component is enabled. m_added holds that event and also tells whether one is
 * registered.
 */
#include "engine/sound/RandomClips.h"

#include "engine/sound/Sound.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void RandomClips::Describe(TypeBuilder<RandomClips>& type)
{
    type.Field("eventName", &RandomClips::m_eventName)
        .Field("group", &RandomClips::m_group)
        .Field("volume", &RandomClips::m_volume)
        .Field("clips", &RandomClips::m_clips);
}

void RandomClips::SetClips(std::vector<Ref<SoundSet>> clips)
{
    m_clips = std::move(clips);
    if (!m_added)
        return;
    // The registered event is constant, so new clips need a new one. The old one must be removed
    // first, since OnEnable overwrites m_added.
    OnDisable();
    OnEnable();
}

void RandomClips::OnEnable()
{
    SoundNode any;
    any.volume = {m_volume, m_volume};
    for (const Ref<SoundSet>& clip : m_clips)
        if (clip)
            any.clips.insert(any.clips.end(), clip->GetClips().begin(), clip->GetClips().end());
    auto event = std::make_shared<SoundEvent>();
    event->name = m_eventName;
    event->group = m_group;
    event->sequence.push_back(std::move(any));
    m_added = std::move(event);
    Sound::System().Add(m_added);
}

void RandomClips::OnDisable()
{
    Sound::System().Remove(m_added);
    m_added = nullptr;
}

} // namespace engine
