#include "engine/animation/Animator.h"
#include "engine/controls/EventSystem.h"
#include "engine/maths/Random.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/story/ChapterMapUI.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/StageNodeButton.h"
#include "screens/story/StageNodeUI.h"
#include "screens/story/StageSelectScreen.h"
#include "screens/story/unlocks/ChapterChallengeGachaUI.h"
#include "screens/story/unlocks/FinalePopups.h"
#include "screens/story/unlocks/LadderRewards.h"
#include "screens/story/unlocks/PopupEndingUnlocked.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/background/UIBackground.h"
#include "ui/popups/OpenPopup.h"
#include "ui/shield/InputShield.h"
#include "utils/maths/Angles.h"
#include "utils/maths/BezierHelper.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::Routine;
using engine::Seconds;
using engine::Until;

namespace
{

constexpr float PauseBeforeReveal = 0.5f; // seconds
constexpr float PauseAfterNewStage = 1.5f;

bool IsPopupOpen()
{
    return GameContext::Instance()->UIManager->GetTopMostPopup() != nullptr;
}

bool IsOnMap()
{
    return GameContext::Instance()->UIManager->CurrentFlowID() == Constants::StageSelectScreenName;
}

/// Whoever closes the game before the sequence is over does not see its card again.
void NoteAsTold(PlayerProfile& profile, std::string_view key)
{
    profile.ResetValueToDefault(key);
    profile.Flush();
}

float ToEitherSide(float least, float most)
{
    const float distance = engine::Random::Range(least, most);
    return distance * static_cast<float>(Utils::RandomSign());
}

} // namespace

Routine StageSelectScreen::UpdateMapSequence()
{
    m_animating = true;
    m_gotoFinalStageDetails = false;
    co_await Until(IsOnMap);
    co_await Until([] { return !CloudSaveManager::IsDisplayingProfileConflictPopup(); });
    OnTriggerPreAnimationSequence.Raise();

    // At first the map is as it was before the run.
    const int stars = Utils::GetStarsEarnt();
    const StoryStage played = SelectedDefaultStage(stars);
    if (const StageNodeUI* node = NodeOf(played))
        node->UpdateStars(ProgressOf(played.chapter), played.stage, -stars);
    if (m_selectedChapter == m_playerProfile->GetValue(ProfileKeys::UIEliteChapterUnlocked).ToInt32())
        m_eliteNode->SetActive(false);

    Game::UI().WaitForReturnToStageSelect = false;
    co_await Until([] {
        return !GameContext::Instance()->NUFManager->CurrentStepLocksScreen && !IsPopupOpen() &&
               !Game::UI().WaitForReturnToStageSelect && IsOnMap();
    });
    LockInput();
    try
    {
        co_await RevealRun(played, stars);
    }
    catch (...) // the player gets the map back all the same
    {
        engine::ReportHandlerError(this);
    }

    m_playerProfile->ResetEndOfRunValues();
    m_playerProfile->Flush();
    CloudSaveManager::Save();
    UpdateUnlockedProgress();
    ReleaseInput();
    m_animating = false;
    OnAnimationSequenceFinished(SceneEntryReason::FlowChange);
}

void StageSelectScreen::StopMapSequence()
{
    if (!m_stageSelectAnimsCoroutine.Running())
        return;
    GameContext::Instance()->StopRoutine(m_stageSelectAnimsCoroutine);
    ReleaseInput();
    if (Game::UI().UIBackground())
        Scroller().SetSpeedOverride(MapCameraScroller::NoSpeedOverride);
}

void StageSelectScreen::LockInput()
{
    m_locksInput = true;
    Utils::EnableInputShield(true, true);
}

void StageSelectScreen::ReleaseInput()
{
    if (!std::exchange(m_locksInput, false))
        return;
    Utils::SetInputShieldLock(false);
    Utils::EnableInputShield(false, false);
}

Routine StageSelectScreen::PauseOnMap(float seconds)
{
    const auto isMapOnTop = [] { return IsOnMap() && !IsPopupOpen(); };
    while (true)
    {
        co_await Seconds(seconds);
        co_await engine::EndOfFrame(); // the trigger that led to the map may be this frame's, and only one counts
        if (isMapOnTop())
            co_return;
        ReleaseInput();
        co_await Until(isMapOnTop);
        LockInput();
    }
}

