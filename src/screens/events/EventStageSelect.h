#pragma once

#include "base/DateTime.h"
#include "engine/controls/Selectable.h"
#include "screens/events/LeaderboardDisplay.h"
#include "ui/UIScreen.h"

#include <memory>
#include <string_view>
#include <vector>

class EventDefinition;
class EventLeaderboard;
class EventMapUI;
class EventPrizeItem;
class EventProgress;
class LeaderboardNewBestReveal;
class MapCameraScroller;
class SurvivalEventManager;
class UINodeEnableRules;
class UIStateRules;

/// A journey through an event: its stages on a map, the points so far, and after a death the question whether to go on.
/// Coming from a run, it shows one after the other what that has changed, and keeps the player's rank up to date
/// (EventStageSelectRank.cpp).
class EventStageSelect : public UIScreen
{
    ENGINE_TYPE(EventStageSelect, UIScreen)

public:
    // For those that found out while this screen was covered.
    static void CheckConnectivityOnFocusRegained() { s_checkConnectivityOnFocusRegained = true; }
    static void ExitToStoryOnFocusRegained() { s_exitToStoryOnFocusRegained = true; }

    /// Builds all anew from the journey's progress.
    void InitUI();
    /// The smallest that has a place for every stage, else the largest. None without maps.
    EventMapUI* CurrentEventMapUI() const;
    /// Whether the event is over, or has given way to another. Then the screen is on its way out.
    bool CheckEventEnd();

    // Buttons

    /// Prepares the journey's next stage, and leads to its equipment.
    void PlayOnClick();
    void StartJourneyOnClick();
    void EndJourneyOnClick();
    void ReviveOnClick();
    void CollectMilestoneCrateOnClick();
    void LaunchEventInfoPopup();
    void CloseTierReveal();

    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnScreenExit() override;
    void OnBackButtonHit() override;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    const EventDefinition* Event() const;
    EventProgress& Progress() const;
    static MapCameraScroller& Scroller();

    void OnPhaseChanged(std::string_view phaseName, bool booting, std::string_view newScene);
    void StartInit();
    engine::Routine CoInit();
    engine::Routine RecheckConnectivity();
    engine::Routine GoToEventSelect(float delay);
    void GoToEventList();

    // What it shows

    void ShowJourney();
    void InitPointsUI() const;
    void InitPlayerDeadUI() const;
    void SetReviveText(int tier, int maxRevives) const;
    void ShowHeading() const;
    void SetDifficultyHeading() const;
    void ShowMap();
    void MoveToStage(int stage) const;

    void CheckNameEntered();
    engine::Routine AskForName();
    void ListenForName(bool listen);
    void OnNameEntered();
    void OnNameEnterFailed();

    // Of a stage
    void ForceEquipment() const;

    // After a run, one after the other

    engine::Routine AnimateScreen();
    engine::Routine ProcessJourneyComplete();
    engine::Routine GiveCrates();
    engine::Routine ProcessNewBest();
    engine::Routine CheckForErrorPopup();
    engine::Routine ProcessPrizeLadder();
    static engine::Routine WaitForPopup();

    // The player's rank

    std::shared_ptr<EventLeaderboard> IdleBoard() const; // none while it loads
    void ShowRank(bool rank, bool spinner) const;
    engine::Routine UpdateLeaderboardDisplay();
    engine::Routine UpdateLeaderboardDisplayFromBoot();
    engine::Routine WaitForJourneySubmitToStartLBUI(engine::RoutineHandle submission);
    void PopulateLeaderboardDisplay(const EventLeaderboard& board);

    static inline bool s_checkConnectivityOnFocusRegained = false;
    static inline bool s_exitToStoryOnFocusRegained = false;
    static inline bool s_justEndedEventRun = false;
    static inline int s_justEndedRunPreviousBestPoints = 0;
    // The event that this screen showed last; −1 for none.
    static inline base::DateTime s_lastEventOnScreenEndTime = base::DateTime::MinValue();
    static inline int s_lastEventOnScreenTrack = 0;

    engine::Ref<engine::SceneObject> m_stageSelectCanvas;
    engine::Ref<engine::Graphic> m_eventName;
    engine::Ref<engine::Graphic> m_eventDifficultyText;
    engine::Ref<engine::Graphic> m_timeRemaining;
    engine::Ref<engine::SceneObject> m_timerObject;
    engine::Ref<engine::SceneObject> m_eventEnded;
    engine::Ref<LeaderboardNewBestReveal> m_leaderboardTierReveal;
    engine::Ref<UIStateRules> m_headingRuleSets; // "EventsHeading", "SideStoryHeading"
    engine::Ref<EventPrizeItem> m_sideStoryPrizeItem;
    engine::Ref<UINodeEnableRules> m_nodeEnableRules;

    engine::Ref<engine::SceneObject> m_startNewJourneyUI;
    engine::Ref<engine::SceneObject> m_playerDeadUI;
    engine::Ref<engine::Graphic> m_playerDeadTitleText;
    std::vector<engine::Ref<engine::SceneObject>> m_canReviveNodes;
    engine::Ref<engine::Button> m_reviveButton;
    engine::Ref<engine::Button> m_endJourneyButton;
    engine::Ref<engine::Graphic> m_reviveOfferText;
    engine::Ref<engine::Graphic> m_reviveInfoText;
    engine::Ref<engine::Graphic> m_playerDeadDifficultyText;
    engine::Ref<engine::SpriteImage> m_playerDeadDifficultyIcon;

    engine::Ref<engine::SceneObject> m_loadingSpinner;
    engine::Ref<engine::SceneObject> m_leaderboardUI;
    LeaderboardDisplay m_leaderboardDisplay;
    engine::Ref<engine::SceneObject> m_currentPoints;
    engine::Ref<engine::SceneObject> m_currentPointsNode;
    engine::Ref<engine::Graphic> m_currentPointsText;
    engine::Ref<engine::SceneObject> m_newBestNode;

    engine::Ref<SurvivalEventManager> m_eventManager;
    bool m_nameEntryFailed = false;
    int m_lastUpdatedTime = -1;             // second of the server's clock
    bool m_loadedFromResultsInTime = false; // the rank was known on entry
    bool m_highScorePending = false;        // the player has a new rank
    bool m_locksShield = false;             // since the tier was revealed
    bool m_givesCrates = false;             // those of a journey that is complete, one after the other
    engine::RoutineHandle m_init;
    engine::RoutineHandle m_rankUpdate;
    engine::RoutineHandle m_departure;
};
