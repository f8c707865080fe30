/*
 * Gives the player a dog for completing a certain story stage. Loading that stage holds back
 * profile writes and sets the dog's cutscene; completing it starts a timer for the name entry.
 * UnlockCompanion runs either when that entry appears or when the run is over before it, and
 * m_runCompleted makes sure that only one of the two does it. It then moves the tutorial on,
 * releases the writes and flushes the profile.
 */
#include "tutorial/steps/NUFStepUnlockCompanion.h"

#include "companions/CompanionQueries.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/GameParts.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/InGameAudio.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/hud/InGameCompanionNameEntryUI.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/tabbar/FrameRunButtonUI.h"
#include "ui/tabbar/FrameScreen.h"

#include <utility>

void NUFStepUnlockCompanion::Describe(engine::TypeBuilder<NUFStepUnlockCompanion>& type)
{
    type.Field("m_stageIndex", &NUFStepUnlockCompanion::m_stageIndex)
        .Field("m_dogIndex", &NUFStepUnlockCompanion::m_dogIndex)
        .Field("m_dogIntroCutsceneContainer", &NUFStepUnlockCompanion::m_dogIntroCutsceneContainer)
        .Field("m_timeToShowNameEntryPopup", &NUFStepUnlockCompanion::m_timeToShowNameEntryPopup);
}

void NUFStepUnlockCompanion::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    GameContext::Instance()->UIManager->OnPhaseChangeBegin.Add(this, &NUFStepUnlockCompanion::OnPhaseChangeBegin);
    // This event belongs to the class and not to one HUD, so it is there before any run and must
    // be removed in Cleanup.
    UIHUD::OnRunOver.Add(this, &NUFStepUnlockCompanion::OnRunOver);
    // Saves from before the tutorial may have come further: nobody plays the stage again for a dog they have.
    if (playerProfile.IsStageComplete(m_stageIndex) && playerProfile.GetCompanionLevel(m_dogIndex) >= 0)
        nufManager.IncrementNUFStep();
}

void NUFStepUnlockCompanion::Cleanup()
{
    NUFStepBase::Cleanup();
    const auto game = GameContext::Instance();
    game->UIManager->OnPhaseChangeBegin.Remove(this, &NUFStepUnlockCompanion::OnPhaseChangeBegin);
    UIHUD::OnRunOver.Remove(this, &NUFStepUnlockCompanion::OnRunOver);
    // Outside a run there may be no manager to remove the listener from.
    if (game->GameModeManager)
        game->GameModeManager->OnRunCompleted.Remove(this, &NUFStepUnlockCompanion::OnRunCompleted);
    HoldProfileWrites(false);
}

void NUFStepUnlockCompanion::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool)
{
    NUFStepBase::SkipStep(nufManager, playerProfile, true);
    // Remembered for OnRunCompleted: the stage still has to be won for the dog, but the name is no
    // longer asked for.
    m_skippingNonCrucialSteps = true;
    Init(nufManager, playerProfile);
}

bool NUFStepUnlockCompanion::IsOnStage() const
{
    return m_playerProfile->GetCurrentGameMode() == GameMode::Story &&
           m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() == m_stageIndex;
}

/// Only the one hold of this step: others have their own.
void NUFStepUnlockCompanion::HoldProfileWrites(bool hold)
{
    // Passes on changes only. Two calls with true pause the writes once, and a false without a
    // hold does nothing, so callers need not know the state.
    if (std::exchange(m_holdsProfileWrites, hold) != hold)
        m_playerProfile->PauseProfileWrites(hold);
}

/// The daily mode, to which the player was sent just before, would go on asking for another run.
void NUFStepUnlockCompanion::PointBackToTheStory(bool active)
{
    if (const FrameScreen* frame = Game::UI().Frame())
        frame->RunButton()->GetObject()->GetComponent<engine::Animator>()->SetBool("NUFPrompt", active);
}

// The run

void NUFStepUnlockCompanion::OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view)
{
    if (booting)
        return;
    // Leaving the run in any way ends the hold, also without a win.
    if (phase != Constants::GamePhaseName)
        HoldProfileWrites(false);
    if (!IsOnStage())
        return;
    if (phase == Constants::GamePhaseName)
    {
        // A new attempt must not inherit the result of the one before.
        m_runCompleted = false;
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage3LevelLoadBegin);
    }
    else if (m_runCompleted)
    {
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage3ExitLevelLoadBegin);
    }
}

