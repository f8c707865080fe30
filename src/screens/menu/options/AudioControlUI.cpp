/*
 * Ties one slider and one mute button to either the music or the effects, chosen by m_audioType.
 * The profile holds the truth: controls write to it, directly or through Audio, and RefreshUI then
 * reads it back into the widgets. Volume and mute are kept apart, so muting leaves the stored
 * volume as it was.
 */
#include "screens/menu/options/AudioControlUI.h"

#include "engine/controls/Graphic.h"
#include "engine/controls/Slider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

namespace
{

constexpr float MutedAlpha = 0.5f;

} // namespace

void AudioControlUI::Describe(engine::TypeBuilder<AudioControlUI>& type)
{
    type.Field("m_audioType", &AudioControlUI::m_audioType)
        .Field("m_muteIcon", &AudioControlUI::m_muteIcon)
        .Field("m_slider", &AudioControlUI::m_slider)
        .Field("m_sliderFillImage", &AudioControlUI::m_sliderFillImage)
        .Method("ToggleOnClick", &AudioControlUI::ToggleOnClick)
        .Method("MusicVolumeChanged", &AudioControlUI::MusicVolumeChanged)
        .Method("PlayVolumeChangeAudio", &AudioControlUI::PlayVolumeChangeAudio);
}

bool AudioControlUI::Muted() const
{
    return Game::Profile().GetValue(m_audioType == AudioType::Music ? ProfileKeys::MusicMuted : ProfileKeys::SFXMuted);
}

float AudioControlUI::Volume() const
{
    return Game::Profile().GetValue(m_audioType == AudioType::Music ? ProfileKeys::MusicVolume
                                                                    : ProfileKeys::SFXVolume);
}

void AudioControlUI::SetVolume(float volume)
{
    // The profile keeps the volume for later and the audio manager makes it heard now; both have
    // to be told, or the sound and the slider would disagree.
    const auto audio = GameContext::Instance()->AudioManager;
    if (m_audioType == AudioType::Music)
    {
        Game::Profile().SetValue(ProfileKeys::MusicVolume, volume);
        audio->SetMusicVolume(volume);
    }
    else
    {
        Game::Profile().SetValue(ProfileKeys::SFXVolume, volume);
        audio->SetSFXVolume(volume);
    }
}

engine::Graphic* AudioControlUI::SliderFillImage()
{
    // Looked up on first need and then kept. The result is null if there is no slider, no fill or
    // no graphic on the fill, so callers check it.
    if (!m_sliderFillImage && m_slider && m_slider->Fill())
        m_sliderFillImage = m_slider->Fill()->GetComponent<engine::Graphic>();
    return m_sliderFillImage.get();
}

void AudioControlUI::RefreshUI()
{
    const bool muted = Muted();
    m_muteIcon->SetActive(muted);
    // Set silently, because a reported change would lead back through MusicVolumeChanged into
    // SetVolume and this method.
    m_slider->SetValueSilently(Volume());
    m_slider->SetInteractable(!muted);
    // This only dims the fill; ToggleOnClick is what brings it back to full.
    if (engine::Graphic* fill = SliderFillImage(); fill && muted)
        fill->SetAlpha(MutedAlpha);
}

void AudioControlUI::ToggleOnClick()
{
    // The toggle returns the new state, which decides the alpha: 0.5 when now muted, 1 when now
    // heard.
    const bool muted = m_audioType == AudioType::Music ? Audio::ToggleMuteMusic() : Audio::ToggleMuteSFX();
    if (engine::Graphic* fill = SliderFillImage())
        fill->SetAlpha(muted ? MutedAlpha : 1.0f);
    RefreshUI();
}

void AudioControlUI::MusicVolumeChanged(float vol)
{
    // Serves the effects as well as the music, in spite of its name. While muted, a change is
    // dropped so that the stored volume survives until the sound is back.
    if (Muted())
        return;
    SetVolume(vol);
    RefreshUI();
}

void AudioControlUI::PlayVolumeChangeAudio()
{
    // Plays a sample that belongs to the slider's own kind of sound, so the player hears the new
    // level.
    if (!Muted())
        Audio::PlaySoundEvent(m_audioType == AudioType::Music ? Audio::MusicVolumeSlider : Audio::SFXVolumeSlider);
}
