/*
 * Pairs a data record that names a companion with the component that gives its beam a sound. The
 * record's GetComponentType leads to the component, which reads the companion back from it.
 */
#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

class BeamComponent;
class CompanionBehaviour;

/// Whose beam it is.
struct CompanionBeamAudioData : WeaponComponentData
{
    ENGINE_RECORD(CompanionBeamAudioData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    engine::Ref<CompanionBehaviour> m_companion;
};

/// Sounds of a companion's beam, named after the companion.
class CompanionBeamAudio : public WeaponComponent
{
    ENGINE_TYPE(CompanionBeamAudio, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

protected:
    void OnUpdate() override;
    // Without this the sound would go on, with no update left to notice that the beam ended.
    void OnDisable() override { StopBeam(); }

private:
    void StartBeam();
    void StopBeam();
    const engine::SceneObject* Source() const;

    engine::Ref<BeamComponent> m_beamComponent;
    std::string m_fireStartEvent;
    std::string m_fireStopEvent;
    std::string m_beamLoopEvent; // begins with the start
    // True between the start and the stop sound, so that each is played once per beam.
    bool m_beamAudioActive = false;
};
