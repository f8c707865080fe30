#pragma once

#include "engine/controls/DropDown.h"

class DailyModeDefinitions;

/// The daily mode: its goals of the week, the player's score, and the popup that ends a day.
class DailyCarnagePageDebug : public engine::Component
{
    ENGINE_TYPE(DailyCarnagePageDebug, engine::Component)

public:
    void PopulateDailyOverrideDropdown();
    void AddWeeklyGoalProgress(int amount);
    void SetWeeklyGoalProgres(int amount);
    void SetDaily(int index); // only tells the log: no day can take the place of today's
    void UpdateDropdownDisplay();

    // The board of the day
    void PostScore();
    void RefreshScore();
    void ClearCachedScore();

    // The popup that tells how the day before ended
    void TestDailyEndedPopup() { FakeDailyEnded(false); }
    void TestCycleDailyEndedPopup() { FakeDailyEnded(true); }
    void TestCachedDailyEndedPopup();

    // Nothing stands behind these.
    void UpdateDailyNameText() {}
    void IncrementDailyOffset() {}
    void LaunchOffer() {}
    void ToggleDebugLeaderboard() {}

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    static void FakeDailyEnded(bool cycle);
    void ShowGoals() const;

    engine::Ref<engine::TextLabel> m_goalsTrackingText;
    engine::Ref<engine::DropDown> m_dailyOverrideDropdown;
    engine::Ref<engine::TextLabel> m_leaderboardScore;
    engine::Ref<DailyModeDefinitions> m_dailyDefinitions;
};
