/*
 * Starts the train's sound on enabling and stops that same event on disabling.
 */
#include "game/props/TrainAudioComponent.h"

#include "presentation/sound/Audio.h"

void TrainAudioComponent::OnEnable()
{
    Audio::PlaySoundEvent(m_trainAudioID, GetObject());
}

void TrainAudioComponent::OnDisable()
{
    Audio::StopSoundEvent(m_trainAudioID, GetObject());
}
