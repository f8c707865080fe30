/*
 * Waits for a completed run and then moves the tutorial on. It attaches itself to the run that is
 * already going in Init, or to the one that a game phase has just loaded, and LeaveRun undoes what
 * FollowRun did. On the second stage a routine also reports the distances reached, until the
 * player dies or the run is left.
 */
#include "tutorial/steps/NUFStepPlaySecondLevel.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"

#include <algorithm>

void NUFStepPlaySecondLevel::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    const auto run = GameContext::Instance()->GameModeManager;
    if (run && run->m_runCompleted) // the player never swapped weapons on the way
        OnRunCompleted();
    else if (run)
        FollowRun();
}

void NUFStepPlaySecondLevel::Cleanup()
{
    NUFStepBase::Cleanup();
    LeaveRun();
}

void NUFStepPlaySecondLevel::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    if (phase != Constants::GamePhaseName)
        return;
    // The run followed so far is dropped first, so that neither its listeners nor its distance
    // reports are doubled.
    LeaveRun();
    FollowRun();
}

void NUFStepPlaySecondLevel::FollowRun()
{
    const auto game = GameContext::Instance();
    m_gameModeManager = game->GameModeManager;
    m_gameModeManager->OnRunCompleted.Add(this, &NUFStepPlaySecondLevel::OnRunCompleted);
    m_playerDeath = game->PlayerDeath;
    m_playerDeath->OnPlayerDeath.Add(this, &NUFStepPlaySecondLevel::OnPlayerDeath);
    m_playerMovement = game->PlayerMovement;
    // Indices start at 0, so 1 is the second stage; other runs count for completion but report no
    // distances.
    if (m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() == 1)
        m_funnelDistanceCoroutine = StartRoutine(ReportDistances());
}

void NUFStepPlaySecondLevel::LeaveRun()
{
    StopRoutine(m_funnelDistanceCoroutine);
    if (m_gameModeManager)
        m_gameModeManager->OnRunCompleted.Remove(this, &NUFStepPlaySecondLevel::OnRunCompleted);
    if (m_playerDeath)
        m_playerDeath->OnPlayerDeath.Remove(this, &NUFStepPlaySecondLevel::OnPlayerDeath);
}

engine::Routine NUFStepPlaySecondLevel::ReportDistances()
{
    constexpr int First = static_cast<int>(NUFFunnelStep::PlaySecondStage100m);
    constexpr int Last = static_cast<int>(NUFFunnelStep::PlaySecondStage1350m);
    for (int point = First; point <= Last; ++point)
    {
        // The points are 100 metres apart except for the last: the thirteenth is at 1300, and the
        // fourteenth would be at 1400 but is cut to 1350.
        const float distance = std::min(static_cast<float>(point - First + 1) * 100.0f, 1350.0f);
        // A lost player also ends the wait, and has to be checked first, before the position is
        // read.
        co_await engine::Until(
            [this, distance] { return !m_playerMovement || m_playerMovement->Transform().Position().z >= distance; });
        if (!m_playerMovement) // the player left
            co_return;
        m_nufManager->TriggerNUFFunnelEvent(static_cast<NUFFunnelStep>(point));
    }
}

void NUFStepPlaySecondLevel::OnPlayerDeath(PlayerDeath::PlayerDeathType, ZombieBehaviour*)
{
    StopRoutine(m_funnelDistanceCoroutine);
}

void NUFStepPlaySecondLevel::OnRunCompleted()
{
    // Reported before the increment, which may clean up this step.
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage2StageCompleted);
    m_nufManager->IncrementNUFStep();
}
