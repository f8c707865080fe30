/*
 * Holds four tips tied to the story map. One asks for a rating after chosen stages, once the map's
 * animation is over; one points at the ladder of rewards and counts the stars to the next unlock;
 * one is marked done as soon as it is set up; and one passes its events on to a LootBagOverride.
 * The first two act on the name of the entered screen and read the player's progress from the
 * profile. Each class calls SetNUFDone when it has nothing more to do.
 */
#include "tutorial/tips/NUFContextualMapTips.h"

#include "content/progression/ProgressionCondition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "screens/story/StageSelectScreen.h"
#include "text/LocaliseText.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/shield/RaisedShield.h"

#include <algorithm>

// The player's opinion

void NUFContextualRateGame::Describe(engine::TypeBuilder<NUFContextualRateGame>& type)
{
    type.Field("m_stagesToShow", &NUFContextualRateGame::m_stagesToShow);
}

void NUFContextualRateGame::Cleanup()
{
    NUFContextualStepBase::Cleanup();
    if (m_stageSelect)
        m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFContextualRateGame::LaunchPopup);
}

// Sums the stages of the completed chapters and adds the highest stage of the first unfinished
// one. After a full chapter of 10 stages and a highest stage of 3 in the next, the result is 13,
// which is the fourteenth stage counted from 0.
int NUFContextualRateGame::LastStageWon() const
{
    int stages = 0;
    for (const ChapterProgress& chapter : m_playerProfile->ChapterProgress())
    {
        if (!chapter.ChapterComplete())
            return stages + chapter.HighestStageCompleted();
        stages += chapter.ChapterDefinition().NumStages();
    }
    return stages;
}

void NUFContextualRateGame::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFContextualStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName != Constants::StageSelectScreenName)
        return;
    if (m_playerProfile->GetValue(ProfileKeys::ShouldSkipRateGame).ToBoolean())
    {
        SetNUFDone();
        return;
    }
    // The stored count serves as an index into the list, so the list has to ascend: {14, 5}
    // becomes {5, 14}, and after one showing the next is due when LastStageWon gives 13.
    std::ranges::sort(m_stagesToShow);
    const int timesSeen = m_playerProfile->GetValue(ProfileKeys::NumTimesSeenRateGame);
    const auto next = static_cast<size_t>(timesSeen);
    if (next >= m_stagesToShow.size() || m_stagesToShow[next] != LastStageWon() + 1)
        return;
    // Kept because the stored count moves on in the next line, before the popup opens. Coming back
    // to the map at the same stage therefore does not ask again.
    m_currentStagesIndex = timesSeen;
    m_playerProfile->SetValue(ProfileKeys::NumTimesSeenRateGame, timesSeen + 1);
    m_stageSelect = StageSelectScreen::Instance;
    m_stageSelect->OnTriggerPostAnimationSequence.Add(this, &NUFContextualRateGame::LaunchPopup);
}

void NUFContextualRateGame::LaunchPopup()
{
    m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFContextualRateGame::LaunchPopup);
    const UIManager& ui = *GameContext::Instance()->UIManager;
    if (!ui.GetTopMostPopup() && !ui.IsLoadingScene())
        StartRoutine(LaunchPopupSoon());
}

engine::Routine NUFContextualRateGame::LaunchPopupSoon()
{
    {
        // The inner scope ends the shield before the popup is triggered, so this shield does not
        // cover it.
        const Utils::RaisedShield shield(false);
        co_await engine::Seconds(1.0f);
    }
    GameContext::Instance()->UIManager->Trigger("LaunchRateGamePopup");
    if (m_currentStagesIndex == 0)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::RateGameShown);
    else if (m_currentStagesIndex == 1)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::RateGame2Shown);
    // With two stages in the list, index 1 is the last: 1 + 1 == 2.
    if (m_currentStagesIndex + 1 == static_cast<int>(m_stagesToShow.size()))
        SetNUFDone();
}

// The ladder

void NUFContextualStoryLadderInfo::Describe(engine::TypeBuilder<NUFContextualStoryLadderInfo>& type)
{
    type.Field("m_minimumStage", &NUFContextualStoryLadderInfo::m_minimumStage);
}

