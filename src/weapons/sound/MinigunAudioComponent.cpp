/*
 * Runs two sounds side by side: the motor, read on each update from the barrels' wind-up time, and
 * the shots, driven by the trigger. Each has a flag that is exchanged for its new value, so
 * repeated calls with the same state do nothing.
 */
#include "weapons/sound/MinigunAudioComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/models/BarrelRotationComponent.h"

#include <utility>

void MinigunAudioComponent::Describe(engine::TypeBuilder<MinigunAudioComponent>& type)
{
    type.Field("m_barrelRotationComponent", &MinigunAudioComponent::m_barrelRotationComponent)
        .Field("m_instantEngineLoopTime", &MinigunAudioComponent::m_instantEngineLoopTime);
}

void MinigunAudioComponent::OnUpdate()
{
    if (!m_weapon)
        return;
    if (IsRunCompleted())
        OnUnequip();
    else
        SetEngineOn(m_barrelRotationComponent->CurrentWindUpTime() > 0.0f);
}

void MinigunAudioComponent::SetEngineOn(bool on)
{
    if (std::exchange(m_engineOn, on) == on)
        return;
    if (on)
    {
        // With the default 0.75, one second of winding up goes straight to EngineLoop, while 0.3
        // plays WindUp.
        const bool spinning = m_barrelRotationComponent->TimeSpentWindingUp() > m_instantEngineLoopTime;
        TriggerAudio(spinning ? "EngineLoop" : "WindUp");
        return;
    }
    // Either sound may have been chosen at the start, so both are stopped.
    StopTriggeredAudio("WindUp");
    StopTriggeredAudio("EngineLoop");
    TriggerAudio("WindDown");
}

void MinigunAudioComponent::WeaponAction(bool)
{
    if (std::exchange(m_firing, true))
        return;
    StopTriggeredAudio("ShotEnd");
    TriggerAudio("Shot");
}

void MinigunAudioComponent::ActionReleased()
{
    if (!std::exchange(m_firing, false))
        return;
    StopTriggeredAudio("Shot");
    TriggerAudio("ShotEnd");
}

void MinigunAudioComponent::OnUnequip()
{
    if (std::exchange(m_firing, false))
        StopTriggeredAudio("Shot");
    SetEngineOn(false);
}