Routine StageSelectScreen::WaitUntilPopupFinished()
{
    co_await Until(IsPopupOpen);
    co_await LeavePopupToPlayer();
}

Routine StageSelectScreen::LeavePopupToPlayer()
{
    ReleaseInput();
    co_await Until([] { return !IsPopupOpen(); });
    LockInput();
}

Routine StageSelectScreen::RevealRun(StoryStage played, int stars)
{
    if (stars >= 1 && !m_suppressStageChallenges)
        co_await UpdateStarsSequence(played, stars);
    // All of them, as another run may have come between a chapter's last star and the map.
    for (ChapterProgress& chapter : m_playerProfile->ChapterProgress())
        chapter.CheckEliteModeUnlocked();
    co_await PlayUnlockSequence();
    if (m_playerProfile->GetValue(ProfileKeys::UIChapterCompleted).ToInt32() != -1)
        co_await PlayChapterUnlockSequence();
    if (UnlockedStageLastRun())
        co_await PlayStageUnlockSequence();
    if (UnlockedEliteModeLastRun())
        co_await PlayEliteUnlockSequence();
    if (const int ending = GetNewEndingUnlockedLastRun(); ending > 0)
        co_await PlayEndingUnlockedSequence(ending);
    co_await PlaySideStoryUnlockSequence();
}

// What the last run did

StoryStage StageSelectScreen::SelectedDefaultStage(int stars)
{
    StoryStage stage{m_playerProfile->GetValue(ProfileKeys::RunChapterIndex).ToInt32(),
                     m_playerProfile->GetValue(ProfileKeys::RunStageChapterIndex).ToInt32()};
    if (stage.chapter == -1 || stage.stage == -1 || (stars == 0 && ShowsNextStage()))
        stage = {m_unlockedChapter, m_unlockedStage};
    if (!NodeOf(stage)) // the story is over, on a device that has played none of it
        stage = StoryStage::Final();
    Scroller().SetToStageNode(stage.chapter, stage.stage, true);
    OnSelectionChanged(Scroller().GetCurrentChapter());
    return stage;
}

bool StageSelectScreen::UnlockedStageLastRun() const
{
    return !m_suppressStageUnlockAnim && m_playerProfile->GetValue(ProfileKeys::UIStageUnlocked).ToBoolean();
}

// Since then the player may have taken another device's save, which lacks those stars.

bool StageSelectScreen::UnlockedEliteModeLastRun() const
{
    const int chapter = m_playerProfile->GetValue(ProfileKeys::UIEliteChapterUnlocked);
    return chapter != -1 && ProgressOf(chapter).EliteModeUnlocked();
}

int StageSelectScreen::GetNewEndingUnlockedLastRun() const
{
    const int ending = m_playerProfile->GetValue(ProfileKeys::UIEndingUnlocked);
    const StoryStage last = StoryStage::Final();
    return ending != -1 && m_playerProfile->GetEndingCutsceneNum(last.chapter, last.stage) >= ending ? ending : -1;
}

// Stars

Routine StageSelectScreen::UpdateStarsSequence(StoryStage played, int stars)
{
    const engine::Ref<StageNodeUI> node = NodeOf(played);
    if (!node)
        co_return;
    node->UpdateStars(ProgressOf(played.chapter), played.stage, -stars);
    chapterChallengeGachaUI->Init(m_playerProfile->TotalStoryStageChallengesComplete() - stars);
    co_await PauseOnMap(PauseBeforeReveal);

    waitForStars = true;
    node->PlayStarSequence(stars);
    for (auto offset = static_cast<float>(stars); offset > 0.0f;)
    {
        offset -= engine::Time::PhysicsStep() * m_starUpdateSpeed;
        node->UpdateStars(ProgressOf(played.chapter), played.stage, -static_cast<int>(std::ceil(offset)));
        co_await engine::PhysicsStep();
    }
    // No star is sent while something else is on top, and the last one may have been among them.
    co_await Until([this] { return !waitForStars || Game::UI().CurrentScreenOrPopup() != GetObject(); });
}

