#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/RunIntensity.h"

#include <vector>

class LevelDefinition;
class ZombieBehaviour;

/// The first entry above a value decides what comes of it; one that equals it does not.
struct ThreshholdIntensity
{
    ENGINE_RECORD(ThreshholdIntensity)

    float maxValue = 0.0f;
    RunIntensity result = RunIntensity::Low;
};
struct ThreshholdDistance
{
    ENGINE_RECORD(ThreshholdDistance)

    float maxValue = 0.0f; // metres that are left
    float result = 0.0f;
};

/// A value that follows its target, up and down in times of its own.
struct SmoothVariable
{
    ENGINE_RECORD(SmoothVariable)

    void OnAfterLoad() { targetValue = smoothedValue = initialValue; }
    void Update();

    float initialValue = 0.0f;
    float rampUpTime = 0.0f; // seconds
    float rampDownTime = 0.0f;
    float targetValue = 0.0f;
    float smoothedValue = 0.0f;
    float smoothedVelocity = 0.0f;
};

/// Feels how hard the run presses: by the zombies around the player, by the end of the road, and for a moment after a
/// narrow escape. Music and breathing follow it.
class RunIntensityManager : public engine::Component
{
    ENGINE_TYPE(RunIntensityManager, engine::Component)

public:
    /// The old intensity, then the new one.
    engine::Event<RunIntensity, RunIntensity> OnRunIntensityChanged;
    engine::Event<RunIntensity> OnMusicIntensityOverride;

    ::RunIntensity RunIntensity() const { return m_runIntensity; }
    /// What the intensity comes of, but for escapes.
    float RunIntensityScore() const { return m_smoothedRunIntensity.smoothedValue; }
    /// What the level has the music play in place of the intensity, after its opening; −1 for none.
    int MusicIntensityOverride() const { return m_musicIntensityOverride; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine Sample();
    float Threat() const;
    float Nearness() const;
    void OnPlayerDeathEscape(ZombieBehaviour*, int);
    void OnLevelLoaded(const LevelDefinition& level);
    engine::Routine OverrideMusicAfterOpening(::RunIntensity intensity);

    std::vector<ThreshholdIntensity> m_intensityThresholds;
    std::vector<ThreshholdDistance> m_distanceThresholds;
    float m_refreshPeriod = 0.25f; // seconds
    float m_threatRadius = 20.0f;  // metres
    SmoothVariable m_smoothedRunIntensity;
    float m_escapeIntensityBoost = 20.0f;
    SmoothVariable m_smoothedEscapeIntensity;
    ::RunIntensity m_runIntensity = ::RunIntensity::Low;
    int m_musicIntensityOverride = -1;
};
