#include "screens/story/StageSelectScreen.h"

#include "content/StoryChaptersDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/story/ChapterMapUI.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/unlocks/ChapterChallengeGachaUI.h"
#include "text/LocaliseTextExtensions.h"
#include "tutorial/prompts/NUFPromptAudioLoopComponent.h"
#include "ui/ScreenNames.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/background/UIBackground.h"
#include "ui/popups/Popups.h"
#include "ui/shield/InputShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>

namespace
{

constexpr float PauseBeforeFinalStage = 0.25f; // seconds

/// Whether it was set; from now on it is not.
bool TakeFlag(PlayerProfile& profile, std::string_view key)
{
    if (!profile.GetValue(key).ToBoolean())
        return false;
    profile.SetValue(key, false);
    return true;
}

} // namespace

void StageSelectScreen::Describe(engine::TypeBuilder<StageSelectScreen>& type)
{
    type.Field("m_storyChaptersDefinition", &StageSelectScreen::m_storyChaptersDefinition)
        .Field("m_chapterLabelText", &StageSelectScreen::m_chapterLabelText)
        .Field("m_chapterName", &StageSelectScreen::m_chapterName)
        .Field("m_previousButton", &StageSelectScreen::m_previousButton)
        .Field("m_nextButton", &StageSelectScreen::m_nextButton)
        .Field("chapterChallengeGachaUI", &StageSelectScreen::chapterChallengeGachaUI)
        .Field("m_storyRewardLadderButton", &StageSelectScreen::m_storyRewardLadderButton)
        .Field("m_storyRewardLadderHighLight", &StageSelectScreen::m_storyRewardLadderHighLight)
        .Field("m_animator", &StageSelectScreen::m_animator)
        .Field("m_eliteNode", &StageSelectScreen::m_eliteNode)
        .Field("m_nufStateRules", &StageSelectScreen::m_nufStateRules)
        .Field("m_companionNameHelper", &StageSelectScreen::m_companionNameHelper)
        .Field("m_starTrails", &StageSelectScreen::m_starTrails)
        .Field("m_starTarget", &StageSelectScreen::m_starTarget)
        .Field("m_starUpdateSpeed", &StageSelectScreen::m_starUpdateSpeed)
        .Field("m_mapNodeScrollSpeed", &StageSelectScreen::m_mapNodeScrollSpeed)
        .Field("m_starSpeed", &StageSelectScreen::m_starSpeed)
        .Field("m_bezierVariationMin", &StageSelectScreen::m_bezierVariationMin)
        .Field("m_bezierVariationMax", &StageSelectScreen::m_bezierVariationMax)
        .Field("m_delayBeforeUnlock", &StageSelectScreen::m_delayBeforeUnlock)
        .Field("m_delayBeforeFrameTrail", &StageSelectScreen::m_delayBeforeFrameTrail)
        .Field("m_delayAfterFrameTrail", &StageSelectScreen::m_delayAfterFrameTrail)
        .Method("NextChapter", &StageSelectScreen::NextChapter)
        .Method("PrevChapter", &StageSelectScreen::PrevChapter);
}

MapCameraScroller& StageSelectScreen::Scroller()
{
    return *Game::UI().UIBackground()->StoryCameraScroller();
}

StageNodeUI* StageSelectScreen::NodeOf(const StoryStage& stage)
{
    return Game::UI().UIBackground()->ChapterMapUI().at(static_cast<size_t>(stage.chapter))->GetStageNode(stage.stage);
}

ChapterProgress& StageSelectScreen::ProgressOf(int chapter) const
{
    return m_playerProfile->ChapterProgress().at(static_cast<size_t>(chapter));
}

const StoryChaptersDefinition& StageSelectScreen::StoryChaptersDefinition() const
{
    return *m_storyChaptersDefinition;
}

// Coming and going

void StageSelectScreen::OnCreate()
{
    UIScreen::OnCreate();
    Instance = this;
}

void StageSelectScreen::OnStart()
{
    Scroller().OnIndexChanged.Add(this, &StageSelectScreen::OnSelectionChanged);
    FrameScreen::OnFrameSwitched.Add(this, &StageSelectScreen::OnFrameChanged);
    Game::UI().OnPhaseChangeBegin.Add(this, &StageSelectScreen::OnPhaseChangeBegin);
    OnSelectionChanged(Scroller().CurrentIndex());
}

void StageSelectScreen::OnDestroy()
{
    if (!GameContext::Exists() || !GameContext::Instance()->UIManager)
        return;
    StopMapSequence();
    Game::UI().WaitForReturnToStageSelect = false;
}

void StageSelectScreen::OnPhaseChangeBegin(std::string_view, bool, std::string_view)
{
    StopMapSequence(); // the map goes before this screen does
}

