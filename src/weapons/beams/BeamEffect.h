#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"
#include "graphics/lines/WaveringLine.h"
#include "utils/timing/Timers.h"
#include "weapons/beams/BeamGrowth.h"

#include <vector>

namespace engine
{
class CharacterCapsule;
class LineRenderer;
} // namespace engine
class ZombieBehaviour;

/// Draws a beam from a muzzle to a target or, without one, to a point that sinks to the ground. It hurts nobody.
class BeamEffect : public engine::Component
{
    ENGINE_TYPE(BeamEffect, engine::Component)

public:
    using SceneObject = engine::SceneObject;

    /// One strand; several braid.
    struct BeamData : WaveringLine
    {
        ENGINE_RECORD(BeamData, WaveringLine)

        /// Of the waves, from 0 at the muzzle to 1 at the end.
        float AmplitudeAt(float t) const;

        engine::Ref<engine::LineRenderer> LineRenderer;
        engine::Ref<SceneObject> Origin;
        bool AmplifyNoiseByCurve = false;
        float NoiseAmplification = 0.0f; // at both ends; none in the middle
        engine::Curve NoiseAmplificationCurve;
    };

    /// For so many seconds; −1: until further notice. One that is on only begins to count anew.
    void ActivateBeam(SceneObject* origin, float duration);
    void DeactivateBeam();
    /// Without a target it points where it did.
    void SetBeamTarget(SceneObject* target);
    /// Where on it the beam ends.
    static SceneObject& GetTargetPoint(SceneObject& target);

    bool BeamsActive() const { return m_growth.IsOn(); }
    bool IsBeamRetreating() const { return m_growth.IsRetreating(); }
    bool IsAttachedToTarget() const { return m_isAttachedToTarget; }
    SceneObject* Target() const { return m_target.get(); } // the point on it
    ZombieBehaviour* TargetBehaviour() const;

protected:
    void OnCreate() override;
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    void CheckTarget();
    void DropTarget();
    void UpdateBeam();
    void MoveEndPoint();
    void DropAimPoint() const;
    void Draw(const BeamData& strand) const;
    void ShowGroundContact(const engine::LineRenderer& line) const;

    std::vector<BeamData> m_beams;
    float m_deathTimeLimit = Utils::NoTimerRunning; // seconds for which it stays on the dead
    float m_beamGrowthTime = 0.6f;                  // seconds
    float m_beamTransitionSpeed = 1.0f;             // metres a second, of its end
    engine::Ref<engine::CharacterCapsule> m_noTargetAimPoint;
    engine::Vector3 m_noTargetPositionVariance = engine::Vector3::One(); // metres that the end wanders
    engine::Vector3 m_targetedPositionVariance = engine::Vector3::One();
    bool m_verifyTargetValid = false;               // lets go of whom the weapon no longer aims at
    engine::Ref<SceneObject> m_groundContactEffect; // template

    engine::Ref<SceneObject> m_groundContactEffectInstance;
    engine::Ref<SceneObject> m_origin;
    engine::Ref<SceneObject> m_target;
    engine::Ref<SceneObject> m_targetRootGO;
    engine::Ref<ZombieBehaviour> m_targetZombieBehaviour;
    engine::Vector3 m_currentTargetPoint; // the beam's end
    float m_currentBeamTime = Utils::NoTimerRunning;
    float m_currentDeathTime = Utils::NoTimerRunning;
    BeamGrowth m_growth;
    bool m_isAttachedToTarget = false;
};
