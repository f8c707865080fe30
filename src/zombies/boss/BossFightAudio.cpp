/*
 * Chooses and plays a spoken line when something happens in the fight. TriggerAudio gives up if
 * the boss is being heard, looks up the dialogue for the trigger, lets GivesWay settle the contest
 * with the last line, and then plays a random line on its speaker. Key, speaker and priority of
 * that line are remembered, because the next trigger is judged against them. Triggers that lose
 * are dropped and not queued.
 */
#include "zombies/boss/BossFightAudio.h"

#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <array>

using engine::SceneObject;

namespace
{

/// None, too, when there are several of that name.
SceneObject* FindInSquad(CompanionName name)
{
    const auto& members = GameContext::Instance()->WorldManager->m_levelSquad->Companions;
    // Empty places in the squad are passed over.
    const auto isIt = [name](const auto& member) { return member && member->Definition()->m_id == name; };
    const auto found = std::ranges::find_if(members, isIt);
    // A count of one proves that the search found something, so the end iterator is never
    // followed.
    return std::ranges::count_if(members, isIt) == 1 ? (*found)->GetObject() : nullptr;
}

SceneObject* SpeakerOf(const BossFightAudio::DialogueData::DialogueLineData& line)
{
    return line.m_companionName == CompanionName::None ? GameContext::Instance()->PlayerMovement->GetObject()
                                                       : FindInSquad(line.m_companionName);
}

} // namespace

void BossFightAudio::DialogueData::DialogueLineData::Describe(engine::TypeBuilder<DialogueLineData>& type)
{
    type.Field("m_audioKeyString", &DialogueLineData::m_audioKeyString)
        .Field("m_companionName", &DialogueLineData::m_companionName);
}

void BossFightAudio::DialogueData::Describe(engine::TypeBuilder<DialogueData>& type)
{
    type.Field("AudioTrigger", &DialogueData::AudioTrigger)
        .Field("Priority", &DialogueData::Priority)
        .Field("Lines", &DialogueData::Lines);
}

void BossFightAudio::Describe(engine::TypeBuilder<BossFightAudio>& type)
{
    type.Field("m_bossModel", &BossFightAudio::m_bossModel).Field("m_dialogues", &BossFightAudio::m_dialogues);
}

bool BossFightAudio::IsPlaybackBlocked() const
{
    // Asked for the boss's own model, so the same events on other objects do not block anything.
    return std::ranges::any_of(std::array{Audio::BossTaunt, Audio::BossWrithe, Audio::BossEntrance},
                               [this](auto event) { return Audio::IsEventActive(event, m_bossModel.get()); });
}

void BossFightAudio::TriggerAudio(BossFightAudioTrigger trigger)
{
    if (IsPlaybackBlocked())
        return;
    const std::string name = base::EnumToText(trigger);
    const DialogueData* dialogue = FindDialogue(trigger);
    if (!dialogue)
    {
        engine::Log::Error("Failed to fing audio trigger in boss find data for " + name);
        return;
    }
    if (!GivesWay(*dialogue, name) || dialogue->Lines.empty())
        return;
    const auto& line = ListUtils::RandomItem(dialogue->Lines);
    // These three belong together: the sound is later looked up by key and speaker, and the
    // priority decides what may cut it short.
    m_lastSpeaker = SpeakerOf(line);
    m_lastLinePlayed = line.m_audioKeyString;
    m_lastLinePriority = dialogue->Priority;
    Audio::PlaySoundEvent(m_lastLinePlayed, m_lastSpeaker.get());
}

/// None, too, when it is not clear which.
const BossFightAudio::DialogueData* BossFightAudio::FindDialogue(BossFightAudioTrigger trigger) const
{
    const auto found = std::ranges::find(m_dialogues, trigger, &DialogueData::AudioTrigger);
    // The search alone would hide a second entry for the same trigger, so the entries are counted
    // as well.
    return std::ranges::count(m_dialogues, trigger, &DialogueData::AudioTrigger) == 1 ? &*found : nullptr;
}

/// Whether the last line is over, or is cut short for this one.
bool BossFightAudio::GivesWay(const DialogueData& dialogue, const std::string& triggerName)
{
    // The key stays set after its line has ended, so the sound system has to be asked whether it
    // is still playing.
    if (m_lastLinePlayed.empty() || !Audio::IsEventActive(m_lastLinePlayed, m_lastSpeaker.get()))
        return true;
    // Equal priority does not cut in: while a line of priority 2 plays, another 2 is rejected and
    // a 3 stops it.
    if (m_lastLinePriority >= dialogue.Priority)
    {
        engine::Log::Plain("Reject " + triggerName + ", " + m_lastLinePlayed + " is playing");
        return false;
    }
    Audio::StopSoundEvent(m_lastLinePlayed, m_lastSpeaker.get());
    engine::Log::Plain("Cancel previously played " + m_lastLinePlayed + ", " + triggerName +
                       " has higher priority of " + std::to_string(dialogue.Priority));
    return true;
}
