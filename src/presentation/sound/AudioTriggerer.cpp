/*
 * Small components that pass an event name to Audio, so that clips and controls can start sounds
 * by method name. Those tied to an object hand over their own object as the source, while the menu
 * ones play without any. AudioPlayOnEnable alone keeps state between calls: enabling it sets a
 * flag that the next update uses up.
 */
#include "presentation/sound/AudioTriggerer.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

#include <array>
#include <utility>

namespace
{

/// In the order of GenericSFX.
constexpr std::array<std::string_view, 16> GenericMenuEvents{
    Audio::MenuTransition,
    Audio::OfferIntroSlam,
    Audio::LootBagEnterSweep,
    Audio::WeaponBuildSpin,
    Audio::ResultsScreenStarImpact,
    Audio::GachaPartsGeneric,
    Audio::GachaPrizeGeneric,
    Audio::GachaPremiumCurrency,
    Audio::MapNodeGoalIncrement,
    Audio::DailyRewardBannerDrop,
    Audio::DailyRewardImpact,
    Audio::ChapterUnlockedTitle,
    Audio::ChapterUnlockedBluePrint,
    Audio::ChapterUnlockedPerks,
    Audio::HUBModeUnlock,
    {},
};

} // namespace

void AudioTriggerer::Describe(engine::TypeBuilder<AudioTriggerer>& type)
{
    type.Method("PlayAudio", &AudioTriggerer::PlayAudio).Method("StopAudio", &AudioTriggerer::StopAudio);
}

void AudioTriggerer::PlayAudio(const std::string& event)
{
    Audio::PlaySoundEvent(event, GetObject());
}

void AudioTriggerer::StopAudio(const std::string& event)
{
    Audio::StopSoundEvent(event, GetObject());
}

void AudioTriggerer::PlayAudioIndexed(const std::string& event, int index)
{
    Audio::PlaySoundEventWithIndex(event, index, GetObject());
}

void CompanionAudioTriggerer::Describe(engine::TypeBuilder<CompanionAudioTriggerer>& type)
{
    type.Field("m_companion", &CompanionAudioTriggerer::m_companion)
        .Method("PlayAudio", &CompanionAudioTriggerer::PlayAudio);
}

void CompanionAudioTriggerer::PlayAudio(const std::string& format)
{
    // Without a companion there is nobody to fill in the name, so nothing plays.
    if (m_companion)
        Audio::PlaySoundEvent(m_companion->GetAudioEventString(format), GetObject());
}

void AudioPlayOnEnable::Describe(engine::TypeBuilder<AudioPlayOnEnable>& type)
{
    type.Field("m_audioEffectName", &AudioPlayOnEnable::m_audioEffectName);
}

void AudioPlayOnEnable::OnUpdate()
{
    // The exchange clears the flag as it reads it, so the event plays once for each time the
    // object is enabled and not in every frame.
    if (std::exchange(m_isDue, false))
        Audio::PlaySoundEvent(m_audioEffectName, GetObject());
}

void AudioPlayOnEnable::OnDisable()
{
    // An object switched off before its first update must not keep the request. Otherwise the flag
    // would outlive the disabling.
    m_isDue = false;
    Audio::StopSoundEvent(m_audioEffectName, GetObject());
}

void MenuAudioTrigger::Describe(engine::TypeBuilder<MenuAudioTrigger>& type)
{
    type.Field("m_eventName", &MenuAudioTrigger::m_eventName).Method("PlaySound", &MenuAudioTrigger::PlaySound);
}

void MenuAudioTrigger::PlaySound()
{
    Audio::PlaySoundEvent(m_eventName);
}

void GenericMenuSFX::Describe(engine::TypeBuilder<GenericMenuSFX>& type)
{
    type.Method("TriggerAudio", &GenericMenuSFX::TriggerAudio)
        .Method("TriggerAudioFromPath", &GenericMenuSFX::TriggerAudioFromPath);
}

void GenericMenuSFX::TriggerAudio(GenericSFX sound)
{
    // A negative value turns into a huge size_t, so this one comparison guards both ends of the
    // table. None is the last entry, 15, and passes the check with an empty name.
    if (const auto index = static_cast<size_t>(sound); index < GenericMenuEvents.size())
        Audio::PlaySoundEvent(GenericMenuEvents[index]);
}

void GenericMenuSFX::TriggerAudioFromPath(const std::string& event)
{
    Audio::PlaySoundEvent(event);
}