void StageSelectScreen::LaunchStar(const engine::SceneObject& startPoint, int number)
{
    engine::Vector3 seen =
        Game::UI().UIBackground()->StageNodeCamera()->WorldToViewport(startPoint.Transform().Position());
    seen.z = m_starTrails.at(0)->Transform().Position().z;
    StartRoutine(LaunchStarEffect(Game::UI().m_uiCamera->ViewportToWorld(seen).XY(),
                                  m_starTrails[static_cast<size_t>(number) % m_starTrails.size()],
                                  Utils::GetStarsEarnt() - number, number == 1));
}

Routine StageSelectScreen::LaunchStarEffect(engine::Vector2 start, engine::Ref<engine::SceneObject> trail,
                                            int starsToCome, bool playImpact)
{
    using engine::Vector3;
    const float depth = trail->Transform().Position().z;
    trail->Transform().SetPosition({start.x, start.y, depth});
    trail->SetActive(true);
    const Vector3 end(m_starTarget->Transform().Position().XY());
    const Vector3 bend{ToEitherSide(m_bezierVariationMin, m_bezierVariationMax),
                       ToEitherSide(m_bezierVariationMin, m_bezierVariationMax), 0.0f};
    for (float t = 0.0f; t < 1.0f;)
    {
        co_await engine::PhysicsStep();
        t = std::clamp(t + engine::Time::PhysicsStep() / m_starSpeed, 0.0f, 1.0f);
        const Vector3 point = BezierHelper::CalculateBezierPoint(Vector3(start), bend, end, t);
        trail->Transform().SetPosition({point.x, point.y, depth});
    }

    chapterChallengeGachaUI->Init(m_playerProfile->TotalStoryStageChallengesComplete() - starsToCome);
    if (starsToCome == 0)
        waitForStars = false;
    if (playImpact)
    {
        m_animator->SetTrigger("StarsToLockbox");
        PlayScreenShake();
    }
    RefreshCollectButton();
}

void StageSelectScreen::PlayScreenShake() const
{
    if (!Game::UI().UIBackground()) // the map goes before this screen does
        return;
    Game::UI().UIBackground()->PlayShakeAnimation();
    m_animator->SetTrigger("ScreenShake");
}

// Rewards of the ladder

Routine StageSelectScreen::PlayUnlockSequence()
{
    while (!DebugSkipUnlocks)
    {
        const Utils::Unlock* next = Utils::NextUnlock(Utils::GetUnlocksOrdered(Utils::RewardType::Story), -1);
        if (!next || next->IsUnlocked() || !next->ProgressionCondition->IsComplete())
            break;
        const Utils::Unlock reward = *next;
        co_await PauseOnMap(m_delayBeforeUnlock);
        co_await PlayUnlockSequence(reward);
        RefreshChapterChallengeGachaUI();
    }
    DebugSkipUnlocks = false;
}

Routine StageSelectScreen::PlayUnlockSequence(const Utils::Unlock& unlock)
{
    switch (unlock.UnlockType)
    {
    case Utils::Unlock::Type::Weapon:
        return PlayWeaponUnlockSequence(unlock.Index);
    case Utils::Unlock::Type::Companion:
        return PlayCompanionUnlockSequence(unlock.Index);
    case Utils::Unlock::Type::Boost:
        return PlayBoostUnlockSequence(unlock.Index);
    }
    return {};
}

Routine StageSelectScreen::PlayWeaponUnlockSequence(int weaponIndex)
{
    LadderRewards::BuildWeapon(weaponIndex);
    Trigger("WeaponBuild");
    co_await WaitUntilPopupFinished();
    co_await SendRewardToFrame("WeaponToFrame");
    Game::UI().RefreshFrame();
}

Routine StageSelectScreen::PlayCompanionUnlockSequence(int companionIndex)
{
    LadderRewards::AdoptCompanion(companionIndex, *m_companionNameHelper);
    Trigger("LaunchCompanionUnlock");
    co_await Until(IsPopupOpen);
    ReleaseInput();
    co_await Until([this] { return !IsPopupOpen() && m_companionNameHelper->IsComplete(); });
    LockInput();
    CloudSaveManager::Save();
    co_await SendRewardToFrame("CompanionToFrame");
}

Routine StageSelectScreen::PlayBoostUnlockSequence(int ammoIndex)
{
    LadderRewards::ShowAmmo(ammoIndex);
    co_await WaitUntilPopupFinished();
    m_playerProfile->SetValue(ProfileKeys::AmmoUnlockSeen(ammoIndex), true);
    co_await SendRewardToFrame("BoostsToFrame");
}

