#pragma once

#include "player/dying/PlayerDeath.h"
#include "tutorial/NUFConditionalStep.h"

class BootScreen;
class FirstStageNUFUI;
class PlayerAttack;
class PlayerMovement;
class UIHUD;
class ZombieBehaviour;

/// The game begins with a run, not with a menu. On the way it teaches to shoot, to steer and to run into a crate; until
/// then the player cannot.
class NUFStepPlayFirstLevel : public NUFConditionalStep
{
    ENGINE_TYPE(NUFStepPlayFirstLevel, NUFConditionalStep)

public:
    /// In this run. Other hints wait for it.
    static bool CrateStepWillHappen() { return s_crateStepWillHappen; }

    NUFStep GetNUFStep() const override { return NUFStep::PlayFirstStage; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;
    /// Nobody skips it.
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;

protected:
    void OnDestroy() override { s_crateStepWillHappen = false; }
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;
    virtual void SetCrateStepWillHappen(bool willHappen) { s_crateStepWillHappen = willHappen; }
    virtual void OnRunWon();

private:
    static const std::string& FirstStage();
    void ChooseRun() const;
    void OnBootScreenExit();

    // The run
    void SetUpRun();
    void CreateOverlay();
    void ListenToCutscene();
    float PlayerZ() const;
    engine::Routine ReportDistances();
    void OnRunCompleted();
    void OnRunLeft(std::string_view phase, bool booting, std::string_view newScene);
    void OnPlayerDeath(PlayerDeath::PlayerDeathType deathType, ZombieBehaviour* zombie);

    // The lessons
    engine::Routine TeachShooting();
    engine::Routine TeachSteering();
    engine::Routine TeachCrate();
    void OnTriggerDown();
    static void AwaitNewPress();
    void ShowPrompt(engine::SceneObject& prompt);
    void HidePrompt();
    void ShowCratePrompt(bool show);
    void HideAllPrompts();

    static inline bool s_crateStepWillHappen = false;

    float m_popupTimeScale = 0.03f;
    float m_sloMoFootstepPitch = 0.2f;
    std::string m_weaponToEquip = "Pistol01";
    // Along the run, in metres
    float m_shootInstructionsDistance = 50.0f;
    float m_shootInstructionsHideDistance = 57.0f;
    float m_moveInstructionsDistance = 130.0f;
    float m_moveInstructionsHideDistance = 150.0f;
    float m_crateInstructionsDistance = 310.0f;
    float m_crateAutoResumeDistance = 460.0f;

    engine::Ref<BootScreen> m_bootScreen;
    engine::Ref<UIHUD> m_hud;
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<FirstStageNUFUI> m_nufUI;
    engine::Ref<engine::SceneObject> m_shownPrompt; // of the first two
    engine::RoutineHandle m_funnelDistanceCoroutine;
};
