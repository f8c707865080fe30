#pragma once

#include "base/StandIn.h"
#include "engine/sound/Sound.h"

#include <string>
#include <string_view>

/// The game's sounds by name, and the player's wish for silence.
STAND_IN class Audio
{
public:
    static constexpr std::string_view MenuTransition = "SFX/Screen/Transition";
    static constexpr std::string_view ButtonDefault = "SFX/Button/Press";
    static constexpr std::string_view ButtonPCPurchaseSmall = "SFX/Button/PCPurchaseSmall";
    static constexpr std::string_view ButtonPCPurchaseLarge = "SFX/Button/PCPurchaseLarge";
    static constexpr std::string_view LoadMenuMusic = "Music/MenuLoadLoop";
    static constexpr std::string_view GameChallengeComplete = "SFX/UI/ChallengeComplete";
    static constexpr std::string_view NoAmmoTryFire = "SFX/Weapon/NoAmmoTryFire";
    static constexpr std::string_view Environment = "SoundFX/Environment";
    static constexpr std::string_view StarImpact = "SFX/Results/StarImpact";
    static constexpr std::string_view SettingsVolumeSlider = "SoundFX/Menu/SettingsVolumeSlider";
    static constexpr std::string_view SettingsVolumeSliderMusic = "SoundFX/Menu/SettingsVolumeSliderMusic";

    static void PlaySoundEvent(std::string_view event, const engine::SceneObject* object = nullptr)
    {
        if (!event.empty())
            engine::Sound::Post(event, engine::SoundAction::Play, object);
    }
    static void StopSoundEvent(std::string_view event, const engine::SceneObject* object = nullptr)
    {
        engine::Sound::Post(event, engine::SoundAction::Stop, object);
    }
    /// Chooses the variant of an event that plays.
    static void PlaySoundEventWithIndex(std::string_view event, int index, const engine::SceneObject* object = nullptr)
    {
        engine::Sound::Post(event, engine::SoundAction::SetSwitch, object, "switch" + std::to_string(index));
    }

    static void PauseSoundEvent(std::string_view event, bool pause, const engine::SceneObject* object = nullptr)
    {
        engine::Sound::Post(event, pause ? engine::SoundAction::Pause : engine::SoundAction::Resume, object);
    }

    /// A higher one for each star that follows another, five in all.
    static std::string GetStarImpact();
    static void ResetStarImpact() { m_numStarImpacts = 0; }

    static void MuteMusic(bool mute);
    static void MuteSFX(bool mute);
    /// What the profile says.
    static void ApplyCurrentMuteSettings();
    // The player's wish, remembered at once. They tell whether it is muted now.
    static bool ToggleMuteMusic();
    static bool ToggleMuteSFX();

private:
    static inline int m_numStarImpacts = 0;
};
