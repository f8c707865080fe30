#pragma once

#include "weapons/sound/AudioComponent.h"

#include <string>
#include <vector>

class AlternatingBeamComponent;
class WindUpComponent;

/// Hums while it is in hand, in place of the sounds of being taken and put away; but not before it has once been on the
/// player's back.
class BaseLoopAudio : public AudioComponent
{
    ENGINE_TYPE(BaseLoopAudio, AudioComponent)

public:
    static constexpr const char* DefaultAudioEvent = "BaseLoop";

    void StartBaseEngine() { StartBaseEngineWithEvent(DefaultAudioEvent); }
    void StartBaseEngineWithEvent(std::string audioString);

    void OnEquip() override;
    void OnUnequip() override;
    void ProcessWhileHolstered() override { m_preventBaseLoop = false; }

private:
    bool m_baseLoopActive = false;
    bool m_preventBaseLoop = true;
    std::string m_activeAudioEvent = DefaultAudioEvent;
};

/// Over that hum, a beam that starts with the wind-up.
class BeamAudio : public BaseLoopAudio
{
    ENGINE_TYPE(BeamAudio, BaseLoopAudio)

public:
    void ReloadStart() override { StopBeam(); }
    void ActionReleased() override { StopBeam(); }
    void OnUnequip() override;

protected:
    void OnUpdate() override;

private:
    void StopBeam();

    engine::Ref<WindUpComponent> m_windupComponent;
    bool m_isEngineActive = false;
};

/// Beams that fire in turn, each with sounds under its own name.
class AlternatingBeamAudio : public AudioComponent
{
    ENGINE_TYPE(AlternatingBeamAudio, AudioComponent)

public:
    static constexpr const char* BeamLoopSuffix = "/FireLoop";
    static constexpr const char* FireStartSuffix = "/FireStart";
    static constexpr const char* FireStopSuffix = "/FireStop";

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;
    void OnUnequip() override;

private:
    engine::Routine StopWhenOver(size_t beam);
    void StopBeam(size_t beam, bool playStop);

    engine::Ref<AlternatingBeamComponent> m_alternatingBeamComponent;
    std::vector<std::string> m_beamNames;
    std::vector<engine::RoutineHandle> m_pendingStops; // by beam
};
