#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;

} // namespace engine
class CameraMirror;
class LevelLightingDefinition;

/// Plays an ending of the story once its last stage is won, and the credits after it. The endings are templates that
/// move by themselves; they stop where the player has to fire one shot.
class GameEndCutsceneManager : public engine::Component
{
    ENGINE_TYPE(GameEndCutsceneManager, engine::Component)

public:
    /// What one ending is made of.
    struct PrefabInfo
    {
        ENGINE_RECORD(PrefabInfo)

        std::vector<std::string> prefabPaths; // the first one leads
    };

    void StartCutscene();
    /// Until the credits are over, or the ending was skipped.
    bool CutscenePlaying() const { return m_cutscenePlaying; }

    // Told by the clips
    void TriggerAnimationEvent(const std::string& event); // "SlowTimeForShot", "ForceShot"
    void SetSubtitle(const std::string& key);             // none hides the line

    void ShootButtonOnClick();
    void SkipButtonOnClick();
    void OnCreditsLooped() { m_creditsPlaying = false; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    using SceneObject = engine::SceneObject;

    void PrepareDisplay();
    void CreateScene();
    engine::Routine Play();
    engine::Routine WaitForShot();
    engine::Routine RollCredits();
    void SetTriggers(std::string_view trigger) const;
    bool IsSet(std::string_view parameter) const; // of the animator that leads

    float m_cameraFOV = 34.0f;             // degrees
    float m_fadeInLength = 1.0f;           // seconds, as all lengths here
    float m_fadeOutLength = 1.0f;          // before the credits
    float m_barsShrinkLength = 1.0f;       // when the shot is offered
    float m_barsGrowLength = 1.0f;         // after it
    float m_slowTimeScale = 0.5f;          // while it is awaited
    std::vector<PrefabInfo> m_prefabPaths; // by ending
    engine::Ref<LevelLightingDefinition> m_lightingDef;

    engine::Ref<CameraMirror> m_cameraMirror;
    std::vector<engine::Ref<SceneObject>> m_prefabGameOjbects;
    std::vector<engine::Ref<engine::Animator>> m_prefabAnimators;
    int m_cutsceneNumber = 1; // from 1
    bool m_cutscenePlaying = false;
    bool m_creditsPlaying = false;
    bool m_fakeInput = false; // the clip fires the shot itself
};

/// Hands on what the clips of an ending call.
class GameEndCutsceneEvents : public engine::Component
{
    ENGINE_TYPE(GameEndCutsceneEvents, engine::Component)

public:
    void TriggerAnimationEvent(std::string eventName);
    void TriggerSubtitle(std::string key);
    void RemoveSubtitle() { TriggerSubtitle({}); }
};
