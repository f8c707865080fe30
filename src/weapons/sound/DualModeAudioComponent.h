#pragma once

#include "weapons/sound/AudioComponent.h"

/// For weapons that also fire in bursts, which have a sound of their own.
class DualModeAudioComponent : public AudioComponent
{
    ENGINE_TYPE_PLAIN(DualModeAudioComponent, AudioComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;

private:
    std::string m_shotBurstEvent;
};
