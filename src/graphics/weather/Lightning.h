#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Light;
class ParticleSystem;
} // namespace engine

/// Flashes over the sky at random, each with thunder a while later.
class Lightning : public engine::Component
{
    ENGINE_TYPE(Lightning, engine::Component)

public:
    /// For all there are. Cutscenes switch it off, and on again at their end.
    static inline bool Running = true;

protected:
    void OnStart() override;
    void OnDisable() override;

private:
    engine::Routine FlashNowAndThen();
    engine::Routine Flash();
    engine::Routine Thunder();
    void Shine(float share) const;

    float m_timeDelayMin = 10.0f; // seconds between flashes
    float m_timeDelayMax = 20.0f;
    engine::Ref<engine::Light> m_light;
    engine::Ref<engine::SceneObject> m_lightRotateNode;
    float m_lightIntensityMin = 0.0f;
    float m_lightIntensityMax = 2.0f;
    float m_lightAngleMin = -45.0f; // degrees
    float m_lightAngleMax = 45.0f;
    float m_brightnessFudgeMin = 1.0f; // of the sky
    float m_brightnessFudgeMax = 1.8f;
    engine::Ref<engine::ParticleSystem> m_particleSystem; // the bolt
    float m_particleXPosMin = -80.0f;                     // metres
    float m_particleXPosMax = 80.0f;
    float m_particleYPosMin = 130.0f;
    float m_particleYPosMax = 140.0f;
    engine::Curve m_lerpCurve;  // of one flash
    float m_lerpTimeMin = 1.0f; // seconds
    float m_lerpTimeMax = 2.0f;
    std::string m_thunderAudio = "SoundFX/Weather/Thunder";
    int m_numThunderClips = 4;      // the last is kept for cutscenes
    float m_thunderDelayMin = 1.0f; // seconds
    float m_thunderDelayMax = 3.0f;
    engine::Ref<engine::SceneObject> m_playerMovement;
};
