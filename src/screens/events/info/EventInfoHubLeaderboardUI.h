#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/RectTransform.h"
#include "screens/events/info/EventInfoHubTabUI.h"

#include <vector>

class EventLeaderboard;
class EventLeaderboardEntry;
class RewardTierUI;
class SurvivalEventManager;

/// The page with the best players of the running event, and with what each tier of them gets.
class EventInfoHubLeaderboardUI : public EventInfoHubTabUI
{
    ENGINE_TYPE(EventInfoHubLeaderboardUI, EventInfoHubTabUI)

public:
    void OnPopupEnter() override;
    void OnPopupExit() override;
    void OnFocusRegained() override;
    void OnTabOpened(bool isStartingTab) override;
    bool ShouldDisplayTab() const override;

protected:
    void OnCreate() override;

private:
    void ShowTiers();
    engine::Routine LoadLeaderboard();
    bool IsBoardIdle() const;
    void ShowLoading(bool board, bool spinner) const;
    void ShowBoard(const EventLeaderboard& board);
    /// Gives the player's tier; −1 for none.
    int ShowPlayer(const EventLeaderboard& board);
    void MakeRowsFor(size_t scores);
    engine::Routine CentreTier(int tier);
    float ScrollPositionOf(int tier) const;

    engine::Ref<engine::SceneObject> m_entryParent;
    std::vector<engine::Ref<EventLeaderboardEntry>> m_leaderboardEntries; // by rank
    engine::Ref<engine::SceneObject> m_leaderboardPrefab;
    engine::Ref<EventLeaderboardEntry> m_playerEntry;
    engine::Ref<engine::SceneObject> m_tierPrefab;
    engine::Ref<engine::RectTransform> m_tierScrollContent; // in a ScrollView
    engine::Ref<engine::SceneObject> m_loadingDisplay;
    engine::Ref<engine::SceneObject> m_loadingSpinner;
    engine::Ref<engine::Graphic> m_loadFailureText;

    engine::Ref<SurvivalEventManager> m_eventManager;
    std::vector<engine::Ref<RewardTierUI>> m_rewardTierUI;
};
