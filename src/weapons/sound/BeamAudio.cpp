/*
 * Gives sound to weapons that hum or fire beams. BaseLoopAudio holds the name of one hum and swaps
 * it for another on request. BeamAudio watches the wind-up on each update to start its beam, and
 * its ways of ending share one flag. AlternatingBeamAudio keeps a timed stop for each beam, so one
 * beam can end while another sounds.
 */
#include "weapons/sound/BeamAudio.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/beams/BeamComponent.h"
#include "weapons/firing/WindUpComponent.h"

#include <utility>

void BaseLoopAudio::Describe(engine::TypeBuilder<BaseLoopAudio>& type)
{
    type.Field("m_preventBaseLoop", &BaseLoopAudio::m_preventBaseLoop)
        .Method("StartBaseEngine", &BaseLoopAudio::StartBaseEngine)
        .Method("StartBaseEngineWithEvent", &BaseLoopAudio::StartBaseEngineWithEvent);
}

void BaseLoopAudio::StartBaseEngineWithEvent(std::string audioString)
{
    m_baseLoopActive = true;
    // The exchange stores the new name and yields the old one, so the previous hum is stopped
    // before the next begins.
    StopTriggeredAudio(std::exchange(m_activeAudioEvent, std::move(audioString)));
    TriggerAudio(m_activeAudioEvent);
}

void BaseLoopAudio::OnEquip()
{
    if (!m_preventBaseLoop)
        StartBaseEngine();
}

void BaseLoopAudio::OnUnequip()
{
    if (m_baseLoopActive)
        StopTriggeredAudio(m_activeAudioEvent);
}

void BeamAudio::Describe(engine::TypeBuilder<BeamAudio>& type)
{
    type.Field("m_windupComponent", &BeamAudio::m_windupComponent);
}

void BeamAudio::OnUpdate()
{
    // The flag bars a second start until StopBeam clears it.
    if (!m_weapon || m_isEngineActive || !m_windupComponent->Incrementing() || m_weapon->Reloading())
        return;
    if (!m_weapon->AttackInputDown()) // the wind-up may not have noticed yet
        return;
    TriggerAudio("FireStart");
    m_isEngineActive = true;
}

void BeamAudio::StopBeam()
{
    // Reload, release and unequip can all arrive for the same beam; only the first finds the flag
    // set and plays FireStop.
    if (!std::exchange(m_isEngineActive, false))
        return;
    StopTriggeredAudio("FireStart");
    StopTriggeredAudio("FireLoop");
    TriggerAudio("FireStop");
}

void BeamAudio::OnUnequip()
{
    Super::OnUnequip();
    if (m_isEngineActive)
        StopBeam();
    else if (!IsRunCompleted())
        TriggerAudio("BaseBeamEnd");
}

void AlternatingBeamAudio::Describe(engine::TypeBuilder<AlternatingBeamAudio>& type)
{
    type.Field("m_alternatingBeamComponent", &AlternatingBeamAudio::m_alternatingBeamComponent)
        .Field("m_beamNames", &AlternatingBeamAudio::m_beamNames);
}

void AlternatingBeamAudio::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_pendingStops.resize(m_beamNames.size());
}

void AlternatingBeamAudio::WeaponAction(bool triggerHeld)
{
    Super::WeaponAction(triggerHeld);
    const auto beam = static_cast<size_t>(m_alternatingBeamComponent->Index());
    // The checked access throws for a beam without a name, which also guards the unchecked
    // m_pendingStops below, as both have the same size.
    TriggerAudio(m_beamNames.at(beam) + FireStartSuffix);
    // With a duration of 2 seconds and shots at 0 and 1.5, the old stop would otherwise end the
    // new sound at 2 instead of 3.5.
    StopRoutine(m_pendingStops[beam]); // that beam may still have shone
    m_pendingStops[beam] = StartRoutine(StopWhenOver(beam));
}

engine::Routine AlternatingBeamAudio::StopWhenOver(size_t beam)
{
    co_await engine::Seconds(m_alternatingBeamComponent->Duration());
    StopBeam(beam, true);
}

void AlternatingBeamAudio::StopBeam(size_t beam, bool playStop)
{
    StopRoutine(std::exchange(m_pendingStops[beam], {}));
    StopTriggeredAudio(m_beamNames[beam] + BeamLoopSuffix);
    if (playStop)
        TriggerAudio(m_beamNames[beam] + FireStopSuffix);
}

void AlternatingBeamAudio::OnUnequip()
{
    Super::OnUnequip();
    // The loop of each beam is stopped, but only a beam still active gets its FireStop.
    for (size_t beam = 0; beam < m_beamNames.size(); ++beam)
        StopBeam(beam, m_alternatingBeamComponent->IsBeamActive(static_cast<int>(beam)));
}
