#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>

namespace engine
{
class Graphic;
class Slider;
} // namespace engine

/// How loud the music or the effects are: a slider, and a button that mutes.
class AudioControlUI : public engine::Component
{
    ENGINE_TYPE(AudioControlUI, engine::Component)

public:
    enum class AudioType : int32_t
    {
        Music,
        SFX,
    };
    ENUM_NAMES_IN_CLASS(AudioType, Music, SFX)

    bool Muted() const;
    float Volume() const; // 0 to 1
    void SetVolume(float volume);

    /// Shows what the profile says.
    void RefreshUI();

    // For the controls
    void ToggleOnClick();
    void MusicVolumeChanged(float vol);
    void PlayVolumeChangeAudio();

private:
    engine::Graphic* SliderFillImage();

    AudioType m_audioType = AudioType::Music;
    engine::Ref<engine::SceneObject> m_muteIcon; // shown while muted
    engine::Ref<engine::Slider> m_slider;
    engine::Ref<engine::Graphic> m_sliderFillImage; // empty: the slider's own
};
