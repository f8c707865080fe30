#pragma once

#include "content/bundles/ResourcesObject.h"
#include "engine/objects/Component.h"
#include "presentation/CutsceneType.h"
#include "utils/timing/WaitForRegisteredSystems.h"

#include <cstdint>

class SmartText;

/// Opens and closes a run. The player gets controls and weapon once the level is there, and leaves when the run is
/// decided.
///
/// No level has cutscenes yet, so nothing plays before or after.
class CutsceneManager : public engine::Component
{
    ENGINE_TYPE(CutsceneManager, engine::Component)

public:
    bool IsPlayingCutscene() const { return m_isPlaying; }
    /// The line of the run's display.
    SmartText* SubtitlesText() const;

    /// In place of the level's own, at the end of the run.
    const ResourcesObject& CutsceneOverride() const { return m_cutsceneOverride; }
    void SetCutsceneOverride(const ResourcesObject& cutscene) { m_cutsceneOverride = cutscene; }

    /// Holds back the end of a decided run.
    WaitForRegisteredSystems WaitForOutroGoAhead;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void OnWorldManagerLoaded();
    void OnRunOver();
    void OnRunExit();

    void PlayCutscene(CutsceneType type);
    void OnCutsceneFinished(CutsceneType type);

    void HandOverToPlayer();
    void PlayDelayedSound() const;

    engine::Routine StartOutro();
    engine::Routine ShowBlackBars();
    /// Steers round what stands in the way, now that the player cannot.
    engine::Routine AvoidProps();

    ResourcesObject m_cutsceneOverride;
    uint32_t m_avoidanceLayerMask = 0;
    float m_avoidSphereRadius = 0.6f;         // metres
    float m_avoidSphereCastZDistance = 15.0f; // metres
    float m_xMoveAmountAcceleration = 1.0f;   // of full steering, each second
    float m_xMoveAmountDecceleration = 1.0f;  // likewise
    float m_xMoveAmountMax = 0.5f;            // of full steering
    float m_blackBarScaleLength = 2.0f;       // seconds
    bool m_isPlaying = false;
};
