#pragma once

#include "weapons/sound/AudioComponent.h"

/// The sounds of a flare that slows the world down. They are not heard while the weapon is put away.
class BlackoutTimeChangeAudio : public AudioComponent
{
    ENGINE_TYPE_PLAIN(BlackoutTimeChangeAudio, AudioComponent)

public:
    static constexpr std::string_view TIME_START_AUDIO_KEY = "TimeStart";
    static constexpr std::string_view TIME_END_AUDIO_KEY = "TimeEnd";
    static constexpr std::string_view FLARE_EXPLODE_AUDIO_KEY = "FlareExplosion";

    void PlayTimeStartAudioKey() const { SendToModel(TIME_START_AUDIO_KEY); }
    void PlayTimeEndAudioKey() const { SendToModel(TIME_END_AUDIO_KEY); }
    void PlayFlareExplodeAudioKey() const { SendToModel(FLARE_EXPLODE_AUDIO_KEY); }

private:
    void SendToModel(std::string_view key) const;
};
