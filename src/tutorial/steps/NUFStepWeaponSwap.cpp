/*
 * Teaches the weapon swap during a run: attacks and swaps are off at the start, and after a set
 * distance the run slows down and a prompt appears. SetUpRun prepares each run and starts
 * WaitForPrompt, and ShowPrompt opens and closes the prompt for all the handlers. A swap or a
 * completed run ends the step, while a death, a struggle, a stumble with a zombie or the end of
 * the run just hides the prompt. m_nufShown sees to it that the prompt opens at most once in a
 * run.
 */
#include "tutorial/steps/NUFStepWeaponSwap.h"

#include "content/levels/LevelDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "tutorial/NUFManager.h"
#include "tutorial/RunPace.h"
#include "ui/ScreenNames.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"

void NUFStepWeaponSwap::Describe(engine::TypeBuilder<NUFStepWeaponSwap>& type)
{
    type.Field("m_popupTimeScale", &NUFStepWeaponSwap::m_popupTimeScale)
        .Field("m_sloMoFootstepPitch", &NUFStepWeaponSwap::m_sloMoFootstepPitch)
        .Field("m_weaponSwapUIDistance", &NUFStepWeaponSwap::m_weaponSwapUIDistance);
}

void NUFStepWeaponSwap::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    UIHUD::OnRunOver.Add(this, &NUFStepWeaponSwap::OnRunOver);
}

void NUFStepWeaponSwap::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    if (phase == Constants::GamePhaseName)
        SetUpRun();
}

void NUFStepWeaponSwap::SetUpRun()
{
    const auto game = GameContext::Instance();
    m_hud = game->HUD;
    m_playerMovement = game->PlayerMovement;
    m_playerAttack = game->PlayerAttack;
    m_playerDeath = game->PlayerDeath;
    m_playerLastChance = game->PlayerLastChance;
    m_gameModeManager = game->GameModeManager;
    m_playerAttack->OnSwapWeaponStarted.Add(this, &NUFStepWeaponSwap::OnSwapStarted);
    m_playerDeath->OnPlayerDeath.Add(this, &NUFStepWeaponSwap::OnPlayerDeath);
    m_playerLastChance->OnLastChanceStruggleBegin.Add(this, &NUFStepWeaponSwap::HidePrompt);
    m_playerMovement->OnPlayerStumble.Add(this, &NUFStepWeaponSwap::OnPlayerStumble);
    m_gameModeManager->OnRunCompleted.Add(this, &NUFStepWeaponSwap::OnRunCompleted);

    // Both stay off until ShowPrompt switches them on. A swap tried meanwhile still reaches
    // OnSwapStarted, with index -1.
    m_playerAttack->SetAttackingEnabled(false);
    m_playerAttack->SetSwappingEnabled(false);
    m_hud->LeaveOutPauseButton(true);
    m_hud->ShowWeaponSwapButton(false);
    m_nufShown = false;
    StopRoutine(m_coroutine); // of a run that was begun again
    m_coroutine = StartRoutine(WaitForPrompt());
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::WeaponSwapLevelLoadFinished);
}

void NUFStepWeaponSwap::Cleanup()
{
    NUFStepBase::Cleanup();
    UIHUD::OnRunOver.Remove(this, &NUFStepWeaponSwap::OnRunOver);
    StopRoutine(m_coroutine);
    if (m_playerAttack)
    {
        HidePrompt();
        m_playerAttack->OnSwapWeaponStarted.Remove(this, &NUFStepWeaponSwap::OnSwapStarted);
        // HidePrompt returns at once when the prompt was not shown in this run, so attacks need
        // switching on here too.
        m_playerAttack->SetAttackingEnabled(true);
    }
    if (m_playerDeath)
        m_playerDeath->OnPlayerDeath.Remove(this, &NUFStepWeaponSwap::OnPlayerDeath);
    if (m_playerLastChance)
        m_playerLastChance->OnLastChanceStruggleBegin.Remove(this, &NUFStepWeaponSwap::HidePrompt);
    if (m_playerMovement)
        m_playerMovement->OnPlayerStumble.Remove(this, &NUFStepWeaponSwap::OnPlayerStumble);
    if (m_gameModeManager)
        m_gameModeManager->OnRunCompleted.Remove(this, &NUFStepWeaponSwap::OnRunCompleted);
}

engine::Routine NUFStepWeaponSwap::WaitForPrompt()
{
    co_await engine::NextFrame();
    m_hud->ShowWeaponSwapButton(false);
    // Also ends when the player object is gone, which the check below tells apart. With a spawn at
    // z = 10 and a distance of 50, the prompt is due from z = 60. Without a world or a level
    // definition the wait goes on.
    co_await engine::Until([this] {
        const auto world = GameContext::Instance()->WorldManager;
        return !m_playerMovement || (world && world->m_levelDefinition &&
                                     m_playerMovement->Transform().Position().z >=
                                         world->m_levelDefinition->m_spawnPos.z + m_weaponSwapUIDistance);
    });
    if (m_playerMovement) // else the player left
        ShowPrompt(true);
}

void NUFStepWeaponSwap::ShowPrompt(bool show)
{
    // The flag records that the prompt has been shown, not that it is open. Hiding before the
    // first showing and showing a second time both return here. Hiding twice passes this check,
    // but wasOpen is then false, so the pace is restored just once.
    if (show == m_nufShown)
        return;
    m_hud->ShowWeaponSwapButton(true);
    const auto& prompt = m_hud->NUFNodes()->WeaponSwap();
    const bool wasOpen = prompt.Holder->ActiveSelf();
    prompt.Holder->SetActive(show);
    m_playerAttack->SetSwappingEnabled(true);
    m_playerAttack->SetAttackingEnabled(!show);
    if (show)
    {
        prompt.ShowForHand(*m_playerProfile);
        RunPace::SlowDown(m_popupTimeScale, m_sloMoFootstepPitch);
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::WeaponSwapPromptSwapWeapon);
        m_nufShown = true;
    }
    else if (wasOpen)
        RunPace::Restore();
}

void NUFStepWeaponSwap::OnSwapStarted(int newWeaponListIndex)
{
    // Index -1 before the prompt brings the prompt forward; -1 after it, or a real index such as 1
    // at any time, ends the step.
    const bool isRefused = newWeaponListIndex == -1;
    if (!isRefused || m_nufShown)
    {
        HidePrompt();
        Finish();
        return;
    }
    // The player knows already; the prompt comes early.
    StopRoutine(m_coroutine);
    ShowPrompt(true);
}

void NUFStepWeaponSwap::OnPlayerStumble(float, ZombieBehaviour* zombie, int)
{
    // A stumble without a zombie leaves the prompt open.
    if (zombie)
        HidePrompt();
}

void NUFStepWeaponSwap::OnRunCompleted()
{
    // Gets a run without a prompt past the first check in ShowPrompt, so that the button, swapping
    // and attacks are switched on again. If nothing was open, the pace stays untouched.
    m_nufShown = true;
    HidePrompt();
    Finish();
}

/// Also for those who leave, or begin it again. They still run on for a moment, perhaps to where the prompt would show.
void NUFStepWeaponSwap::OnRunOver(bool)
{
    StopRoutine(m_coroutine);
    HidePrompt();
}

void NUFStepWeaponSwap::Finish()
{
    // Both callers have hidden the prompt before, so the pace and the attacks are restored by now.
    m_hud->LeaveOutPauseButton(false);
    m_nufManager->IncrementNUFStep();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::WeaponSwapWeaponSwapped);
}
