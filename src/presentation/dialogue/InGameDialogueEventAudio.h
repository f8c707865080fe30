#pragma once

#include "content/bundles/ResourcesObject.h"
#include "presentation/dialogue/InGameDialogueManager.h"

namespace engine
{
class RandomClips;
}
class LevelDefinition;

/// Gives the squad's lines the voices of those who run along. What nobody of them says is not said in this run.
class InGameDialogueEventAudio : public engine::Component
{
    ENGINE_TYPE(InGameDialogueEventAudio, engine::Component)

public:
    struct EventAudioComponent
    {
        ENGINE_RECORD(EventAudioComponent)

        struct DialogAudioSet
        {
            ENGINE_RECORD(DialogAudioSet)

            std::vector<ResourcesObject> AudioResources; // in level_audio
        };

        InGameDialogueManager::AudioType Type = InGameDialogueManager::AudioType::General;
        engine::Ref<engine::RandomClips> AudioComponent;
        std::vector<DialogAudioSet> AudioResources; // for each soldier, by index
    };

protected:
    void OnStart() override;

private:
    void OnLevelLoaded(const LevelDefinition& level);
    /// The lines of one soldier.
    void RegistorSet(int index);
    static void ApendAudioSet(engine::RandomClips& component, const EventAudioComponent::DialogAudioSet& set);

    engine::Ref<InGameDialogueManager> m_dialogueManager;
    std::vector<EventAudioComponent> m_eventAudio;
};
