/*
 * Starts a looping or single sound event on its object when enabled and stops that event when
 * disabled.
 */
#include "game/world/TrainAudioComponent.h"

#include "presentation/Audio.h"

namespace
{

constexpr std::string_view Train = "SFX/Environment/Train";

} // namespace

void TrainAudioComponent::OnEnable()
{
    Audio::PlaySoundEvent(Train, GetObject());
}

void TrainAudioComponent::OnDisable()
{
    Audio::StopSoundEvent(Train, GetObject());
}
