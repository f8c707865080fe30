/*
 * Writes music and effects volumes to the mixer; muting is just a volume of 0 and unmuting one of
 * 1, so callers must set the former volume again themselves.
 */
#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <string_view>

/// Turns the game's sound up, down and off.
STAND_IN class AudioManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(AudioManager, engine::Component)

public:
    // From 0 to 1
    void SetMusicVolume(float volume) { SetVolume("musicVol", volume); }
    void SetSFXVolume(float volume) { SetVolume("sfxVol", volume); }
    void MuteMusic(bool mute) { SetMusicVolume(mute ? 0.0f : 1.0f); }
    void MuteSFX(bool mute) { SetSFXVolume(mute ? 0.0f : 1.0f); }

private:
    static void SetVolume(std::string_view value, float volume);
};
