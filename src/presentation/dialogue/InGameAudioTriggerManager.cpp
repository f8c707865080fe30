/*
 * Turns the player's entry into a trigger volume into a spoken line. It starts listening for
 * triggers once the world has loaded, draws one line by weight, finds who says it and plays it
 * there. If a sound mix is given, a coroutine holds that mix until the line is over.
 */
#include "presentation/dialogue/InGameAudioTriggerManager.h"

#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "presentation/dialogue/InGameAudioTrigger.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"

using engine::SceneObject;

namespace
{

constexpr float MixTransitionTime = 0.5f; // seconds

// Gives null, after logging which of the two reasons applies, if the squad is missing or empty or
// the companion isn't in it. The line is then dropped.
SceneObject* FindInSquad(const InGameAudioTriggerDefinition& line)
{
    const Squad* squad = GameContext::Instance()->WorldManager->m_levelSquad.get();
    const bool hasMembers = squad && !squad->IsEmpty();
    if (hasMembers)
        for (const auto& member : squad->Companions)
            if (member && member->Definition()->m_id == line.m_companion)
                return member->GetObject();
    engine::Log::Error("Could not play companion audio event " + line.m_audioEvent +
                       (hasMembers ? " as companion " + base::EnumToText(line.m_companion) + " could not be found."
                                   : " as level squad is empty or null"));
    return nullptr;
}

} // namespace

void InGameAudioTriggerManager::OnStart()
{
    WorldManager::WorldManagerLoaded.Add(this, &InGameAudioTriggerManager::OnWorldManagerLoaded);
}

void InGameAudioTriggerManager::OnWorldManagerLoaded()
{
    // Listens for one load only, so OnTrigger isn't added again by a later one.
    WorldManager::WorldManagerLoaded.Remove(this, &InGameAudioTriggerManager::OnWorldManagerLoaded);
    // Set before listening to triggers, as OnTrigger uses it unchecked.
    m_inGameAudio = GameContext::Instance()->InGameAudio;
    InGameAudioTrigger::OnTrigger.Add(this, &InGameAudioTriggerManager::OnTrigger);
}

void InGameAudioTriggerManager::OnTrigger(const InGameAudioTrigger& trigger)
{
    const InGameAudioTriggerData& data = trigger.m_data;
    const InGameAudioTriggerDefinition* line = GetRandomWeightedItem(data.m_clips);
    if (!line)
    {
        engine::Log::Error("Could not play audio clip as InGameAudioTriggerZone has no clips defined!");
        return;
    }
    SceneObject* speaker = line->m_playMode == InGameAudioTriggerDefinition::Mode::Player
                               ? GameContext::Instance()->WorldManager->m_playerPhysics.get()
                               : FindInSquad(*line);
    if (!speaker)
        return;
    const engine::SoundSnapshot mix =
        data.m_useDefaultAudioSnapshot ? m_inGameAudio->InGameQuipSnapshot() : data.m_audioSnapshot;
    if (mix.Given())
        StartRoutine(SayInMix(line->m_audioEvent, speaker, mix));
    else
        Audio::PlaySoundEvent(line->m_audioEvent, speaker);
}

// The text and the mix are taken by value, since the routine runs on after OnTrigger has returned.
engine::Routine InGameAudioTriggerManager::SayInMix(std::string event, engine::Ref<SceneObject> speaker,
                                                    engine::SoundSnapshot mix)
{
    mix.MoveTo(MixTransitionTime);
    Audio::PlaySoundEvent(event, speaker.get());
    // Asks again each frame, so the mix lasts as long as the line does, whatever its length.
    while (Audio::IsEventActive(event, speaker.get()))
        co_await engine::NextFrame();
    m_inGameAudio->DefaultSfxSnapShot().MoveTo(MixTransitionTime);
}
