#pragma once

#include "engine/routines/Routine.h"
#include "engine/sound/Sound.h"
#include "presentation/sound/AudioEvents.h"

#include <string>
#include <string_view>

class WeaponDefinition;
struct SoundDefinition;
class WeaponSkinData;

/// The game's sounds by name, and the player's wish for silence. An event without a name, or without content, is
/// silent; one with an object sounds from there.
class Audio : public AudioEvents
{
public:
    using SceneObject = engine::SceneObject;

    static void PlaySoundEvent(std::string_view event, const SceneObject* object = nullptr);
    static void PlaySoundEvent(std::string_view event, const SceneObject* object, float time); // from this second on
    static void PlaySoundEvent(const SoundDefinition& sound, const SceneObject* object = nullptr);
    /// The variant that the event has under this name, else its first.
    static void PlaySoundVariant(std::string_view event, std::string_view variant, const SceneObject* object);
    static void StopSoundEvent(std::string_view event, const SceneObject* object = nullptr);
    static void StopSoundEvent(const SoundDefinition& sound, const SceneObject* object = nullptr);
    /// The name of a group, such as Environment, stands for all that plays in it.
    static void PauseSoundEvent(std::string_view event, bool pause, const SceneObject* object = nullptr);
    /// To the next entry of its sequence.
    static void AdvanceEvent(std::string_view event, const SceneObject* object = nullptr);

    /// Chooses which variant of an event sounds, from 0 to 5. It does not play it.
    static void PlaySoundEventWithIndex(std::string_view event, int index, const SceneObject* object = nullptr);
    // These play that variant.
    static void PlaySoundEventWithIndex(AudioEventString event, int index, const SceneObject* object = nullptr);
    static void PlaySoundEventWithIndex(const SoundDefinition& sound, int index, const SceneObject* object = nullptr);

    /// Only if it is registered. Tells whether it plays.
    static bool TryPlaySoundEvent(std::string_view event, const SceneObject* object = nullptr);
    static bool DoesEventExist(std::string_view event);
    static bool IsEventActive(std::string_view event, const SceneObject* object = nullptr);
    static bool IsValid();

    static void PlayWeaponSelect(const WeaponDefinition& weapon);
    /// As the armory lets it be heard; some skins have a sound of their own.
    static void PlayWeaponSingleShot(const WeaponDefinition& weapon, const WeaponSkinData* skin = nullptr);
    static void SetSFXPitch(float pitch);
    /// Again and again, as long as the intervals fit into the duration; both in seconds.
    static engine::Routine LoopAudio(std::string event, float duration, float interval);

    /// A higher one for each star that follows another, five in all.
    static std::string GetStarImpact();
    static void ResetStarImpact() { m_numStarImpacts = 0; }

    static void MuteMusic(bool mute);
    static void MuteSFX(bool mute);
    static void MuteAll(bool mute);
    // What the profile says.
    static void MuteMusicFromProfile();
    static void MuteSFXFromProfile();
    static void ApplyCurrentMuteSettings();
    // The player's wish, remembered at once. They tell whether it is muted now.
    static bool ToggleMuteMusic();
    static bool ToggleMuteSFX();

private:
    static inline int m_numStarImpacts = 0;
};
