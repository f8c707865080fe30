#pragma once

#include "weapons/sound/AudioComponent.h"

class BarrelRotationComponent;

/// A motor that follows the barrels, and one sound for all shots of a pull.
class MinigunAudioComponent : public AudioComponent
{
    ENGINE_TYPE(MinigunAudioComponent, AudioComponent)

public:
    void WeaponAction(bool triggerHeld) override;
    void ActionReleased() override;
    void OnUnequip() override;

protected:
    void OnUpdate() override;

private:
    void SetEngineOn(bool on);

    engine::Ref<BarrelRotationComponent> m_barrelRotationComponent;
    float m_instantEngineLoopTime = 0.75f; // seconds of wind-up from which on the motor is not heard to start
    bool m_engineOn = false;
};
