#pragma once

#include "content/bundles/ResourcesObject.h"
#include "content/cutscenes/CutsceneDefinition.h"
#include "engine/objects/Component.h"
#include "presentation/cutscenes/CutsceneProps.h"
#include "presentation/cutscenes/CutsceneScreen.h"
#include "presentation/cutscenes/CutsceneType.h"
#include "utils/timing/Timers.h"
#include "utils/timing/WaitForRegisteredSystems.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{
class Animator;
class AnimatorController;
} // namespace engine
class CameraMirror;
class SmartText;

/// Plays the scenes before and after a run: their tracks side by side, the steps of each one after the other. The
/// player gets controls and weapon once the opening is over, and leaves when the closing is.
///
/// The first ride of all is told by IntroCutsceneManager; this one then only says that something plays.
class CutsceneManager : public engine::Component
{
    ENGINE_TYPE(CutsceneManager, engine::Component)

public:
    /// Nobody can pause, shoot or be harmed meanwhile.
    bool IsPlayingCutscene() const { return m_isPlaying; }
    static inline bool Skipped = false; // the last one
    bool LevelHasIntroCutscene() const;
    /// The line of the run's display.
    SmartText* SubtitlesText() const;
    /// A key; none hides the line.
    void SetSubtitles(std::string_view key);
    void SkipButtonOnClick();

    // In place of the level's own, at the beginning and at the end of the run.
    const ResourcesObject& StartCutsceneOverride() const { return m_startCutsceneOverride; }
    void SetStartCutsceneOverride(const ResourcesObject& cutscene) { m_startCutsceneOverride = cutscene; }
    const ResourcesObject& CutsceneOverride() const { return m_cutsceneOverride; }
    void SetCutsceneOverride(const ResourcesObject& cutscene) { m_cutsceneOverride = cutscene; }

    /// Holds back the end of a decided run.
    WaitForRegisteredSystems WaitForOutroGoAhead;

    /// How long this step of the track lasts by the clock; not above 0 when something else decides.
    float StepDuration(const CutsceneTrack& track, size_t stepIndex) const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using SceneObject = engine::SceneObject;

    // The run
    void OnWorldManagerLoaded();
    void OnIntroCutsceneEnded() { m_isPlaying = false; }
    void OnRunOver() { StartRoutine(StartOutro()); }
    void OnRunExit();
    engine::Routine StartOutro();

    // One cutscene
    engine::Routine PlayCutscene(CutsceneType type);
    const CutsceneDefinition* LoadDefinition(CutsceneType type);
    void OnCutsceneStarted(const CutsceneDefinition& cutscene, CutsceneType type);
    void OnCutsceneFinished(CutsceneType type);
    void FinishIntro();
    void ToggleIntroState(bool introBegins);
    void PlayDelayedSound() const;
    void CleanupResources();
    void StopTalk();
    void StopSounds();

    // Its steps
    engine::Routine PlayCutsceneTrack(const CutsceneTrack* track, size_t trackIndex, CutsceneType type);
    engine::Routine PlayCutsceneStep(const CutsceneTrack* track, size_t trackIndex, size_t stepIndex,
                                     CutsceneType type);
    void ApplyToWorld(const CutsceneTrack& track, const CutsceneStep& step);
    void ApplyToPlayer(const CutsceneStep& step);
    void ChangeWeaponsIfNeeded(const CutsceneStep& step);
    void PlayPlayerAnimations(const CutsceneStep& step) const;
    void PlacePlayerAtStart() const;
    void LerpSpeed(const CutsceneStep& step);
    void PlayAudio(const std::string& id);
    /// Whom the step looks at, if anybody.
    SceneObject* StartLookat(const CutsceneStep& step);
    engine::Routine WaitForNextLine(const CutsceneStep* next, float stepDuration);

