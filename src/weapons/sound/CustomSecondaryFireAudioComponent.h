#pragma once

#include "engine/events/Event.h"
#include "weapons/sound/AudioComponent.h"

/// Also sounds the beginning and the end of an effect, until the run is over.
class CustomSecondaryFireAudioComponent : public AudioComponent
{
    ENGINE_TYPE(CustomSecondaryFireAudioComponent, AudioComponent)

public:
    engine::Event<bool> OnTriggerActivationAudio; // raised by the effect; false at its end

    void TriggerWeaponActivationAudio(bool activate);
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

protected:
    void OnStart() override;

private:
    void OnRunEnded();

    std::string m_activateEffectKey;
    std::string m_deactivateEffectKey;
    std::string m_currentAudio;
};
