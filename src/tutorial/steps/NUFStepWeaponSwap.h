/*
 * Declares a tutorial step that can span several runs: Init and Cleanup frame the step, while
 * SetUpRun fetches the run's objects and resets its flag each time the game phase has been
 * entered. The event handlers lead either to HidePrompt alone, which leaves the step active, or on
 * to Finish, which moves the tutorial forward.
 */
#pragma once

#include "player/dying/PlayerDeath.h"
#include "tutorial/NUFStepBase.h"

class GameModeManager;
class PlayerAttack;
class PlayerLastChance;
class PlayerMovement;
class UIHUD;

/// The second run: soon after its start the player takes the other weapon.
class NUFStepWeaponSwap : public NUFStepBase
{
    ENGINE_TYPE(NUFStepWeaponSwap, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::WeaponSwap; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;

private:
    void SetUpRun();
    engine::Routine WaitForPrompt();
    void ShowPrompt(bool show);
    void HidePrompt() { ShowPrompt(false); }
    void OnSwapStarted(int newWeaponListIndex);
    void OnPlayerDeath(PlayerDeath::PlayerDeathType, ZombieBehaviour*) { HidePrompt(); }
    void OnPlayerStumble(float side, ZombieBehaviour* zombie, int force);
    void OnRunCompleted();
    void OnRunOver(bool won);
    void Finish();

    // Time scale while the prompt is open: at 0.03, one real second moves the run on by 0.03
    // seconds.
    float m_popupTimeScale = 0.03f;
    float m_sloMoFootstepPitch = 0.2f;
    float m_weaponSwapUIDistance = 50.0f; // metres from the start

    // Of the run
    engine::Ref<UIHUD> m_hud;
    // Null until the first run is set up, hence the checks in Cleanup.
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<PlayerLastChance> m_playerLastChance;
    engine::Ref<GameModeManager> m_gameModeManager;
    bool m_nufShown = false; // stays true when it is hidden again
    engine::RoutineHandle m_coroutine;
};
