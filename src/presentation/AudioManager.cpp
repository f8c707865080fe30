/*
 * Turns a linear volume into decibels, so 0.1 becomes -20; zero has no finite logarithm and gets a
 * fixed floor.
 */
#include "presentation/AudioManager.h"

#include "engine/sound/Sound.h"

#include <cmath>

void AudioManager::SetVolume(std::string_view value, float volume)
{
    constexpr float Silence = -144.0f; // decibels
    engine::Sound::Mixer().SetValue(value, volume == 0.0f ? Silence : 20.0f * std::log10(volume));
}
