#pragma once

#include "engine/routines/Routine.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "ui/UIPopup.h"

#include <string>
#include <vector>

class DailyCarnagePercentileUI;
class DailyModeDefinition;
class FinalPlacementLeaderboardScoreUI;
class SmartText;
class UIStateRules;
class WeaponLocatorListData;

/// How the player came off on the day before, once.
class DailyEndedPopup : public UIPopup
{
    ENGINE_TYPE(DailyEndedPopup, UIPopup)

public:
    static inline bool HasBeenSet = false; // there is something to show
    // For the developer menu: today's standing, or all days in turn
    static inline bool FakeDebugFlag = false;
    static inline bool CycleDebugFlag = false;

    /// Shows the board of today as if it had ended. False when there is too little on it.
    bool CreateFakePlacement();

    void OnPopupEnter() override;
    void OnPopupExit() override;

private:
    using LeaderboardScore = Brenzo::Orbalt::Services::LeaderboardScore;
    using Scores = std::vector<LeaderboardScore>;

    void ShowPlacements(const Scores& scores) const;
    const DailyModeDefinition* DayOfStage() const;
    void ShowDay();
    void ShowModel(const engine::SceneObject* model, const std::string& locator);
    void ApplyRules(int64_t rank) const;
    void ShowShare(int64_t rank, size_t players) const;
    engine::Routine CycleThroughDays();

    engine::Ref<SmartText> m_carnageName;
    engine::Ref<WeaponLocatorListData> m_locators;
    engine::Ref<engine::SceneObject> m_3dParent;
    engine::Ref<engine::SceneObject> m_cratePrefab; // for a day that lends nothing
    std::vector<engine::Ref<FinalPlacementLeaderboardScoreUI>> m_finalScores;
    engine::Ref<DailyCarnagePercentileUI> m_percentileUIItem;
    engine::Ref<UIStateRules> m_scoreStateRules;
    engine::Ref<UIStateRules> m_targetTypeStateRules;

    engine::Ref<engine::SceneObject> m_3dObject;
    std::string m_stageName; // the header's; of the last opening, where a score does not tell
};
