#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

class PlayerCollisionHandler;

/// How far the player has to run, how far they came, and what the profile learns when they arrive. Distances in metres.
class GameModeManager : public engine::Component
{
    ENGINE_TYPE(GameModeManager, engine::Component)

public:
    /// The player arrived. The result is in the profile, but no new stage is unlocked yet.
    engine::Event<> OnRunCompleted;
    engine::Event<> OnTimeOut;
    // A stage was won for the first time. The chapter; the last event also names the stage within it.
    static inline engine::Event<int> OnPreFinalCompleted; // one stage of the chapter is left
    static inline engine::Event<int> OnFinalCompleted;    // none is
    static inline engine::Event<int, int> OnStageComplete;

    /// Where the run ends and where it began, along it. Without a target it never ends by distance.
    void Init(int targetDistance, int spawnDistance);

    int TargetDistance() const { return m_targetDistance; }
    bool TargetDistanceValid() const { return m_targetDistance > 0; }
    float GetCurrentZ() const;
    float GetStartZ() const { return static_cast<float>(m_spawnDistance); }
    float GetDistanceAlongRun() const { return GetCurrentZ() - GetStartZ(); }
    /// As players read it: what is left, or without a target how far they are.
    float GetRemainingRunDistance() const;
    /// For the developer menus: metres more on the display.
    void SetDebugExtraDistance(float metres) { m_debugExtraDistance = metres; }
    float DebugExtraDistance() const { return m_debugExtraDistance; }

    // A run ends once; what comes later changes nothing.
    void RunCompleted();
    void PlayerRanOutOfTime();

    bool m_runCompleted = false; // or timed out

    // Wired by the scene
    engine::Ref<engine::SceneObject> m_playerPhysics; // stands where the player is
    engine::Ref<PlayerCollisionHandler> m_playerCollisionHandler;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void OnCutsceneStarted();
    void OnIntroCutsceneFinished();
    void UpdateStoryStagesHistory() const;
    void CheckUnlockNextStage() const;

    int m_targetDistance = -1;
    int m_spawnDistance = -1;
    float m_debugExtraDistance = 0.0f;
};
