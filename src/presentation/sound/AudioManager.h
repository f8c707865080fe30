#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

/// Turns the game's sound up, down, off and slow, and brings in the sounds of menus and levels.
class AudioManager : public engine::Component
{
    ENGINE_TYPE(AudioManager, engine::Component)

public:
    using SceneObject = engine::SceneObject;

    static float VolumeToDB(float linear);
    static float DBToVolume(float decibels);

    // From 0 to 1
    void SetMusicVolume(float volume) { SetVolume("musicVol", volume); }
    float GetMusicVolume() const { return GetVolume("musicVol"); }
    void SetSFXVolume(float volume) { SetVolume("sfxVol", volume); }
    float GetSFXVolume() const { return GetVolume("sfxVol"); }
    void MuteMusic(bool mute) { SetMusicVolume(mute ? 0.0f : 1.0f); }
    void MuteSFX(bool mute) { SetSFXVolume(mute ? 0.0f : 1.0f); }

    // 1 is as recorded.
    void SetSFXPitch(float pitch);
    void SetPitch(float pitch);
    float GetPitch() const;

    // Templates with sounds. The copies keep the template's name.
    SceneObject* AddPrefab(const SceneObject& prefab, SceneObject* parent);
    SceneObject* AddMusic(const SceneObject& prefab) { return AddPrefab(prefab, m_musicParent.get()); }
    SceneObject* AddSFX(const SceneObject& prefab) { return AddPrefab(prefab, m_sfxParent.get()); }
    void RemoveAudio(SceneObject* audio);

    // Sounds of a level, until RemoveGameSFXComponents
    SceneObject* AddAmbientSFX(const SceneObject& prefab) { return LoadForRun(prefab, ENVIRONMENT_SFX_PATH); }
    SceneObject* AddFootstepSFX(const SceneObject& prefab) { return LoadForRun(prefab, FOOTSTEP_SFX_PATH); }
    bool HasAmbientSFX(const SceneObject& prefab) const;
    void RemoveGameSFXComponents();

protected:
    void OnStart() override;

private:
    static constexpr std::string_view FOOTSTEP_SFX_PATH = "Audio_SoundFX_Footstep";
    static constexpr std::string_view ENVIRONMENT_SFX_PATH = "Audio_SoundFX_Environment";

    static void SetVolume(std::string_view value, float volume);
    static float GetVolume(std::string_view value);
    SceneObject* LoadForRun(const SceneObject& prefab, std::string_view path);
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view scene);

    engine::Ref<SceneObject> m_musicParent;
    engine::Ref<SceneObject> m_sfxParent;
    std::vector<std::string> m_sfxUnloadList;
    std::vector<engine::Ref<const SceneObject>> m_sfxPrefabs; // of which these are copies; names may be alike
};
