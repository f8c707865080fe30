#pragma once

#include "engine/events/Event.h"
#include "engine/maths/Vector.h"
#include "game/StoryRun.h"
#include "ui/UIScreen.h"
#include "ui/tabbar/FrameButton.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class Graphic;
}
namespace Utils
{
class Unlock;
}
class ChapterChallengeGachaUI;
class ChapterProgress;
class CompanionNameHelper;
class MapCameraScroller;
class NUFPromptAudioLoopComponent;
class StageNodeUI;
class StoryChaptersDefinition;
class UIStateRules;

/// The story map, where the player picks a stage. The map itself lies on the menus' background; this screen adds the
/// chapter's name and the way to the next reward. Coming from a run, it reveals what that has changed, one thing after
/// the other (StageSelectScreenSequence.cpp).
class StageSelectScreen : public UIScreen
{
    ENGINE_TYPE(StageSelectScreen, UIScreen)

public:
    enum class SceneEntryReason : int32_t
    {
        FlowChange,   // the sequence is over
        SceneChange,  // the screen was entered again
        FrameChanged, // its tab was chosen
    };

    static inline engine::Ref<StageSelectScreen> Instance;

    /// Builds the map anew from the profile, and begins the sequence.
    void RefreshUIState();
    /// A stage of the chapter that is shown, and the name of its level.
    void OnStageSelected(int stageNum, const std::string& stageName);
    void OnDisabledStageClicked() {}
    void NextChapter();
    void PrevChapter();
    void OnSelectionChanged(int chapterIndex);
    /// Sends a star from the map to the reward bar. They count from 1.
    void LaunchStar(const engine::SceneObject& startPoint, int number);

    bool IsAnimating() const { return m_animating; }
    /// When the sequence is over.
    bool GotoFinalStageDetails() const { return m_gotoFinalStageDetails; }
    void SetGotoFinalStageDetails(bool go) { m_gotoFinalStageDetails = go; }
    bool DebugSkipUnlocks = false; // the next sequence gives no rewards

    // For the tutorial

    engine::Event<> OnTriggerPreAnimationSequence;
    engine::Event<> OnTriggerPostAnimationSequence; // a handler takes the place of all that follows the sequence
    /// Raises the latter, and tells whether it has a handler.
    bool TriggerExteneralAction() const { return OnTriggerPostAnimationSequence.Raise(); }
    const ::StoryChaptersDefinition& StoryChaptersDefinition() const;
    UIStateRules* NUFStateRules() const { return m_nufStateRules.get(); }
    /// From 0 on, the last stage that is shown as open.
    int UnlockedStageOverride() const { return m_unlockedStageOverride; }
    void SetUnlockedStageOverride(int stage) { m_unlockedStageOverride = stage; }
    bool SuppressStageUnlockAnim() const { return m_suppressStageUnlockAnim; }
    void SetSuppressStageUnlockAnim(bool suppress) { m_suppressStageUnlockAnim = suppress; }
    /// Neither counters nor flying stars.
    bool SuppressStageChallenges() const { return m_suppressStageChallenges; }
    void SetSuppressStageChallenges(bool suppress) { m_suppressStageChallenges = suppress; }

    void OnFlowNodeChanged(const UIFlowNode& newFlowNode, const UIFlowNode* previousFlowNode) override;
    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnPopupLaunchedOver(UIPopup& popup) override;
    void OnScreenExit() override;
    void OnBackButtonHit() override;
    void OnDeepLinkedTo() override;
    engine::Animator* GetNufButtonAnimator(int step, int index) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    static MapCameraScroller& Scroller();
    static StageNodeUI* NodeOf(const StoryStage& stage);
    ChapterProgress& ProgressOf(int chapter) const;

    void UpdateUnlockedProgress();
    /// Whoever comes from elsewhere wants to go on with the story, whatever they leafed to before.
    bool ShowsNextStage() const;
    void InitStagesUI() const;
    void InitChapterMap();
    void RefreshChapterChallengeGachaUI() const;
    void RefreshCollectButton() const;
    void OnFrameChanged(FrameButton currentTab, FrameButton previousTab);
    void OnAnimationSequenceFinished(SceneEntryReason reason);
    void TriggerPostAnimationSequence(SceneEntryReason reason);
    engine::Routine FollowPendingNavigation();
    engine::Routine GotoFinalStageDetailsCoroutine();