void StageSelectScreen::OnFlowNodeChanged(const UIFlowNode& newFlowNode, const UIFlowNode* previousFlowNode)
{
    UIScreen::OnFlowNodeChanged(newFlowNode, previousFlowNode);
    if (!previousFlowNode || previousFlowNode == &newFlowNode) // after a lost run, or by a link that starts the game
        m_isBackFromStage = !Game::UI().Booting();
    else
        m_isBackFromStage = previousFlowNode->m_flowNodeName == Constants::LootBagScreenName ||
                            previousFlowNode->m_flowNodeName == Constants::StageDetailsScreenName;
}

void StageSelectScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    GameContext::Instance()->StaticBackgroundRenderManager->SetStaticBackground(false, true);
    FrameScreenNotifications::TryRefreshNotifications();
    Game::UI().UIBackground()->SetModeBackgroundVisible(GameMode::Story, nullptr);
    if (!Game::UI().WaitForReturnToStageSelect)
    {
        RefreshChapterChallengeGachaUI();
        if (!m_initialised)
            RefreshUIState();
        else if (!m_animating) // a sequence that was left in the middle goes on, and its end is still to come
        {
            if (ShowsNextStage())
                Scroller().SetToStageNode(m_unlockedChapter, m_unlockedStage, true);
            OnAnimationSequenceFinished(SceneEntryReason::SceneChange);
        }
        m_initialised = true;
    }
    m_playerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Story));
    m_playerProfile->SetValue(ProfileKeys::ZQ1EDaily, false);
    m_playerProfile->Flush();
    Scroller().SetActive(true);
    Scroller().ResetPosition();
    Game::UI().WaitForReturnToStageSelect = false;
}

void StageSelectScreen::OnFocusRegained()
{
    UIScreen::OnFocusRegained();
    FrameScreenNotifications::TryRefreshNotifications();
    RefreshCollectButton();
    Game::UI().WaitForReturnToStageSelect = false;
    m_storyRewardLadderHighLight->SetManualDisable(false);
    if (!m_animating && m_frameChanged)
        OnAnimationSequenceFinished(SceneEntryReason::FrameChanged);
    m_frameChanged = false;
}

void StageSelectScreen::OnPopupLaunchedOver(UIPopup& popup)
{
    UIScreen::OnPopupLaunchedOver(popup);
    m_storyRewardLadderHighLight->SetManualDisable(true);
}

void StageSelectScreen::OnScreenExit()
{
    UIScreen::OnScreenExit();
    // The player may be back already, before the outro was over.
    if (Game::UI().UIBackground() && Game::UI().CurrentScreen() != this)
        Scroller().SetActive(false);
}

void StageSelectScreen::OnBackButtonHit()
{
    Trigger("FramePlayerHubOnClick");
}

void StageSelectScreen::OnDeepLinkedTo()
{
    UIScreen::OnDeepLinkedTo();
    const engine::SceneObject* shown = Game::UI().CurrentScreenOrPopup();
    if (shown &&
        (shown->Name() == Constants::StageDetailsScreenName || shown->Name() == Constants::PreRunEquipScreenName))
        Trigger("FrameStoryOnClick");
}

void StageSelectScreen::OnFrameChanged(FrameButton currentTab, FrameButton)
{
    if (currentTab == FrameButton::Story)
        m_frameChanged = true;
}

engine::Animator* StageSelectScreen::GetNufButtonAnimator(int, int)
{
    return m_storyRewardLadderButton ? m_storyRewardLadderButton->GetComponent<engine::Animator>() : nullptr;
}

// The map

void StageSelectScreen::RefreshUIState()
{
    m_selectedChapter = m_playerProfile->GetValue(ProfileKeys::UIChapterIndex);
    Scroller().SetChapter(m_selectedChapter, true);
    UpdateUnlockedProgress();
    InitStagesUI();
    InitChapterMap();
    StopMapSequence(); // two would reveal everything twice
    m_stageSelectAnimsCoroutine = GameContext::Instance()->StartRoutine(UpdateMapSequence());
}

void StageSelectScreen::UpdateUnlockedProgress()
{
    m_unlockedChapter = m_playerProfile->GetCurrentChapterIndex();
    const int highest = ProgressOf(m_unlockedChapter).HighestStageCompleted();
    // The stage that the last run opened stays locked until the sequence reveals it.
    if (!m_playerProfile->GetValue(ProfileKeys::UIStageUnlocked).ToBoolean())
        m_unlockedStage = highest + 1;
    else if (highest == -1 && m_unlockedChapter > 0)
        m_unlockedStage = ProgressOf(--m_unlockedChapter).HighestStageCompleted();
    else
        m_unlockedStage = std::max(highest, 0);
}

bool StageSelectScreen::ShowsNextStage() const
{
    return !m_isBackFromStage && NodeOf({m_unlockedChapter, m_unlockedStage}); // after the story there is none
}

