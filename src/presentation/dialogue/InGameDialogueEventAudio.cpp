/*
 * Fills the dialogue sound components with the lines of the soldiers in the squad, and switches
 * off the kinds of line that end up without a clip. OnStart only subscribes; the work waits for
 * OnLevelLoaded, which reads the squad from the world manager's level header. A soldier's index
 * picks one set of each kind, whose clips are added to that kind's component.
 */
#include "presentation/dialogue/InGameDialogueEventAudio.h"

#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/sound/RandomClips.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

using engine::TypeBuilder;

void InGameDialogueEventAudio::EventAudioComponent::DialogAudioSet::Describe(TypeBuilder<DialogAudioSet>& type)
{
    type.Field("AudioResources", &DialogAudioSet::AudioResources);
}

void InGameDialogueEventAudio::EventAudioComponent::Describe(TypeBuilder<EventAudioComponent>& type)
{
    type.Field("Type", &EventAudioComponent::Type)
        .Field("AudioComponent", &EventAudioComponent::AudioComponent)
        .Field("AudioResources", &EventAudioComponent::AudioResources);
}

void InGameDialogueEventAudio::Describe(TypeBuilder<InGameDialogueEventAudio>& type)
{
    type.Field("m_dialogueManager", &InGameDialogueEventAudio::m_dialogueManager)
        .Field("m_eventAudio", &InGameDialogueEventAudio::m_eventAudio);
}

void InGameDialogueEventAudio::OnStart()
{
    GameContext::Instance()->WorldManager->OnLevelLoaded.Add(this, &InGameDialogueEventAudio::OnLevelLoaded);
}

void InGameDialogueEventAudio::OnLevelLoaded(const LevelDefinition&)
{
    const auto& header = GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    // The soldier index counts from 1 and the sets from 0: soldier 3 reads AudioResources[2],
    // while 0 becomes -1 and is turned away in RegistorSet.
    for (const CompanionDefinition* member : header->m_levelSquadData.CompanionDefinitions())
        if (const auto* soldier = dynamic_cast<const HumanCompanionDefinition*>(member))
            RegistorSet(soldier->m_soldierIndex - 1);
    // Must follow the loop above, since a component counts as silent only after the whole squad
    // has added its clips.
    for (const EventAudioComponent& audio : m_eventAudio)
        if (auto* definition = m_dialogueManager->GetDialogueDefintion(audio.Type);
            definition && audio.AudioComponent->Clips().empty())
            definition->Enabled = false;
}

void InGameDialogueEventAudio::RegistorSet(int index)
{
    for (const EventAudioComponent& audio : m_eventAudio)
        if (index >= 0 && std::cmp_less(index, audio.AudioResources.size()))
            ApendAudioSet(*audio.AudioComponent, audio.AudioResources[static_cast<size_t>(index)]);
}

void InGameDialogueEventAudio::ApendAudioSet(engine::RandomClips& component,
                                             const EventAudioComponent::DialogAudioSet& set)
{
    // Adds to a copy and then sets the whole list, so the clips of soldiers registered earlier
    // stay. Lines that are invalid or fail to load are left out, not stored as null.
    auto clips = component.Clips();
    for (const ResourcesObject& line : set.AudioResources)
        if (line.IsValid())
            if (auto* clip = AssetBundleManager::Instance()->LoadAsset<engine::SoundSet>(
                    Constants::LevelAudioAssetBundle, line.ResourcePath))
                clips.emplace_back(clip);
    component.SetClips(std::move(clips));
}