void NUFStepUnlockCompanion::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    // Once a game phase has been loaded this stays true, whichever stage it was.
    m_hasRun |= phase == Constants::GamePhaseName;
    if (phase != Constants::GamePhaseName || !IsOnStage())
        return;
    HoldProfileWrites(true);
    const auto game = GameContext::Instance();
    game->CutsceneManager->SetCutsceneOverride(m_dogIntroCutsceneContainer);
    game->GameModeManager->OnRunCompleted.Add(this, &NUFStepUnlockCompanion::OnRunCompleted);
    game->InGameAudio->AddDogCutSceneSFX();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage3LevelLoaded);
}

void NUFStepUnlockCompanion::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    // Called for every screen, so entering any other one switches the prompt off again.
    PointBackToTheStory(screenName == Constants::DailyModeScreenName && m_hasRun);
    if (!IsOnStage())
        return;
    if (screenName == Constants::StageChallengeResultsScreenName)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage3ShowChallengeResults);
    else if (screenName == Constants::LootBagScreenName)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage3ShowLootBagOptions);
}

void NUFStepUnlockCompanion::OnRunCompleted()
{
    m_runCompleted = true;
    if (!m_skippingNonCrucialSteps)
        m_nameEntry = StartRoutine(AskForName());
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::Stage3StageCompleted);
}

/// The last scene was skipped, or there is none. The player can still name the dog in the armory.
void NUFStepUnlockCompanion::OnRunOver(bool)
{
    // Also false when AskForName has already unlocked the dog, which keeps the step from being
    // incremented twice.
    if (!m_runCompleted)
        return;
    // Otherwise the name entry could still appear after the dog has been unlocked here.
    StopRoutine(m_nameEntry);
    UnlockCompanion();
}

// The dog

engine::Routine NUFStepUnlockCompanion::AskForName()
{
    co_await engine::Seconds(m_timeToShowNameEntryPopup);
    // The game stands still while the name is typed; OnCompanionNameSet lets it go on.
    engine::Time::SetScale(0.0f);
    GameContext::Instance()->HUD->NUFNodes()->ShowCompanionNameEntry(true);
    // Unlocking increments the step and may clean it up, so the manager is held separately for the
    // last event.
    const engine::Ref<NUFManager> tutorial = m_nufManager;
    UnlockCompanion();
    tutorial->TriggerNUFFunnelEvent(NUFFunnelStep::CompanionNameEntryShown);
}

void NUFStepUnlockCompanion::UnlockCompanion()
{
    // Level 0 already counts as owned: Init checks for a level of at least 0.
    m_playerProfile->SetCompanionLevel(m_dogIndex, 0, false);
    m_playerProfile->UnlockCompanions();
    if (const CompanionDefinition* dog = Utils::GetCompanionDefinition(m_dogIndex))
        ArmoryEvents::OnCompanionUpgraded.Raise(*dog, m_playerProfile->GetCompanionLevel(m_dogIndex));
    m_runCompleted = false;
    m_nufManager->IncrementNUFStep();
    // After the increment, so that the dog and the tutorial's progress are both in the profile
    // when it is flushed. If Cleanup has released the hold already, this does nothing.
    HoldProfileWrites(false);
    m_playerProfile->Flush();
}

void NUFStepUnlockCompanion::OnCompanionNameSet(const std::string& name)
{
    // Has to come before CloseNameEntry, whose wait is in game time and would never end at a scale
    // of 0.
    engine::Time::SetScale(1.0f);
    m_playerProfile->SetValue(ProfileKeys::CompanionName(m_dogIndex), name);
    GameContext::Instance()->HUD->NUFNodes()->CompanionNameEntryUI()->OnCompanionNameSet.Remove(
        this, &NUFStepUnlockCompanion::OnCompanionNameSet);
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::CompanionNameEntered);
    StartRoutine(CloseNameEntry());
}

engine::Routine NUFStepUnlockCompanion::CloseNameEntry()
{
    co_await engine::Seconds(0.2f);
    // The run may have been left during the wait, so the HUD is asked for again and checked.
    if (const auto display = GameContext::Instance()->HUD)
        display->NUFNodes()->ShowCompanionNameEntry(false);
}
