/*
 * Waits for the popup that announces a new chapter, whose opening advances the tutorial. Until
 * then it sends funnel events for story runs on the last stage of the first chapter: start and end
 * of loading on the way in, completion, then start and end of loading on the way out. A completion
 * flag, cleared as the run loads, decides whether the exit events are sent.
 */
#include "tutorial/steps/NUFStepBlueprintsInfo.h"

#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"

void NUFStepBlueprintsInfo::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    Game::UI().OnPhaseChangeBegin.Add(this, &NUFStepBlueprintsInfo::OnPhaseChangeBegin);
}

void NUFStepBlueprintsInfo::Cleanup()
{
    NUFStepBase::Cleanup();
    Game::UI().OnPhaseChangeBegin.Remove(this, &NUFStepBlueprintsInfo::OnPhaseChangeBegin);
}

bool NUFStepBlueprintsInfo::IsRightStage() const
{
    // RunStageIndex counts from 0: with six stages in the first chapter, index 5 gives 5 + 1 = 6
    // and matches. front() needs at least one chapter in the definition.
    return m_playerProfile->GetCurrentGameMode() == GameMode::Story &&
           m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() + 1 ==
               Utils::GetStoryChaptersDefinition()->m_chapters.front().NumStages();
}

void NUFStepBlueprintsInfo::OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view)
{
    if (booting || !IsRightStage())
        return;
    if (phase == Constants::GamePhaseName)
    {
        // Cleared on the way in, so that leaving an unfinished run sends no exit events.
        m_runCompleted = false;
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage6LevelLoadBegin);
    }
    else if (m_runCompleted)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage6ExitLevelLoadBegin);
}

void NUFStepBlueprintsInfo::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    if (booting || !IsRightStage())
        return;
    if (phase == Constants::GamePhaseName)
    {
        GameContext::Instance()->GameModeManager->OnRunCompleted.Add(this, &NUFStepBlueprintsInfo::OnRunCompleted);
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage6LevelLoaded);
    }
    else if (m_runCompleted)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage6ExitLevelLoadFinished);
}

void NUFStepBlueprintsInfo::OnRunCompleted()
{
    m_runCompleted = true;
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage6StageCompleted);
}

void NUFStepBlueprintsInfo::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    // Neither game mode nor stage is checked here; the popup alone ends the step.
    if (screenName == Constants::ChapterUnlockedPopupScreenName)
        m_nufManager->IncrementNUFStep();
}
