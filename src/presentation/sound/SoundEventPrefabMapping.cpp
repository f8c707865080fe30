/*
 * Turns the mappings of an asset into a dictionary from event names to prefabs in the level audio
 * bundle. It is filled after loading, and GetDictionary fills it if it is still empty.
 */
#include "presentation/sound/SoundEventPrefabMapping.h"

#include "content/AssetNames.h"
#include "engine/types/TypeBuilder.h"

void SoundEventPrefabMapping::SoundEventMapping::Describe(engine::TypeBuilder<SoundEventMapping>& type)
{
    type.Field("Event", &SoundEventMapping::Event).Field("AudioResource", &SoundEventMapping::AudioResource);
}

void SoundEventPrefabMapping::Describe(engine::TypeBuilder<SoundEventPrefabMapping>& type)
{
    type.Field("EventMappings", &SoundEventPrefabMapping::EventMappings);
}

SoundEventPrefabMapping::Dictionary& SoundEventPrefabMapping::GetDictionary()
{
    if (m_dict.empty())
        FillDictionary();
    return m_dict;
}

void SoundEventPrefabMapping::FillDictionary()
{
    m_dict.clear();
    // try_emplace leaves an existing entry alone, which is why the first mapping of an event wins.
    for (const auto& [event, resource] : EventMappings)
        m_dict.try_emplace(event, BundledObject::CreateFromPath<PrefabResource>(
                                      std::string(Constants::LevelAudioAssetBundle), resource.ResourcePath));
}
