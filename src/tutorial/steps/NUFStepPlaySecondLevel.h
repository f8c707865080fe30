/*
 * Declares the step that follows a run until it is completed, and holds references to that run's
 * parts so that its listeners can be removed again.
 */
#pragma once

#include "player/dying/PlayerDeath.h"
#include "tutorial/NUFStepBase.h"

class GameModeManager;
class PlayerMovement;

/// The player has been taught enough for now, and wins a run.
class NUFStepPlaySecondLevel : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepPlaySecondLevel, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::PlaySecondStage; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;

private:
    void FollowRun();
    void LeaveRun();
    engine::Routine ReportDistances();
    void OnPlayerDeath(PlayerDeath::PlayerDeathType deathType, ZombieBehaviour* zombie);
    void OnRunCompleted();

    // Of the run that it follows
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<GameModeManager> m_gameModeManager;
    // Kept so that a death, the next run or the end of the step can stop the distance reports.
    engine::RoutineHandle m_funnelDistanceCoroutine;
};
