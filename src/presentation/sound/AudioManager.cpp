/*
 * Passes volumes and pitches to the sound mixer and brings sound prefabs into the scene. Neither
 * volume nor pitch is kept here: the getters read the mixer back, so it alone holds the current
 * state. Level sounds go through LoadForRun, which notes each prefab and its unload name in two
 * lists, and RemoveGameSFXComponents empties both.
 */
#include "presentation/sound/AudioManager.h"

#include "engine/objects/Objects.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundManager.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

void AudioManager::Describe(engine::TypeBuilder<AudioManager>& type)
{
    type.Field("m_musicParent", &AudioManager::m_musicParent).Field("m_sfxParent", &AudioManager::m_sfxParent);
}

void AudioManager::OnStart()
{
    if (const auto game = GameContext::Instance(); game && game->UIManager)
        game->UIManager->OnPhaseChangeEnd.Add(this, &AudioManager::OnPhaseChangeEnd);
}

void AudioManager::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view)
{
    if (phase == Constants::MenuPhaseName && !booting)
        Audio::StopSoundEvent(Audio::LoadMenuMusic);
}

// Volume and pitch

float AudioManager::VolumeToDB(float linear)
{
    constexpr float Silence = -144.0f;
    // Zero has no finite logarithm, so it gets a fixed floor. Otherwise 1 gives 0 dB and 0.5 about
    // -6 dB; a negative volume would give NaN.
    return linear == 0.0f ? Silence : 20.0f * std::log10(linear);
}

float AudioManager::DBToVolume(float decibels)
{
    return std::pow(10.0f, decibels / 20.0f);
}

void AudioManager::SetVolume(std::string_view value, float volume)
{
    engine::Sound::Mixer().SetValue(value, VolumeToDB(volume));
}

float AudioManager::GetVolume(std::string_view value)
{
    // A value that the mixer does not know counts as 0 dB, which is full volume. A muted one comes
    // back as about 0.00000006, so don't compare it with zero.
    return DBToVolume(engine::Sound::Mixer().Value(value).value_or(0.0f));
}

void AudioManager::SetSFXPitch(float pitch)
{
    engine::Sound::Mixer().SetValue("sfxPitch", pitch);
}

void AudioManager::SetPitch(float pitch)
{
    engine::Sound::Mixer().SetValue("Pitch", pitch);
}

float AudioManager::GetPitch() const
{
    return engine::Sound::Mixer().Value("Pitch").value_or(1.0f);
}

// Sounds that come and go

engine::SceneObject* AudioManager::AddPrefab(const SceneObject& prefab, SceneObject* parent)
{
    SceneObject* const audio = engine::Instantiate(prefab, parent);
    audio->SetName(prefab.Name());
    return audio;
}

void AudioManager::RemoveAudio(SceneObject* audio)
{
    engine::Destroy(audio);
}

bool AudioManager::HasAmbientSFX(const SceneObject& prefab) const
{
    return std::ranges::count(m_sfxPrefabs, &prefab, &engine::Ref<const SceneObject>::get) > 0;
}

engine::SceneObject* AudioManager::LoadForRun(const SceneObject& prefab, std::string_view path)
{
    SceneObject* const audio = engine::Instantiate(prefab);
    m_sfxUnloadList.push_back(std::string(path) + "_" + prefab.Name());
    m_sfxPrefabs.emplace_back(&prefab);
    if (engine::SoundManager* const sounds = engine::SoundManager::Instance())
        sounds->Load(*audio, path);
    return audio;
}

void AudioManager::RemoveGameSFXComponents()
{
    m_sfxPrefabs.clear();
    // The exchange empties the member before the first unload, so a second call finds nothing
    // left. A prefab loaded twice is listed, and unloaded, twice.
    for (const std::string& name : std::exchange(m_sfxUnloadList, {}))
        if (engine::SoundManager* const sounds = engine::SoundManager::Instance())
            sounds->Unload(name);
}
