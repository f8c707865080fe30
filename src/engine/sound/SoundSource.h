#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundSamples.h"

namespace engine
{

/// Plays samples that code has made, from this object. All other sounds are events (see Sound).
class SoundSource : public Component
{
    ENGINE_TYPE(SoundSource, Component)

public:
    void SetVolume(float volume) { m_volume = volume; } // 0 to 1, for what is played from now on
    void PlayOnce(const std::shared_ptr<const SoundSamples>& samples);

private:
    float m_volume = 1.0f;
};

} // namespace engine
