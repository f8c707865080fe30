#pragma once

#include "base/Enum.h"
#include "engine/routines/Routine.h"
#include "liveops/events/EventLeaderboard.h"
#include "ui/UIScreen.h"

#include <memory>
#include <vector>

namespace engine
{
class Slider;
}
class DailyCarnagePercentileUI;
class DailyModeDefinition;
class GachaItemUI;
class LeaderboardNewBestReveal;
class Prize;
class PrizeIconUI;
class SmartText;
class UIStateRules;

/// After a daily run: counts its score along the goals of the day, shows the prize of each that it passes, and hands in
/// a new best. The prizes are the player's already.
class DailyModeResultsScreen : public UIScreen
{
    ENGINE_TYPE(DailyModeResultsScreen, UIScreen)

public:
    /// One goal on the bar.
    struct PrizeUI
    {
        ENGINE_RECORD(PrizeUI)

        engine::Ref<engine::SceneObject> Group;
        engine::Ref<engine::Animator> Animator;
        engine::Ref<PrizeIconUI> Icon;
        engine::Ref<SmartText> Quantity;
        engine::Ref<SmartText> Description;
        engine::Ref<engine::SceneObject> EarnedNode;
        engine::Ref<SmartText> IncreasedPercentText;
        engine::Ref<engine::SceneObject> Marker;
        engine::Ref<SmartText> ChallengeDescription;
    };
    enum class ScreenState : int32_t
    {
        ShowingProgress,
        ShowingGoal,
        ShowingPrize,
        End,
    };
    /// Sounds that the screen's clips ask for.
    enum class DailyModeAudio : int32_t
    {
        Banner,
        GoalAchieved,
        GoalAchievedFinal,
        CountUp, // has none
        Prize,   // that of the prize
        SwishPremium,
        SwishRegular,
        Impact,
        EndOfCountUp,
    };

    void NextOnClick();
    void SkipOnClick();

    // For clips
    void ShowingPrize();
    void OnPrizeAwarded();
    void TriggerAudio(DailyModeAudio audio) const;
    void ShowNewBestBadge() { UpdateRuleSet(); }
    void LerpScore();

    void OnScreenEnter() override;

protected:
    void OnUpdate() override;

private:
    static constexpr float SKIP_LERP_SPEED = 0.14f;
    static constexpr float SKIP_ANIM_SPEED = 3.0f;

    // Score and best
    int TakeScore();
    bool TakeBest(std::string_view key, int score);
    void Submit(int score);
    void OnScoreSubmitted(const EventLeaderboard::LeaderboardSubmitResult* result);

    // The count
    engine::Routine CountUp(int score, int startScore, int initialGoal, int goal, int progress);
    void ShowCount(int count, int initialGoal) const;
    void EndCount(int progress);
    float GetGoalProgress(float score, int initialGoal) const;
    int GetNextTarget(int goal) const;
    void EnterState(ScreenState state);

    // Prizes
    void ShowGoals(int initial, int progress) const;
    void ShowPrize(int target, int goal);
    engine::Routine UpdateCurrency(int gold);
    void ShowCurrency() const;

    void UpdateRuleSet() const;
    void RefreshComeBackText();
    void TriggerAudioNumbered(int audio) { TriggerAudio(static_cast<DailyModeAudio>(audio)); }

    // Wired by the scene
    engine::Ref<SmartText> m_runResultText;
    std::vector<PrizeUI> m_prizes;
    engine::Ref<engine::Slider> m_progressSlider; // 0 to 1
    float m_resultsLerpSpeedKills = 50.0f;        // a second
    float m_resultsLerpSpeedDistance = 500.0f;    // metres a second
    engine::Ref<SmartText> m_awardKillsText;
    engine::Ref<GachaItemUI> m_prizeGachaItem;
    engine::Ref<SmartText> m_premiumCurrencyText;
    engine::Ref<engine::SceneObject> m_premiumCurrencyEffects;
    engine::Ref<engine::SceneObject> m_prizeObject;
    engine::Ref<engine::SceneObject> m_comeBackTextObject;
    engine::Ref<SmartText> m_comeBackText;
    engine::Ref<engine::SceneObject> m_skipHitArea;
    engine::Ref<LeaderboardNewBestReveal> m_leaderboardReveal;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<UIStateRules> m_newBestStateRules;
    engine::Ref<UIStateRules> m_goalTypeStateRules;
    engine::Ref<DailyCarnagePercentileUI> m_percentileUIItem;

    std::shared_ptr<const Prize> m_prizeItem; // that is being shown
    int m_prizeGoal = -1;                     // which it is for
    const DailyModeDefinition* m_day = nullptr;
    bool m_isNextDay = false;
    ScreenState m_currentScreenState = ScreenState::ShowingProgress;
    float m_lerpSpeedModifier = 1.0f; // smaller is faster
    bool m_skipping = false;
    bool m_isNewBest = false;
    bool m_allRewardsUnlocked = false;
    int m_oldCachedRank = 0;
    int m_newHighRank = 0;
    int m_prevPremiumCurrency = 0; // without prizes that are still to be shown
    engine::RoutineHandle m_countSound;
};