    // Camera and screen. Of each kind only the last one started goes on.
    void Restart(engine::RoutineHandle& running, engine::Routine routine);
    engine::Routine BlackBarsCoroutine(bool show);
    engine::Routine FadeHUD(float duration, float startAlpha, float endAlpha);
    engine::Routine FadeHUD(float duration, engine::Curve alphaCurve);
    void UpdateScreenFade(const CutsceneStep& step);
    void LerpCameraFOV(const CutsceneStep& step, float stepDuration);
    engine::Routine CoLerpCameraFOV(engine::Curve curve, bool startWithCurrent, float lerpTime);
    void UpdateCameraFarClip(float farClip, float lerpTime);
    engine::Routine CoLerpCameraFarClip(float farClip, float duration);
    void UpdateShadowDistance(float distance, float lerpTime);
    engine::Routine SetShadowDistanceCoroutine(float distance, float duration);
    engine::Routine LerpToLookat(engine::Ref<SceneObject> target, engine::Curve curve, float lerpTime);
    void MovePlayerToMark(const CutsceneStep& step);
    engine::Routine CoMoveToCutsceneMark(engine::Ref<SceneObject> target, engine::Curve curve, float lerpTime);
    engine::Routine CoUpdateAudioTime(std::string soundId, CutsceneSyncSettings settings);
    engine::Animator* FindSyncTarget(const CutsceneSyncSettings& settings) const;
    /// Steers round what stands in the way, now that the player cannot.
    engine::Routine LocalAvoidanceCoroutine();
    static void SceneLightsOff(bool off);
    static void SetColourGradingOverride(engine::Texture* lookup, float contribution, float seconds);

    // Wired by the scene
    engine::Ref<SceneObject> m_playerModels; // arms, head and all that hangs on them
    engine::Ref<CameraMirror> m_cameraMirror;
    uint32_t m_avoidanceLayerMask = 0;
    float m_avoidSphereRadius = 0.6f;               // metres
    float m_avoidSphereCastZDistance = 15.0f;       // metres
    float m_xMoveAmountAcceleration = 1.0f;         // of full steering, each second
    float m_xMoveAmountDecceleration = 1.0f;        // likewise
    float m_xMoveAmountMax = 0.5f;                  // of full steering
    float m_blackBarScaleLength = 2.0f;             // seconds
    float m_fadeInLength = 1.0f;                    // seconds
    std::vector<float> m_zorozTalkingRadioLeadTime; // seconds from raising the radio to the first word, by mood
    float m_shadowLerpBackTime = 1.0f;              // seconds
    float m_cameraFarClipLerpBackTime = 1.0f;       // seconds

    ResourcesObject m_startCutsceneOverride;
    ResourcesObject m_cutsceneOverride;

    // What is playing
    bool m_isPlaying = false;
    CutsceneScreen::SkipByKeys m_skipByKeys;
    CutsceneType m_type = CutsceneType::Intro;
    CutsceneResource m_loadedCutsceneResource;
    engine::Ref<const CutsceneDefinition> m_currentCutscene;
    engine::Ref<SceneObject> m_cutsceneAudio;
    std::vector<std::string> m_currentAudioEvents; // that may still sound
    CutsceneProps m_props;
    float m_cutsceneTimer = Utils::NoTimerRunning;
    float m_currentSubtitleStepStartTime = -1.0f; // on that clock
    float m_currentSubtitleDuration = -1.0f;
    engine::Ref<SceneObject> m_lookatTarget; // kept in view after its step
    float m_runSpeed = -1.0f;                // when the cutscene took over
    bool m_localAvoidanceEnabled = true;

    // What was before it
    std::vector<std::pair<engine::Ref<SceneObject>, engine::Ref<engine::AnimatorController>>> m_weaponAnimators;
    float m_previousShadowDistance = 0.0f; // metres
    float m_previousCameraFarClip = 1200.0f;
    bool m_previousColourBlending = true;

    engine::RoutineHandle m_lerpToLookatCoroutine;
    engine::RoutineHandle m_lerpCameraFOV;
    engine::RoutineHandle m_fadeCoroutine;
    engine::RoutineHandle m_moveToCutsceneMarkCoroutine;
    engine::RoutineHandle m_lerpCameraFarClip;
    engine::RoutineHandle m_lerpShadowDistanceCoroutine;
    engine::RoutineHandle m_syncAudioCoroutine;
};