void StageSelectScreen::InitStagesUI() const
{
    LocaliseTextExtensions::SetText(m_chapterLabelText, "STORY_CHAPTER_NUMBER", {m_selectedChapter + 1});
    LocaliseTextExtensions::SetText(m_chapterName, ChapterTitleKey(m_selectedChapter));
    if (m_previousButton)
        m_previousButton->SetActive(m_selectedChapter != 0);
    if (m_nextButton)
        m_nextButton->SetActive(m_selectedChapter != StoryStage::Final().chapter);
    m_eliteNode->SetActive(ProgressOf(m_selectedChapter).EliteModeUnlocked());
}

void StageSelectScreen::InitChapterMap()
{
    const int lastUnlockedStage = m_unlockedStageOverride >= 0 ? m_unlockedStageOverride : m_unlockedStage;
    int chapter = 0;
    for (const auto& map : Game::UI().UIBackground()->ChapterMapUI())
    {
        map->GetObject()->SetActive(true);
        map->Init(*this, StoryStage{chapter, 0}.IndexInStory(),
                  m_storyChaptersDefinition->m_chapters.at(static_cast<size_t>(chapter)), ProgressOf(chapter), chapter,
                  m_unlockedChapter, lastUnlockedStage, m_suppressStageChallenges);
        ++chapter;
    }
}

void StageSelectScreen::OnSelectionChanged(int chapterIndex)
{
    if (chapterIndex == -1 || chapterIndex == m_selectedChapter)
        return;
    m_selectedChapter = chapterIndex;
    m_animator->SetTrigger("ChangeChapter");
    InitStagesUI();
}

void StageSelectScreen::NextChapter()
{
    Scroller().SetChapter(std::min(m_selectedChapter + 1, StoryStage::Final().chapter), false);
}

void StageSelectScreen::PrevChapter()
{
    Scroller().SetChapter(std::max(m_selectedChapter - 1, 0), false);
}

void StageSelectScreen::OnStageSelected(int stageNum, const std::string& stageName)
{
    if (Game::UI().CurrentScreen() != this) // the nodes can be pressed until the outro is over
        return;
    const auto& stages = ProgressOf(m_selectedChapter).ChapterDefinition().m_stageNames;
    if (std::cmp_greater_equal(stageNum, stages.size()) || stages[static_cast<size_t>(stageNum)] != stageName)
        return; // a node of the chapter that the map just leaves
    const bool isNewest = m_selectedChapter == m_unlockedChapter && stageNum == m_unlockedStage;
    ChooseStoryStage(*m_playerProfile, {m_selectedChapter, stageNum}, stageName, isNewest,
                     ProgressOf(m_selectedChapter).EliteModeUnlocked());
    m_playerProfile->Flush();
    Trigger("LevelOnClick");
}

void StageSelectScreen::RefreshChapterChallengeGachaUI() const
{
    chapterChallengeGachaUI->Init(m_playerProfile->TotalStoryStageChallengesComplete());
    if (m_storyRewardLadderButton)
        m_storyRewardLadderButton->SetActive(
            Utils::NextUnlock(Utils::GetUnlocksOrdered(Utils::RewardType::Story), -1) != nullptr);
}

void StageSelectScreen::RefreshCollectButton() const
{
    m_animator->SetBool("ShowCollectButton", ChapterChallengeGachaUI::IsGachaAvaible());
}

// What waits for the end of the sequence

void StageSelectScreen::OnAnimationSequenceFinished(SceneEntryReason reason)
{
    RefreshCollectButton();
    TriggerPostAnimationSequence(reason);
}

void StageSelectScreen::TriggerPostAnimationSequence(SceneEntryReason reason)
{
    if (reason != SceneEntryReason::FrameChanged && Game::UI().CurrentScreen() == this)
        StartRoutine(FollowPendingNavigation());
}

engine::Routine StageSelectScreen::FollowPendingNavigation()
{
    co_await engine::EndOfFrame(); // the trigger that led to the map may be this frame's, and only one counts
    if (Game::UI().CurrentScreen() != this || TriggerExteneralAction())
        co_return;
    if (TakeFlag(*m_playerProfile, ProfileKeys::UINavigateToWeaponDetails))
        Trigger("LaunchWeaponDetails");
    else if (TakeFlag(*m_playerProfile, ProfileKeys::ShowMoreEndingsPopup))
        LaunchGeneralMessagePopup("AFTER_CREDITS_POPUP_BODY", false, {});
    else if (m_gotoFinalStageDetails)
        co_await GotoFinalStageDetailsCoroutine();
}

engine::Routine StageSelectScreen::GotoFinalStageDetailsCoroutine()
{
    m_gotoFinalStageDetails = false;
    Utils::EnableInputShield(true, false);
    co_await engine::Until([] { return !Game::UI().GetTopMostPopup(); });
    co_await engine::Seconds(PauseBeforeFinalStage);
    // The map goes along: back from the details, its nodes must belong to the chapter that is selected.
    const StoryStage last = StoryStage::Final();
    Scroller().SetToStageNode(last.chapter, last.stage, true);
    OnSelectionChanged(last.chapter);
    OnStageSelected(last.stage, m_storyChaptersDefinition->m_chapters.back().m_stageNames.back());
    Utils::EnableInputShield(false, false);
}
