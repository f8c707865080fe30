/*
 * Decides when a squad line may be spoken and asks Audio to play it on the player. Game events,
 * dialogue triggers and a try in each active frame all end in PlayAudioEvent. A line by kind must
 * pass its definition's timer and then the shared m_dialogTimer; a line by id has to pass only the
 * shared one. A request that comes too early is dropped, not queued.
 */
#include "presentation/dialogue/InGameDialogueManager.h"

#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerMovement.h"
#include "presentation/dialogue/InGameDialogueTrigger.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"

#include <algorithm>

using engine::TypeBuilder;

void InGameDialogueManager::Timer::Describe(TypeBuilder<Timer>& type)
{
    type.Field("m_duration", &Timer::m_duration)
        .Field("m_variance", &Timer::m_variance)
        .Field("m_currentTime", &Timer::m_currentTime);
}

void InGameDialogueManager::DialogueDefintion::Describe(TypeBuilder<DialogueDefintion>& type)
{
    type.Field("Type", &DialogueDefintion::Type)
        .Field("Timer", &DialogueDefintion::Timer)
        .Field("Enabled", &DialogueDefintion::Enabled);
}

void InGameDialogueManager::Describe(TypeBuilder<InGameDialogueManager>& type)
{
    type.Field("m_dialogTimer", &InGameDialogueManager::m_dialogTimer)
        .Field("m_dialogueDefintions", &InGameDialogueManager::m_dialogueDefintions);
}

void InGameDialogueManager::Timer::Reset()
{
    // Draws a new wait around the duration: 10 seconds with a variance of 2 gives between 8 and
    // 12.
    m_currentTime = m_duration + RNGUtils::Range(-m_variance, m_variance);
}

void InGameDialogueManager::Timer::Process()
{
    Utils::UpdateTimer(m_currentTime, engine::Time::Delta());
}

void InGameDialogueManager::OnStart()
{
    const auto game = GameContext::Instance();
    game->PlayerDeath->OnPlayerDeath.Add(this, [this](auto...) { PlayAudioEvent(AudioType::Death); });
    game->PlayerMovement->OnPlayerStumble.Add(this, [this](auto...) { PlayAudioEvent(AudioType::Stumble); });
    HumanCompanionBehaviour::OnAttack.Add(this, [this] { PlayAudioEvent(AudioType::Combat); });
    InGameDialogueTrigger::OnEventFired.Add(this, [this](const std::string& id) { PlayAudioEvent(id); });
    // Starts each kind with a full wait, so none of them is due in the first frame.
    for (DialogueDefintion& definition : m_dialogueDefintions)
        definition.Timer.Reset();
}

void InGameDialogueManager::OnUpdate()
{
    // The timers stand still while the player is not active. Lines asked for by events do not pass
    // through here, so a death can still be spoken.
    if (!Utils::IsPlayerActive())
        return;
    m_dialogTimer.Process();
    for (DialogueDefintion& definition : m_dialogueDefintions)
        definition.Timer.Process();
    // Tried in each frame; the timers alone space these lines out.
    PlayAudioEvent(AudioType::General);
}

InGameDialogueManager::DialogueDefintion* InGameDialogueManager::GetDialogueDefintion(AudioType type)
{
    const auto found = std::ranges::find(m_dialogueDefintions, type, &DialogueDefintion::Type);
    return found == m_dialogueDefintions.end() ? nullptr : &*found;
}

bool InGameDialogueManager::PlayAudioEvent(AudioType type)
{
    DialogueDefintion* definition = GetDialogueDefintion(type);
    // The call that speaks must stay last, because it plays the sound and resets the shared timer.
    // If the shared timer refuses, this kind's own timer is left as it was, so the kind can be
    // tried again as soon as the other has run out.
    if (!definition || !definition->Enabled || definition->Timer.TimerActive() ||
        !PlayAudioEvent(base::EnumToText(type)))
        return false;
    definition->Timer.Reset();
    return true;
}

bool InGameDialogueManager::PlayAudioEvent(std::string_view id)
{
    constexpr std::string_view DialoguePrefix = "SFX/InGameDialogue/";
    if (m_dialogTimer.TimerActive())
        return false;
    // The id completes the event name: Combat becomes SFX/InGameDialogue/Combat.
    Audio::PlaySoundEvent(std::string(DialoguePrefix) + std::string(id),
                          GameContext::Instance()->PlayerMovement->GetObject());
    m_dialogTimer.Reset();
    return true;
}