void NUFContextualStoryLadderInfo::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFContextualStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName == Constants::StageSelectScreenName)
    {
        const auto& chapters = m_playerProfile->ChapterProgress();
        // Completed stages count from 0: with m_minimumStage at 2, the highest one must be at
        // least 1, the second stage of the first chapter.
        if (!chapters.empty() && chapters.front().HighestStageCompleted() >= m_minimumStage - 1)
            StartRoutine(HUBNUFPrompt(Constants::StageSelectScreenName, LadderButton, true));
    }
    else if (screenName == Constants::StoryRewardsLadderPopupScreenName &&
             m_playerProfile->GetCurrentGameMode() == GameMode::Story)
    {
        StartRoutine(HUBNUFPrompt(Constants::StageSelectScreenName, LadderButton, false));
        StartRoutine(Explain());
    }
}

engine::Routine NUFContextualStoryLadderInfo::Explain()
{
    const auto& ladder = Utils::GetUnlocksOrdered(Utils::RewardType::Story);
    const Utils::Unlock* next = Utils::NextUnlock(ladder, -1);
    if (!next)
    {
        SetNUFDone(); // there is nothing left to count towards
        co_return;
    }
    const engine::Ref<InputShieldScreen> shield = GameContext::Instance()->UIManager->InputShield();
    // Stars still missing for the next unlock: a target of 30 with 18 reached gives 12.
    shield->LadderStarsText()->SetParameters(
        {next->ProgressionCondition->Target - next->ProgressionCondition->Progression()});
    shield->LadderStarsText()->OnLocalise();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipStageDetailsEntered);
    DisableNUFUI();
    co_await WaitThenShowNUFUI("LadderStars", {}, 0.5f, false);
    co_await engine::Seconds(0.5f);
    co_await TapToContinue();
    DisableNUFUI();
    RestoreControls();
    SetNUFDone();
}

// The offer

void NUFContextualFirstTimeOffer::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    // Sets the pointers itself in place of the base class's Init; IsNUFStepValid still reads
    // m_nufManager after the tip is done.
    m_nufManager = &nufManager;
    m_playerProfile = &playerProfile;
    SetNUFDone();
}

bool NUFContextualFirstTimeOffer::IsNUFStepValid() const
{
    // With no step running, the map counts as open.
    return !m_nufManager->CurrentStep() || !m_nufManager->CurrentStep()->LocksStageSelect();
}

// Bags

void NUFContextualLootBagOverride::Describe(engine::TypeBuilder<NUFContextualLootBagOverride>& type)
{
    type.Field("m_lootBagOverride", &NUFContextualLootBagOverride::m_lootBagOverride);
}

void NUFContextualLootBagOverride::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFContextualStepBase::Init(nufManager, playerProfile);
    // For a stage index of 4, four completed stages still set the override up; with five, the
    // stage is behind the player and the tip is done.
    if (playerProfile.GetNumStoryStagesCompleted() > m_lootBagOverride.StageIndex())
        SetNUFDone();
    else
        m_lootBagOverride.Init(nufManager, *this, true);
}

void NUFContextualLootBagOverride::Cleanup()
{
    NUFContextualStepBase::Cleanup();
    m_lootBagOverride.Cleanup();
}

void NUFContextualLootBagOverride::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile,
                                            bool suppressIncrement)
{
    NUFContextualStepBase::SkipStep(nufManager, playerProfile, suppressIncrement);
    m_lootBagOverride.SkipStep(nufManager, *this, true, suppressIncrement);
}

// The override learns of scenes, phases and screens through this handler and the two below, each
// time after the base class has had its turn.
void NUFContextualLootBagOverride::OnSceneLoaded(std::string_view sceneName)
{
    NUFContextualStepBase::OnSceneLoaded(sceneName);
    m_lootBagOverride.OnSceneLoaded(sceneName);
}

void NUFContextualLootBagOverride::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFContextualStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    m_lootBagOverride.OnPhaseChangeEnd(phase, booting, newScene);
}

void NUFContextualLootBagOverride::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFContextualStepBase::OnScreenOrPopupEnter(screenName);
    m_lootBagOverride.OnScreenOrPopupEnter(screenName);
}
