#pragma once

#include "base/Enum.h"
#include "content/companions/CompanionName.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <string>
#include <vector>

/// What the player and their squad say during the fight. Nobody talks over the boss, and the more important line wins.
class BossFightAudio : public engine::Component
{
    ENGINE_TYPE(BossFightAudio, engine::Component)

public:
    enum class BossFightAudioTrigger : int32_t
    {
        FailedAbility,
        SuccessfulAbility,
        TimeLeft_1, // the first of the authored alarms, and so on
        TimeLeft_2,
        TimeLeft_3,
        TimeLeft_4,
        TimeLeft_5,
        TimeLeft_6,
        TimeLeft_7,
        TimeLeft_8,
        TimeLeft_9,
        TimeLeft_10,
        TimeLeft_11,
        TimeLeft_12,
        TimeLeft_13,
        TimeLeft_14,
        TimeLeft_15,
        TimeLeft_16,
        TimeLeft_17,
        TimeLeft_18,
        TimeLeft_19,
    };
    ENUM_NAMES_IN_CLASS(BossFightAudioTrigger, FailedAbility, SuccessfulAbility, TimeLeft_1, TimeLeft_2, TimeLeft_3,
                        TimeLeft_4, TimeLeft_5, TimeLeft_6, TimeLeft_7, TimeLeft_8, TimeLeft_9, TimeLeft_10,
                        TimeLeft_11, TimeLeft_12, TimeLeft_13, TimeLeft_14, TimeLeft_15, TimeLeft_16, TimeLeft_17,
                        TimeLeft_18, TimeLeft_19)

    struct DialogueData
    {
        ENGINE_RECORD(DialogueData)

        struct DialogueLineData
        {
            ENGINE_RECORD(DialogueLineData)

            std::string m_audioKeyString;                        // the sound event
            CompanionName m_companionName = CompanionName::None; // who speaks; None: the player
        };

        BossFightAudioTrigger AudioTrigger = BossFightAudioTrigger::FailedAbility;
        int Priority = 0;
        std::vector<DialogueLineData> Lines;
    };

    void TriggerAudio(BossFightAudioTrigger trigger);
    /// The boss makes itself heard.
    bool IsPlaybackBlocked() const;

private:
    const DialogueData* FindDialogue(BossFightAudioTrigger trigger) const;
    bool GivesWay(const DialogueData& dialogue, const std::string& triggerName);

    engine::Ref<engine::SceneObject> m_bossModel;
    std::vector<DialogueData> m_dialogues;
    std::string m_lastLinePlayed;
    engine::Ref<engine::SceneObject> m_lastSpeaker;
    int m_lastLinePriority = 0;
};