    // The sequence

    engine::Routine UpdateMapSequence();
    void StopMapSequence();
    void OnPhaseChangeBegin(std::string_view phase, bool isBooting, std::string_view scene);
    void LockInput();
    void ReleaseInput();
    /// Only the map can open its popups. Where a link has led away from it, the player is free until they are back.
    engine::Routine PauseOnMap(float seconds);
    /// For the popup that was just asked for.
    engine::Routine WaitUntilPopupFinished();
    /// Only while a popup is open may the player do anything.
    engine::Routine LeavePopupToPlayer();
    engine::Routine RevealRun(StoryStage played, int stars);
    StoryStage SelectedDefaultStage(int stars);
    bool UnlockedStageLastRun() const;
    bool UnlockedEliteModeLastRun() const;
    int GetNewEndingUnlockedLastRun() const; // −1 for none
    engine::Routine UpdateStarsSequence(StoryStage played, int stars);
    engine::Routine LaunchStarEffect(engine::Vector2 start, engine::Ref<engine::SceneObject> trail, int starsToCome,
                                     bool playImpact);
    void PlayScreenShake() const;
    engine::Routine PlayUnlockSequence();
    engine::Routine PlayUnlockSequence(const Utils::Unlock& unlock);
    engine::Routine PlayWeaponUnlockSequence(int weaponIndex);
    engine::Routine PlayCompanionUnlockSequence(int companionIndex);
    engine::Routine PlayBoostUnlockSequence(int ammoIndex);
    engine::Routine SendRewardToFrame(std::string trigger);
    engine::Routine PlayChapterUnlockSequence();
    engine::Routine PlayStageUnlockSequence();
    engine::Routine PlayEliteUnlockSequence();
    engine::Routine PlayEndingUnlockedSequence(int ending);
    engine::Routine PlaySideStoryUnlockSequence();
    engine::Routine AnimateToNode(StoryStage stage);

    engine::Ref<::StoryChaptersDefinition> m_storyChaptersDefinition;
    engine::Ref<engine::Graphic> m_chapterLabelText;
    engine::Ref<engine::Graphic> m_chapterName;
    engine::Ref<engine::SceneObject> m_previousButton; // optional
    engine::Ref<engine::SceneObject> m_nextButton;     // optional
    engine::Ref<ChapterChallengeGachaUI> chapterChallengeGachaUI;
    engine::Ref<engine::SceneObject> m_storyRewardLadderButton; // optional
    engine::Ref<NUFPromptAudioLoopComponent> m_storyRewardLadderHighLight;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_eliteNode;
    engine::Ref<UIStateRules> m_nufStateRules;
    engine::Ref<CompanionNameHelper> m_companionNameHelper;
    std::vector<engine::Ref<engine::SceneObject>> m_starTrails;
    engine::Ref<engine::SceneObject> m_starTarget;
    float m_starUpdateSpeed = 1.0f;    // stars a second, on a node's counter
    float m_mapNodeScrollSpeed = 0.5f; // screens a second, on the way to a new stage
    float m_starSpeed = 1.0f;          // seconds of a flight
    float m_bezierVariationMin = 0.0f; // how far from the world's origin the point lies that bends a flight
    float m_bezierVariationMax = 50.0f;
    float m_delayBeforeUnlock = 0.5f; // seconds
    float m_delayBeforeFrameTrail = 0.5f;
    float m_delayAfterFrameTrail = 0.5f;

    int m_unlockedChapter = 0; // with the next, the newest stage that is shown as open
    int m_unlockedStage = 0;
    int m_unlockedStageOverride = -1;
    int m_selectedChapter = -1;
    engine::RoutineHandle m_stageSelectAnimsCoroutine; // runs on GameContext
    bool m_initialised = false;
    bool m_animating = false;
    bool m_locksInput = false; // else the shield is somebody else's
    bool m_gotoFinalStageDetails = false;
    bool m_isBackFromStage = false; // from its page, or from a run
    bool m_frameChanged = false;
    bool waitForStars = false; // until the last one has arrived
    bool m_suppressStageUnlockAnim = false;
    bool m_suppressStageChallenges = false;
};
