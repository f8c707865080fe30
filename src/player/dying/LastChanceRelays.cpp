/*
 * Turns calls that animation clips make by name into sounds and animator flags for the player's
 * struggle. A groan, or the player's reaction to being saved, pauses the breathing and raises a
 * flag; the late update then polls the sound and lets the breathing go on once it has ended. Both
 * relays pause the same breathing, so the player's one also waits for the reaction that the
 * soldier's one starts. The last groan is kept in a static, and the soldier's quips are chosen to
 * suit it.
 */
#include "player/dying/LastChanceRelays.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerAnimation.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"

#include <algorithm>

namespace
{

// Draws again until the result differs from the previous one, then stores it through the reference
// for the next call. With 3 sounds and a previous 1, a drawn 1 is thrown away and 0 or 2 is kept.
// A count of 1 ends after one draw, since there is no other to wait for.
int ChooseAnother(int count, int& previous)
{
    int chosen = 0;
    do
        chosen = engine::Random::Range(0, count);
    while (count > 1 && chosen == previous);
    return previous = chosen;
}

const engine::SceneObject* Player()
{
    return GameContext::Instance()->PlayerAnimation->GetObject();
}

void PauseBreathing(bool pause)
{
    if (InGameAudio* audio = GameContext::Instance()->InGameAudio.get())
        audio->PauseBreathing(pause);
}

} // namespace

// The player

void PlayerLastChanceAnimationEvents::Describe(engine::TypeBuilder<PlayerLastChanceAnimationEvents>& type)
{
    type.Method("PlayStruggleAudio", &PlayerLastChanceAnimationEvents::PlayStruggleAudio)
        .Method("StopStruggleAudio", &PlayerLastChanceAnimationEvents::StopStruggleAudio);
}

void PlayerLastChanceAnimationEvents::PlayStruggleAudio()
{
    const CharacterData* character = CharacterDataManager::Current();
    // While a weapon is saving the player there is no groan, and the breathing is not paused
    // either.
    if (!character || GameContext::Instance()->PlayerLastChance->WeaponIsSaving())
        return;
    PauseBreathing(true);
    const int variant = ChooseAnother(character->m_numLastChanceStruggleSounds, m_prevStruggleAudioIndex);
    Audio::PlaySoundEventWithIndex(Audio::PlayerLastChanceStruggle, variant, Player());
    m_startBreathingAfterStruggleAudio = true;
}

void PlayerLastChanceAnimationEvents::StopStruggleAudio()
{
    Audio::StopSoundEvent(Audio::PlayerLastChanceStruggle, Player());
    m_startBreathingAfterStruggleAudio = false;
}

void PlayerLastChanceAnimationEvents::OnLateUpdate()
{
    // Waiting for the saved reaction too matters when a soldier's rescue cuts the groan short: the
    // groan is then inactive, but breathing must not start over the player's words.
    if (!m_startBreathingAfterStruggleAudio || Audio::IsEventActive(Audio::PlayerLastChanceStruggle, Player()) ||
        Audio::IsEventActive(Audio::PlayerLastChanceSavedReaction, Player()))
        return;
    PauseBreathing(false);
    m_startBreathingAfterStruggleAudio = false;
}

// The soldier

void SoldierLastChanceAnimationEvents::Describe(engine::TypeBuilder<SoldierLastChanceAnimationEvents>& type)
{
    type.Method("SoldierTakedownQuipAudio", &SoldierLastChanceAnimationEvents::SoldierTakedownQuipAudio)
        .Method("PlaySoldierPistolSaveReactionAudio",
                &SoldierLastChanceAnimationEvents::PlaySoldierPistolSaveReactionAudio);
}

std::vector<int> SoldierLastChanceAnimationEvents::ValidTakedownAudioIndices(const HumanCompanionDefinition& soldier)
{
    std::vector<int> valid;
    // Both ends belong to the range, so 2 to 5 gives 2, 3, 4, 5; a lowest above the highest gives
    // none. If clip 3 excludes groan 1 and groan 1 was the last, 2, 4, 5 remain.
    for (int clip = std::max(0, soldier.m_minSaveAudioIndex); clip <= soldier.m_maxSaveAudioIndex; ++clip)
        valid.push_back(clip);
    const int groan = PlayerLastChanceAnimationEvents::PrevStruggleAudioIndex();
    for (const AudioIndexExclusion& exclusion : soldier.m_takedownAudioExclusions)
        if (std::ranges::find(exclusion.m_exclusions, groan) != exclusion.m_exclusions.end())
            std::erase(valid, exclusion.m_clip);
    return valid;
}

void SoldierLastChanceAnimationEvents::SoldierTakedownQuipAudio()
{
    const CompanionBehaviour* companion = GameContext::Instance()->PlayerLastChance->Companion();
    const auto* soldier = companion ? dynamic_cast<const HumanCompanionDefinition*>(companion->Definition()) : nullptr;
    const std::vector<int> valid = soldier ? ValidTakedownAudioIndices(*soldier) : std::vector<int>();
    // Also covers no companion and one that is not human, so soldier is not null below.
    if (valid.empty())
        return;
    int quip = 0;
    do
        quip = valid[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(valid.size())))];
    while (valid.size() > 1 && quip == m_prevTakedownQuipIndex);
    m_prevTakedownQuipIndex = quip;
    const std::string event = StringUtils::Format(Audio::SoldierSave, soldier->m_soldierIndex);
    Audio::PlaySoundEventWithIndex(Audio::AudioEventString{event}, quip, GetObject());
}

void SoldierLastChanceAnimationEvents::PlaySoldierPistolSaveReactionAudio()
{
    const CharacterData* character = CharacterDataManager::Current();
    if (!character)
        return;
    PauseBreathing(true);
    // At a probability of 0.3, a draw of 0.3 or more leaves the player silent.
    if (engine::Random::Value() >= character->m_savedReactionProbability)
        return;
    // The groan has to stop first, or both would sound from the player at once.
    Audio::StopSoundEvent(Audio::PlayerLastChanceStruggle, Player());
    const int variant = ChooseAnother(character->m_numLastChancePistolReactSounds, m_prevSoldierSaveReactionAudioIndex);
    Audio::PlaySoundEventWithIndex(Audio::PlayerLastChanceSavedReaction, variant, Player());
    m_startBreathingAfterPistolSave = true;
}

void SoldierLastChanceAnimationEvents::OnLateUpdate()
{
    if (!m_startBreathingAfterPistolSave || Audio::IsEventActive(Audio::PlayerLastChanceSavedReaction, Player()))
        return;
    PauseBreathing(false);
    m_startBreathingAfterPistolSave = false;
}

// Tapping

void StruggleAnimator::Describe(engine::TypeBuilder<StruggleAnimator>& type)
{
    type.Method("Fight", &StruggleAnimator::Fight).Method("NewEvent", &StruggleAnimator::NewEvent);
}

void StruggleAnimator::OnCreate()
{
    m_anim = GetComponent<engine::Animator>();
}

void StruggleAnimator::Fight(bool tapFight)
{
    m_anim->SetBool("fightOff", tapFight);
}
