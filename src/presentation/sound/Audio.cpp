/*
 * Turns requests by event name into posts to the engine's Sound, and puts the profile's mute flags
 * and volumes into effect through the AudioManager. Most play calls end in the simplest
 * PlaySoundEvent, which drops empty names, and some then post a seek or a switch. A mute toggle
 * goes to the profile first and to the manager after. The star counter is the only state kept
 * here.
 */
#include "presentation/sound/Audio.h"

#include "content/SoundDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/routines/Routine.h"
#include "engine/sound/SoundEventList.h"
#include "engine/sound/SoundManager.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"

#include <algorithm>

using engine::Sound;
using engine::SoundAction;

namespace
{

// Flips the stored flag and flushes at once, then returns the new value, which callers apply and
// pass on.
bool Toggle(std::string_view key)
{
    const bool muted = !Game::Profile().GetValue(key).ToBoolean();
    Game::Profile().SetValue(key, muted);
    Game::Profile().Flush();
    return muted;
}

} // namespace

// Playing

void Audio::PlaySoundEvent(std::string_view event, const SceneObject* object)
{
    if (!event.empty())
        Sound::Post(event, SoundAction::Play, object);
}

void Audio::PlaySoundEvent(std::string_view event, const SceneObject* object, float time)
{
    PlaySoundEvent(event, object);
    // Posted after Play, so that the seek meets the event just started.
    Sound::Post(event, SoundAction::Seek, object, time);
}

void Audio::PlaySoundEvent(const SoundDefinition& sound, const SceneObject* object)
{
    PlaySoundEvent(sound.m_eventName, object);
}

void Audio::PlaySoundVariant(std::string_view event, std::string_view variant, const SceneObject* object)
{
    PlaySoundEvent(event, object);
    Sound::Post(event, SoundAction::SetSwitch, object, variant);
}

void Audio::StopSoundEvent(std::string_view event, const SceneObject* object)
{
    Sound::Post(event, SoundAction::Stop, object);
}

void Audio::StopSoundEvent(const SoundDefinition& sound, const SceneObject* object)
{
    StopSoundEvent(sound.m_eventName, object);
}

void Audio::PauseSoundEvent(std::string_view event, bool pause, const SceneObject* object)
{
    // A mixer group takes precedence and the object is then ignored: SoundFX/Environment is looked
    // up as Audio/SoundFX/Environment.
    if (const auto group = Sound::Mixer().FindGroup("Audio/" + std::string(event)))
        return Sound::System().PauseGroup(*group, pause);
    Sound::Post(event, pause ? SoundAction::Pause : SoundAction::Resume, object);
}

void Audio::AdvanceEvent(std::string_view event, const SceneObject* object)
{
    Sound::Post(event, SoundAction::AdvanceSequence, object);
}

void Audio::PlaySoundEventWithIndex(std::string_view event, int index, const SceneObject* object)
{
    // Index 2 selects the switch named switch2; nothing is started.
    Sound::Post(event, SoundAction::SetSwitch, object, "switch" + std::to_string(index));
}

void Audio::PlaySoundEventWithIndex(AudioEventString event, int index, const SceneObject* object)
{
    // Covers both calls below, since the overload that sets the switch has no check for an empty
    // name.
    if (event.EventString.empty())
        return;
    PlaySoundEvent(event.EventString, object);
    PlaySoundEventWithIndex(event.EventString, index, object);
}

void Audio::PlaySoundEventWithIndex(const SoundDefinition& sound, int index, const SceneObject* object)
{
    // The wrapper picks the overload that plays; the bare name would only set the switch.
    PlaySoundEventWithIndex(AudioEventString{sound.m_eventName}, index, object);
}

bool Audio::TryPlaySoundEvent(std::string_view event, const SceneObject* object)
{
    return DoesEventExist(event) && Sound::Post(event, SoundAction::Play, object);
}

bool Audio::DoesEventExist(std::string_view event)
{
    // IsValid comes first, so without a SoundManager neither lookup is made. Position 0 does not
    // count as found.
    return IsValid() && (engine::SoundEventList::PositionOf(event) > 0 || Sound::System().Knows(event));
}

bool Audio::IsEventActive(std::string_view event, const SceneObject* object)
{
    return Sound::IsActive(event, object);
}

bool Audio::IsValid()
{
    return engine::SoundManager::Instance() != nullptr;
}

void Audio::PlayWeaponSelect(const WeaponDefinition& weapon)
{
    PlaySoundEvent(StringUtils::Format(WeaponSelectFormat, weapon.Name()));
}

void Audio::PlayWeaponSingleShot(const WeaponDefinition& weapon, const WeaponSkinData* skin)
{
    const std::string event = StringUtils::Format(WeaponAudioPrefabPathFormat, weapon.Name());
    // Skin 3 of a weapon named Rifle tries SFX/WeaponShot/Rifle_3, then falls back to
    // SFX/WeaponShot/Rifle.
    if (!skin || !TryPlaySoundEvent(event + "_" + std::to_string(skin->m_id)))
        PlaySoundEvent(event);
}

void Audio::SetSFXPitch(float pitch)
{
    if (const auto manager = GameContext::Instance()->AudioManager)
        manager->SetSFXPitch(pitch);
}

// The event is taken by value because the coroutine outlives the call. A duration of 0.9 with an
// interval of 0.4 plays at 0, 0.4 and 0.8. The interval must be above zero, or the loop never
// ends.
engine::Routine Audio::LoopAudio(std::string event, float duration, float interval)
{
    for (float passed = 0.0f; passed < duration; passed += interval)
    {
        PlaySoundEvent(event);
        co_await engine::Seconds(interval);
    }
}

std::string Audio::GetStarImpact()
{
    constexpr int Last = 5;
    // Counts before use, so the first star after a reset gets 1; from the fifth on the number
    // stays 5.
    return std::string(ResultsScreenStarImpact) + std::to_string(std::min(++m_numStarImpacts, Last));
}

// Silence

void Audio::MuteMusic(bool mute)
{
    const auto manager = GameContext::Instance()->AudioManager;
    if (!manager)
        return;
    manager->MuteMusic(mute);
    // Unmuting also sets the volume again from the profile.
    if (!mute)
        manager->SetMusicVolume(Game::Profile().GetValue(ProfileKeys::MusicVolume));
}

void Audio::MuteSFX(bool mute)
{
    const auto manager = GameContext::Instance()->AudioManager;
    if (!manager)
        return;
    manager->MuteSFX(mute);
    if (!mute)
        manager->SetSFXVolume(Game::Profile().GetValue(ProfileKeys::SFXVolume));
}

void Audio::MuteAll(bool mute)
{
    MuteMusic(mute);
    MuteSFX(mute);
}

void Audio::MuteMusicFromProfile()
{
    MuteMusic(Game::Profile().GetValue(ProfileKeys::MusicMuted));
}

void Audio::MuteSFXFromProfile()
{
    MuteSFX(Game::Profile().GetValue(ProfileKeys::SFXMuted));
}

void Audio::ApplyCurrentMuteSettings()
{
    MuteMusicFromProfile();
    MuteSFXFromProfile();
}

bool Audio::ToggleMuteMusic()
{
    // The profile is written first, so the choice is kept even when there is no AudioManager to
    // apply it.
    const bool muted = Toggle(ProfileKeys::MusicMuted);
    MuteMusic(muted);
    return muted;
}

bool Audio::ToggleMuteSFX()
{
    const bool muted = Toggle(ProfileKeys::SFXMuted);
    MuteSFX(muted);
    return muted;
}
