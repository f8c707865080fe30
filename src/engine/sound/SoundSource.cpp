/*
 * Wraps samples in an event of one clip and plays it from this object's emitter, so they take the
 * path of all other events.
 */
#include "engine/sound/SoundSource.h"

#include "engine/sound/SoundModule.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

namespace engine
{

void SoundSource::Describe(TypeBuilder<SoundSource>& type)
{
    type.Field("volume", &SoundSource::m_volume);
}

void SoundSource::PlayOnce(const std::shared_ptr<const SoundSamples>& samples)
{
    // Written so that NaN is refused too; 0 has no finite logarithm.
    if (!(m_volume > 0.0f))
        return;
    SoundNode clip;
    clip.clips = {samples};
    // 0.5 becomes about −6 decibels.
    const float decibels = 20.0f * std::log10(m_volume);
    clip.volume = {decibels, decibels};
    auto event = std::make_shared<SoundEvent>();
    event->sequence.push_back(std::move(clip));

    SoundModule& module = SoundModule::Instance();
    module.System().Play(event, module.EmitterOf(GetObject()));
}

} // namespace engine
