/*
 * Advances the tutorial when the results screen appears after a completed story run on the wanted
 * stage or a later one. Along the way it sends funnel events for whichever stage is being played,
 * not just the wanted one. Phase changes, the loading of the world and the end of the run each
 * supply one point, and SendFunnelEvent turns stage and point into an enum value.
 */
#include "tutorial/steps/NUFStepCompleteLevel.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/GameParts.h"
#include "game/WorldManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"

namespace
{

constexpr int LastEnumLevelNum = 19; // later stages have points without names
// Distance between the same point of two neighbouring stages. It must match the layout of
// NUFFunnelStep, or the computed values for later stages land on the wrong point.
constexpr int EnumValuesPerLevel = 5;

std::optional<NUFFunnelStep> FunnelPointOf(int stage, std::string_view point)
{
    // Stage 3 with "LevelLoaded" looks up "Stage3LevelLoaded". The result is empty when the enum
    // has no such name.
    return base::EnumFromName<NUFFunnelStep>("Stage" + std::to_string(stage) + std::string(point));
}

} // namespace

void NUFStepCompleteLevel::Describe(engine::TypeBuilder<NUFStepCompleteLevel>& type)
{
    type.Field("m_nufStep", &NUFStepCompleteLevel::m_nufStep)
        .Field("m_stageNum", &NUFStepCompleteLevel::m_stageNum)
        .Field("m_autoCompleteIfStageAlreadyCompleted", &NUFStepCompleteLevel::m_autoCompleteIfStageAlreadyCompleted);
}

void NUFStepCompleteLevel::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    Game::UI().OnPhaseChangeBegin.Add(this, &NUFStepCompleteLevel::OnPhaseChangeBegin);
    // With m_stageNum at 4, four completed stages are enough to pass at once; with three, the step
    // waits for a world to load.
    if (m_autoCompleteIfStageAlreadyCompleted && playerProfile.GetNumStoryStagesCompleted() >= m_stageNum)
        nufManager.IncrementNUFStep();
    else
        WorldManager::WorldManagerLoaded.Add(this, &NUFStepCompleteLevel::OnWorldLoaded);
}

void NUFStepCompleteLevel::Cleanup()
{
    NUFStepBase::Cleanup();
    Game::UI().OnPhaseChangeBegin.Remove(this, &NUFStepCompleteLevel::OnPhaseChangeBegin);
    WorldManager::WorldManagerLoaded.Remove(this, &NUFStepCompleteLevel::OnWorldLoaded);
}

int NUFStepCompleteLevel::CurrentStage() const
{
    // The profile counts stages from 0, the step from 1: index 0 is stage 1.
    return m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() + 1;
}

bool NUFStepCompleteLevel::IsStoryRun() const
{
    return m_playerProfile->GetCurrentGameMode() == GameMode::Story;
}

void NUFStepCompleteLevel::OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view)
{
    if (booting || !IsStoryRun())
        return;
    if (phase == Constants::GamePhaseName)
    {
        m_runCompleted = false;
        SendFunnelEvent(CurrentStage(), "LevelLoadBegin");
    }
    else if (m_runCompleted)
        SendFunnelEvent(CurrentStage(), "ExitLevelLoadBegin");
}

void NUFStepCompleteLevel::OnWorldLoaded()
{
    GameContext::Instance()->GameModeManager->OnRunCompleted.Add(this, &NUFStepCompleteLevel::OnRunCompleted);
    SendFunnelEvent(CurrentStage(), "LevelLoaded");
}

void NUFStepCompleteLevel::OnRunCompleted()
{
    m_runCompleted = true;
    SendFunnelEvent(CurrentStage(), "StageCompleted");
}

void NUFStepCompleteLevel::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    // The results screen counts only after a completed run, so showing it in another mode or
    // without a completion does not advance the tutorial.
    if (screenName != Constants::StageChallengeResultsScreenName || !m_runCompleted || !IsStoryRun())
        return;
    const int stage = CurrentStage();
    // Later stages count too: a step waiting for stage 4 also ends on stage 5.
    if (stage >= m_stageNum)
        m_nufManager->IncrementNUFStep();
    SendFunnelEvent(stage, "ExitLevelLoadFinished");
}

void NUFStepCompleteLevel::SendFunnelEvent(int stage, std::string_view point) const
{
    // Named values come first. Beyond stage 19 the value is counted on from stage 19: stage 21
    // gives the value of the same point at 19 plus 5 * (21 - 19) = 10. An unnamed point at stage
    // 19 or below is only logged.
    if (const auto named = FunnelPointOf(stage, point))
        m_nufManager->TriggerNUFFunnelEvent(*named);
    else if (stage > LastEnumLevelNum)
        m_nufManager->TriggerNUFFunnelEvent(
            static_cast<NUFFunnelStep>(static_cast<int>(FunnelPointOf(LastEnumLevelNum, point).value()) +
                                       EnumValuesPerLevel * (stage - LastEnumLevelNum)));
    else
        engine::Log::Plain("Trying to send funnel int for level below " + std::to_string(LastEnumLevelNum) +
                           ", why doesn't this have a NUFFunnelStep enum value?");
}
