#pragma once

#include "weapons/beams/BeamEffect.h"

// Beams that clips and stored calls switch.

/// A beam laid along animated bones.
class BeamEffectControlled : public engine::Component
{
    ENGINE_TYPE(BeamEffectControlled, engine::Component)

public:
    void SetBeamActive(bool active);

protected:
    void OnCreate() override { Draw(); }
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    void Draw() const;

    std::vector<BeamEffect::BeamData> m_beams; // only their lines count
    float m_beamGrowthTime = 0.6f;             // seconds
    std::vector<engine::Ref<engine::SceneObject>> m_bones;
    BeamGrowth m_growth;
};

/// One calm strand, that is there at once.
class BeamEffectsTemp : public engine::Component
{
    ENGINE_TYPE(BeamEffectsTemp, engine::Component)

public:
    /// For so many seconds; −1: until further notice.
    void ActiveateBeam(engine::SceneObject* origin, float duration);
    void DeactivateBeam();
    void SetBeamTarget(engine::SceneObject* target);

protected:
    void OnCreate() override { DeactivateBeam(); }
    void OnDisable() override { DeactivateBeam(); }
    void OnLateUpdate() override;

private:
    void ActivateFrom(engine::SceneObject* origin) { ActiveateBeam(origin, Utils::NoTimerRunning); } // for content
    bool IsOver();
    void Draw() const;

    engine::Ref<engine::LineRenderer> m_line;       // with as many points as the beam is to have
    float m_deathTimeLimit = Utils::NoTimerRunning; // seconds for which it stays on the dead

    engine::Ref<engine::SceneObject> m_origin;
    engine::Ref<engine::SceneObject> m_target;
    engine::Ref<ZombieBehaviour> m_targetZombieBehaviour;
    float m_currentBeamTime = Utils::NoTimerRunning;
    float m_currentDeathTime = Utils::NoTimerRunning;
};
