/*
 * Numbers the star sounds and carries out the mute settings. The profile keeps the player's wish
 * and the AudioManager acts on it: a toggle saves the new value first and applies it afterwards,
 * so it is kept even if there is no manager.
 */
#include "presentation/Audio.h"

#include "game/GameContext.h"
#include "presentation/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>

namespace
{

PlayerProfile& Profile()
{
    return *GameContext::Instance()->PlayerProfile;
}

bool Toggle(std::string_view key)
{
    const bool muted = !Profile().GetValue(key).ToBoolean();
    Profile().SetValue(key, muted);
    Profile().Flush();
    return muted;
}

} // namespace

std::string Audio::GetStarImpact()
{
    constexpr int Last = 5;
    // Counts up before reading, so the calls give 1, 2, 3, 4, 5 and then 5 again until
    // ResetStarImpact.
    return std::string(StarImpact) + std::to_string(std::min(++m_numStarImpacts, Last));
}

void Audio::MuteMusic(bool mute)
{
    const auto manager = GameContext::Instance()->AudioManager;
    if (!manager)
        return;
    manager->MuteMusic(mute);
    // The manager unmutes to full volume, so the player's own volume has to be set after that
    // call.
    if (!mute)
        manager->SetMusicVolume(Profile().GetValue(ProfileKeys::MusicVolume));
}

void Audio::MuteSFX(bool mute)
{
    const auto manager = GameContext::Instance()->AudioManager;
    if (!manager)
        return;
    manager->MuteSFX(mute);
    if (!mute)
        manager->SetSFXVolume(Profile().GetValue(ProfileKeys::SFXVolume));
}

void Audio::ApplyCurrentMuteSettings()
{
    MuteMusic(Profile().GetValue(ProfileKeys::MusicMuted));
    MuteSFX(Profile().GetValue(ProfileKeys::SFXMuted));
}

bool Audio::ToggleMuteMusic()
{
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
