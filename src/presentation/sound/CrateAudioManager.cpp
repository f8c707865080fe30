/*
 * Finds the sound of a crate item in a list of entries, each with one event for several item
 * types, and plays it on the target.
 */
#include "presentation/sound/CrateAudioManager.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

#include <algorithm>

void CrateAudioManager::AudioEntry::Describe(engine::TypeBuilder<AudioEntry>& type)
{
    type.Field("m_audioId", &AudioEntry::m_audioId).Field("m_types", &AudioEntry::m_types);
}

void CrateAudioManager::Describe(engine::TypeBuilder<CrateAudioManager>& type)
{
    type.Field("m_audioEntries", &CrateAudioManager::m_audioEntries);
}

void CrateAudioManager::PlayAudio(CrateItem item, const engine::SceneObject& target) const
{
    Audio::PlaySoundEvent(GetAudioID(item), &target); // nothing for an empty one
}

std::string CrateAudioManager::GetAudioID(CrateItem item) const
{
    // The first entry that lists the item wins, so an item named in two entries never reaches the
    // second.
    const auto entry = std::ranges::find_if(
        m_audioEntries, [item](const AudioEntry& known) { return std::ranges::count(known.m_types, item) > 0; });
    if (entry != m_audioEntries.end())
        return entry->m_audioId;
    engine::Log::Plain("CrateAudioManager: Couldn't find audo " + base::EnumToText(item));
    return {};
}