Routine StageSelectScreen::SendRewardToFrame(std::string trigger)
{
    co_await Seconds(m_delayBeforeFrameTrail);
    m_animator->SetTrigger(trigger);
    co_await Seconds(m_delayAfterFrameTrail);
}

// The road opens

Routine StageSelectScreen::PlayChapterUnlockSequence()
{
    co_await PauseOnMap(PauseBeforeReveal);
    if (!m_playerProfile->IsFinalCompleted()) // else another device's save has come since, and no chapter is new
    {
        Trigger("LaunchChapterUnlock");
        co_await WaitUntilPopupFinished();
        co_await PauseOnMap(PauseBeforeReveal);
    }
    Trigger("LaunchChapterUnlockFreeLockbox");
    co_await Until(IsPopupOpen);
    m_playerProfile->SetValue(ProfileKeys::UIChapterCompleted, -1); // from now on the crate is theirs
    co_await LeavePopupToPlayer();
}

Routine StageSelectScreen::PlayStageUnlockSequence()
{
    Scroller().SetToStageNode(m_unlockedChapter, m_unlockedStage, true);
    m_playerProfile->SetValue(ProfileKeys::UIStageUnlocked, false);
    m_playerProfile->Flush();
    UpdateUnlockedProgress();
    const StoryStage opened{m_unlockedChapter, m_unlockedStage};
    if (!NodeOf(opened)) // the story is over
        co_return;
    co_await PauseOnMap(PauseBeforeReveal);
    co_await AnimateToNode(opened);
    NodeOf(opened)->PlayUnlockSequence();
    Game::UI().UIBackground()->ChapterMapUI()[static_cast<size_t>(opened.chapter)]->ChooseMainNode();
    co_await Seconds(PauseAfterNewStage);
    co_await PauseOnMap(0.0f); // a chapter's last stage announces itself
    // By themselves they would return to where a reward found them: at the stage that was won.
    if (auto* events = engine::EventSystem::Current())
        events->LeadKeysTo(NodeOf(opened)->Button().GetObject());
}

Routine StageSelectScreen::AnimateToNode(StoryStage stage)
{
    Scroller().SetSpeedOverride(m_mapNodeScrollSpeed);
    Scroller().SetToStageNode(stage.chapter, stage.stage, false);
    co_await Until([] { return Scroller().CurrentState() != MapCameraScroller::ScrollingState::Transitioning; });
    Scroller().SetSpeedOverride(MapCameraScroller::NoSpeedOverride);
}

Routine StageSelectScreen::PlayEliteUnlockSequence()
{
    co_await PauseOnMap(PauseBeforeReveal);
    Popups::Open<EliteChapterUnlockedPopup>(m_playerProfile->GetValue(ProfileKeys::UIEliteChapterUnlocked).ToInt32());
    co_await Until(IsPopupOpen);
    co_await Seconds(PauseBeforeReveal);
    InitChapterMap();
    // By now the map may have gone on to the next chapter.
    m_eliteNode->SetActive(ProgressOf(m_selectedChapter).EliteModeUnlocked());
    co_await LeavePopupToPlayer();
    NoteAsTold(*m_playerProfile, ProfileKeys::UIEliteChapterUnlocked);
}

Routine StageSelectScreen::PlayEndingUnlockedSequence(int ending)
{
    co_await PauseOnMap(PauseBeforeReveal);
    Popups::Open<PopupEndingUnlocked>(ending);
    co_await WaitUntilPopupFinished();
    NoteAsTold(*m_playerProfile, ProfileKeys::UIEndingUnlocked);
}

Routine StageSelectScreen::PlaySideStoryUnlockSequence()
{
    const auto stories = GameContext::Instance()->SurvivalEventManager->GetAllEventsOnTrack(EventTrackType::SideStory);
    const int index = m_playerProfile->GetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex);
    const auto place = static_cast<size_t>(index);
    if (place >= stories.size() || !stories[place]->SideStoryUnlockCriteria().IsComplete())
        co_return;
    co_await PauseOnMap(0.0f);
    m_playerProfile->SetValue(ProfileKeys::UINextSideStoryCTA, index);
    Trigger("SideStoryUnlock");
    co_await WaitUntilPopupFinished();
    m_playerProfile->SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, index + 1); // the popup reads it
}
