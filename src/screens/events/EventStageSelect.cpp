/*
 * Runs the screen where a player sees an event's map of stages, starts, ends or revives a journey
 * and launches the next run. Entering or regaining focus starts CoInit, which first asks
 * CheckEventEnd whether the event is over, then draws through InitUI and, once no popup is open,
 * moves the camera and remembers the event. InitUI can be called again after each change to the
 * journey, and reads its state from the event manager every time. The static members outlive a
 * visit, so entry, exit and focus handling reset several of them. OnUpdate keeps the countdown
 * going and sends the player to the event list when time is up.
 */
#include "screens/events/EventStageSelect.h"

#include "base/Text.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/EventLeaderboard.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/EventMapUI.h"
#include "screens/events/EventParts.h"
#include "screens/events/EventPrizeItem.h"
#include "screens/events/EventStageNodeUI.h"
#include "screens/events/results/EventStageResultsScreen.h"
#include "screens/events/results/LeaderboardNewBestReveal.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/menu/NameEntryPopup.h"
#include "screens/story/MapCameraScroller.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/background/UIBackground.h"
#include "ui/popups/OpenPopup.h"
#include "ui/shield/RaisedShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/widgets/states/UINodeEnableRules.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

using engine::Routine;
using EventParts::Number;
using LocaliseTextExtensions::SetText;

namespace
{

constexpr float PauseBeforeLeaving = 2.0f; // seconds
// GoToEventSelect looks for this name in the popup stack to hold back the departure while crates
// are being opened.
constexpr const char* CratePopup = Constants::GachaRewardsScreenName;

// Tiers count from 0 but the text keys from 1, so tier 0 is formatted with a 1.
std::string DifficultyKey(int tier)
{
    return StringUtils::Format(Constants::EventDifficultyNameKeyFormat, tier + 1);
}

// A negative tier means that none is selected. It gives an empty string without looking up a key.
std::string DifficultyName(int tier)
{
    return tier < 0 ? std::string() : Localisation::Translate(DifficultyKey(tier));
}

/// The hub may have led to it before the story's map told of it. Those before it were passed on the way.
void NoteSideStoryAsTold(const EventDefinition& story, PlayerProfile& profile)
{
    const int next = profile.GetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex);
    // The index never goes back. With story 4, an index of 2 becomes 5, while an index of 7 stays
    // 7.
    profile.SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, std::max(next, story.ID() + 1));
}

} // namespace

void LeaderboardDisplay::Describe(engine::TypeBuilder<LeaderboardDisplay>& type)
{
    type.Field("m_animator", &LeaderboardDisplay::m_animator)
        .Field("m_scoreNode", &LeaderboardDisplay::m_scoreNode)
        .Field("m_bestJourneyText", &LeaderboardDisplay::m_bestJourneyText)
        .Field("m_rankText", &LeaderboardDisplay::m_rankText)
        .Field("m_tierIcon", &LeaderboardDisplay::m_tierIcon)
        .Field("m_errorNode", &LeaderboardDisplay::m_errorNode)
        .Field("m_errorText", &LeaderboardDisplay::m_errorText);
}

// The strings are tied to the members by this list alone, so renaming a member in C++ leaves its
// string as it was.
void EventStageSelect::Describe(engine::TypeBuilder<EventStageSelect>& type)
{
    type.Field("m_stageSelectCanvas", &EventStageSelect::m_stageSelectCanvas)
        .Field("m_eventName", &EventStageSelect::m_eventName)
        .Field("m_eventDifficultyText", &EventStageSelect::m_eventDifficultyText)
        .Field("m_timeRemaining", &EventStageSelect::m_timeRemaining)
        .Field("m_timerObject", &EventStageSelect::m_timerObject)
        .Field("m_eventEnded", &EventStageSelect::m_eventEnded)
        .Field("m_leaderboardTierReveal", &EventStageSelect::m_leaderboardTierReveal)
        .Field("m_headingRuleSets", &EventStageSelect::m_headingRuleSets)
        .Field("m_sideStoryPrizeItem", &EventStageSelect::m_sideStoryPrizeItem)
        .Field("m_nodeEnableRules", &EventStageSelect::m_nodeEnableRules)
        .Field("m_startNewJourneyUI", &EventStageSelect::m_startNewJourneyUI)
        .Field("m_playerDeadUI", &EventStageSelect::m_playerDeadUI)
        .Field("m_playerDeadTitleText", &EventStageSelect::m_playerDeadTitleText)
        .Field("m_canReviveNodes", &EventStageSelect::m_canReviveNodes)
        .Field("m_reviveButton", &EventStageSelect::m_reviveButton)
        .Field("m_endJourneyButton", &EventStageSelect::m_endJourneyButton)
        .Field("m_reviveOfferText", &EventStageSelect::m_reviveOfferText)
        .Field("m_reviveInfoText", &EventStageSelect::m_reviveInfoText)
        .Field("m_playerDeadDifficultyText", &EventStageSelect::m_playerDeadDifficultyText)
        .Field("m_playerDeadDifficultyIcon", &EventStageSelect::m_playerDeadDifficultyIcon)
        .Field("m_loadingSpinner", &EventStageSelect::m_loadingSpinner)
        .Field("m_leaderboardUI", &EventStageSelect::m_leaderboardUI)
        .Field("m_leaderboardDisplay", &EventStageSelect::m_leaderboardDisplay)
        .Field("m_currentPoints", &EventStageSelect::m_currentPoints)
        .Field("m_currentPointsNode", &EventStageSelect::m_currentPointsNode)
        .Field("m_currentPointsText", &EventStageSelect::m_currentPointsText)
        .Field("m_newBestNode", &EventStageSelect::m_newBestNode)
        .Method("PlayOnClick", &EventStageSelect::PlayOnClick)
        .Method("StartJourneyOnClick", &EventStageSelect::StartJourneyOnClick)
        .Method("EndJourneyOnClick", &EventStageSelect::EndJourneyOnClick)
        .Method("ReviveOnClick", &EventStageSelect::ReviveOnClick)
        .Method("CollectMilestoneCrateOnClick", &EventStageSelect::CollectMilestoneCrateOnClick)
        .Method("LaunchEventInfoPopup", &EventStageSelect::LaunchEventInfoPopup)
        .Method("OnBackButtonHit", &EventStageSelect::OnBackButtonHit);
}

// Null when there is no current event. It is asked for anew on each use, because a routine that
// has waited may find another event, or none, when it goes on.
const EventDefinition* EventStageSelect::Event() const
{
    return m_eventManager->CurrentEvent();
}

EventProgress& EventStageSelect::Progress() const
{
    return m_eventManager->EventProgress();
}

// Needs the UI background to exist. OnScreenExit tests for that before it calls this.
MapCameraScroller& EventStageSelect::Scroller()
{
    return *GameContext::Instance()->UIManager->UIBackground()->EventCameraScroller();
}

// Coming and going

void EventStageSelect::OnCreate()
{
    UIScreen::OnCreate();
    m_eventManager = GameContext::Instance()->SurvivalEventManager;
    // OnScreenExit leaves this subscription in place, so phase changes are heard while other
    // screens are up too.
    GameContext::Instance()->UIManager->OnPhaseChangeEnd.Add(this, &EventStageSelect::OnPhaseChanged);
}

void EventStageSelect::OnPhaseChanged(std::string_view phaseName, bool booting, std::string_view)
{
    // Overwritten by every phase change but those of booting, so it tells whether the latest one
    // found the profile in event mode. OnScreenExit clears it.
    if (!booting && phaseName != "Boot")
        s_justEndedEventRun = GameContext::Instance()->PlayerProfile->GetCurrentGameMode() == GameMode::Event;
}

void EventStageSelect::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    // Both flags are static, so a value left by an earlier visit would otherwise send the player
    // away the next time this screen regains focus.
    s_exitToStoryOnFocusRegained = s_checkConnectivityOnFocusRegained = false;
    GameContext::Instance()->StaticBackgroundRenderManager->SetStaticBackground(false, true);
    CloseTierReveal();
    // Without a connection CoInit isn't started, so neither the journey nor the map is touched.
    if (m_eventManager->CheckConnectivity(true, true))
    {
        StartInit();
        StartRoutine(AnimateScreen());
    }
    else
        ExitToStoryOnFocusRegained();
}

void EventStageSelect::StartInit()
{
    // Focus can return while an earlier CoInit still waits for popups to close. Stopping that one
    // keeps a single copy running, always from the top.
    StopRoutine(m_init);
    m_init = StartRoutine(CoInit());
}

// Works in two halves around the wait for an empty popup stack. The journey, heading and map are
// drawn before it; the camera move, the seen mark and the memory of the event come after it.
Routine EventStageSelect::CoInit()
{
    UIManager& ui = *GameContext::Instance()->UIManager;
    m_playerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    m_playerProfile->SetValue(ProfileKeys::ZQ1EDaily, false);
    ui.UIBackground()->SetModeBackgroundVisible(GameMode::Event, Event());
    // The score is asked for only in a common event, and not when the results screen has already
    // set a leaderboard loading. The other branch, which side stories take too, notes whether an
    // idle board is there at this moment.
    if (!EventStageResultsScreen::s_leaderboardLoadingFromResults && m_eventManager->IsCommonEvent())
        m_eventManager->QueryPlayerScore();
    else
        m_loadedFromResultsInTime = IdleBoard() != nullptr;
    // When the event is over, the departure routine has taken charge, and nothing more is drawn.
    if (CheckEventEnd())
        co_return;
    // Hidden only after the check above, since CheckEventEnd is what shows it.
    m_eventEnded->SetActive(false);
    if (m_eventManager->IsSideStoryEvent() && Event())
        NoteSideStoryAsTold(*Event(), *m_playerProfile); // its journey, which may begin here, saves that
    InitUI();
    co_await engine::Until([&ui] { return ui.PopupStack().empty(); });

    Progress().CheckForScoreSubmissionRetry();
    Scroller().SetActive(true);
    MoveToStage(Progress().CurrentStage());
    // Fetched after the wait, as the event of the first half may be gone by now.
    const EventDefinition* event = Event();
    if (!event)
        co_return;
    // Written before the hub refreshes its badges, so that they can take it into account.
    m_playerProfile->SetValue(ExtensionMethods::EventHasSeenCurrentKey(event->TrackType), true);
    if (auto* hub = dynamic_cast<PlayerHubScreen*>(ui.PlayerHub()))
        hub->RefreshBadgeNotifications();
    // CheckEventEnd compares these two values with the current event to notice that another has
    // taken its place.
    s_lastEventOnScreenEndTime = event->EndTime();
    s_lastEventOnScreenTrack = static_cast<int>(event->TrackType);
    m_timerObject->SetActive(m_eventManager->IsCommonEvent()); // side stories stay
}

// The ways out come first: back to the story, then back from a failed name entry. Only if neither
// applies is the screen set up again.
void EventStageSelect::OnFocusRegained()
{
    UIScreen::OnFocusRegained();
    CloseTierReveal();
    GameContext::Instance()->StaticBackgroundRenderManager->SetStaticBackground(false, true);
    if (s_exitToStoryOnFocusRegained)
    {
        // Cleared before the trigger, so that the exit happens once and not at each later return
        // of focus.
        s_exitToStoryOnFocusRegained = s_checkConnectivityOnFocusRegained = false;
        return Trigger("FramePlayerHubOnClick");
    }
    // Reads and clears the flag in one step, so one failed entry leads to one return.
    if (std::exchange(m_nameEntryFailed, false))
        return ReturnToPreviousFlowNode();
    StartInit();
    // A successful recheck leaves this flag set, so the connection is checked again the next time
    // focus returns. A failed one clears it.
    if (s_checkConnectivityOnFocusRegained)
        StartRoutine(RecheckConnectivity());
}

Routine EventStageSelect::RecheckConnectivity()
{
    co_await engine::NextFrame();
    if (m_eventManager->CheckConnectivity(true, true))
        co_return;
    s_checkConnectivityOnFocusRegained = false;
    ExitToStoryOnFocusRegained();
}

void EventStageSelect::OnScreenExit()
{
    UIScreen::OnScreenExit();
    s_justEndedEventRun = false;
    m_highScorePending = false;
    // This takes in the set-up, the rank update and a pending departure, which could otherwise
    // trigger a change of screen after the player has left.
    StopAllRoutines();
    CancelCalls();
    // The popup's events are static and would go on calling this screen.
    ListenForName(false);
    m_nameEntryFailed = false;
    CloseTierReveal();
    // The player may be back already, before the outro was over.
    if (GameContext::Instance()->UIManager->UIBackground() &&
        GameContext::Instance()->UIManager->CurrentScreen() != this)
        Scroller().SetActive(false);
}

void EventStageSelect::OnBackButtonHit()
{
    GoToEventList();
}

void EventStageSelect::GoToEventList()
{
    Trigger(m_eventManager->IsSideStoryEvent() ? "SideStorySelect" : "EventSelect");
}

// The event's end

void EventStageSelect::OnUpdate()
{
    // The event has to be loaded before its progress is asked for an end time.
    if (!Utils::CanUpdateTimers(m_lastUpdatedTime) || !m_eventManager->EventLoaded())
        return;
    const base::TimeSpan left = Progress().GetEventEndTime() - Utils::GetServerTime();
    // With exactly nothing left the event still counts as open. CheckEventEnd draws the line at
    // the same place, with the end itself included.
    if (left < base::TimeSpan())
        CheckEventEnd();
    else
        SetText(m_timeRemaining, EventParts::TimeLeft(left));
}

// Returns true when the player is leaving or has to leave, and starts that departure itself the
// first time. Without an event, or with one that has no time limit, it returns false and changes
// nothing.
bool EventStageSelect::CheckEventEnd()
{
    const EventDefinition* event = Event();
    if (!event || !event->m_limitedTimeEvent)
        return false;
    const base::DateTime end = event->EndTime();
    // The event on this track was swapped for another while the player looked on. If the
    // remembered one ended on Sunday and the same track now has one ending a week later, the
    // server time is still before the new end, yet the player must leave. MinValue stands for
    // nothing remembered.
    const bool wasReplaced = s_lastEventOnScreenTrack == static_cast<int>(event->TrackType) &&
                             s_lastEventOnScreenEndTime != base::DateTime::MinValue() &&
                             s_lastEventOnScreenEndTime != end;
    // Has to come before the test below. The memory is wiped when a departure starts, so a
    // replaced event would then look open again and CoInit would carry on with it.
    if (m_departure.Running())
        return true;
    if (Utils::GetServerTime() <= end && !wasReplaced)
        return false;
    // Wiped because CoInit writes these only after this check. Left as they were, they would still
    // differ from the new event at the next visit and send the player away again.
    s_lastEventOnScreenEndTime = base::DateTime::MinValue();
    s_lastEventOnScreenTrack = -1;
    GameContext::Instance()->OnlineServiceManager->RefreshMessagesAndEvents();
    m_eventEnded->SetActive(true);
    m_departure = StartRoutine(GoToEventSelect(PauseBeforeLeaving));
    return true;
}

// Shows the notice of the end for a while, then leaves. If crates are being opened the pause is
// skipped, and the routine waits for the player to finish instead.
Routine EventStageSelect::GoToEventSelect(float delay)
{
    // Looks through the whole stack, so a crate popup counts even with another one on top of it.
    const auto isOpeningCrates = [this] {
        return m_givesCrates ||
               std::ranges::any_of(GameContext::Instance()->UIManager->PopupStack(),
                                   [](const auto& popup) { return popup->PopupDefinition->m_popupName == CratePopup; });
    };
    if (!isOpeningCrates())
    {
        // The shield lasts as long as this block. It has to be gone before the next wait, in which
        // the player may need to press things.
        const Utils::RaisedShield shield(false);
        co_await engine::Seconds(delay);
    }
    co_await engine::Until([isOpeningCrates] { return !isOpeningCrates(); }); // by hand: no shield
    GoToEventList();
}

// What it shows

void EventStageSelect::InitUI()
{
    SetText(m_eventName, m_eventManager->GetEventName());
    // Comes first because it may start a journey, which runs InitUI again from inside. The steps
    // below then repeat with the state that the inner call left.
    ShowJourney();
    ShowHeading();
    ShowMap();
    const EventDefinition* event = Event();
    const bool hasTags = event && !event->m_UINodeEnableTags.empty();
    // Without an event, or with one that has no tags, the rules for "default" apply.
    m_nodeEnableRules->ApplyRulesWithTag(hasTags ? event->m_UINodeEnableTags : std::vector<std::string>{"default"});
    // InitUI runs often, and each run would otherwise add another rank update beside the last.
    StopRoutine(m_rankUpdate);
    m_rankUpdate = StartRoutine(UpdateLeaderboardDisplay());
}

// Hides all three panels, then shows what suits the journey: not begun, dead or under way. The
// name is asked for only in the last case.
void EventStageSelect::ShowJourney()
{
    m_startNewJourneyUI->SetActive(false);
    m_playerDeadUI->SetActive(false);
    m_currentPointsNode->SetActive(false);
    if (!Progress().JourneyInProgress())
    {
        // With no tier selected the player starts by pressing the button. Otherwise the journey
        // starts at once through StartJourneyOnClick, which calls InitUI and so comes back here.
        // That ends only if JourneyInProgress is true after StartJourney.
        if (m_eventManager->SelectedDifficultyTierIndex() < 0)
            return m_startNewJourneyUI->SetActive(true);
        m_eventManager->EnterEventOnDifficulty(0);
        StartJourneyOnClick();
    }
    else if (Progress().DidPlayerDie())
        InitPlayerDeadUI();
    else
    {
        InitPointsUI();
        CheckNameEntered();
    }
}

void EventStageSelect::InitPointsUI() const
{
    const int points = Progress().JourneyPoints();
    m_currentPoints->SetActive(m_eventManager->IsCommonEvent());
    m_currentPointsNode->SetActive(true);
    SetText(m_currentPointsText, "EVENT_POINTS", {Number(points)});
    // Drawing level counts as a new best: 120 points against a best of 120 show the mark. The test
    // for at least 1 keeps it hidden when both are 0.
    m_newBestNode->SetActive(points >= 1 && points >= Progress().BestJourneyPoints());
}

void EventStageSelect::InitPlayerDeadUI() const
{
    m_playerDeadUI->SetActive(true);
    // Stages count from 0 and are shown from 1, so a death on stage 3 reads as 4.
    SetText(m_playerDeadTitleText, "EVENTS_DIED_ON_STAGE", {Number(Progress().CurrentStage() + 1)});
    const int tier = m_eventManager->SelectedDifficultyTierIndex();
    const int maxRevives = Event()->MaxRevivesForDifficulty(tier);
    const bool canRevive = Progress().CanRevive(maxRevives);
    ListUtils::SetActive(m_canReviveNodes, canRevive);
    m_reviveButton->GetObject()->SetActive(true);
    m_endJourneyButton->GetObject()->SetActive(true);
    // Both buttons stay visible when no revive is left. This one just can't be pressed.
    m_reviveButton->SetInteractable(canRevive);
    SetText(m_reviveOfferText, Progress().JourneyPoints() > 0 ? "EVENT_REVIVE_FREE" : "EVENT_REVIVE_FREE_NO_POINTS");
    SetReviveText(tier, maxRevives);
    // ShowJourney has hidden the points and doesn't show them again for a dead player, so it is
    // done here.
    InitPointsUI();
}

// A negative tier or a limit of 1 gives the text for one revive, and a limit of 0 the text for
// none, with the tier's name. Any other limit, such as 2, leaves the text empty and hides it. The
// name is given as a parameter and also put in place of a literal "[difficulty]" that is still in
// the translated text.
void EventStageSelect::SetReviveText(int tier, int maxRevives) const
{
    std::string text;
    if (tier < 0 || maxRevives == 1)
        text = Localisation::Translate("EVENTS_ONE_REVIVE");
    else if (maxRevives == 0)
        text = base::Replace(Localisation::TranslateWithParameter("EVENTS_NO_REVIVES_DIFF", DifficultyName(tier)),
                             "[difficulty]", DifficultyName(tier));
    m_reviveInfoText->GetObject()->SetActive(!text.empty());
    SetText(m_reviveInfoText, Localisation::GetCurrentCulture().ToUpper(text));
}

void EventStageSelect::ShowHeading() const
{
    // Side stories show their prize and return before the difficulty is worked out.
    if (m_eventManager->IsSideStoryEvent())
    {
        m_headingRuleSets->ApplyRulesWithTag("SideStoryHeading");
        if (Event())
            m_sideStoryPrizeItem->UpdatePrize(*Event());
        return;
    }
    SetDifficultyHeading();
    m_headingRuleSets->ApplyRulesWithTag("EventsHeading");
}

/// Says what the player was told last: how hard the event is, or which of its tiers they have chosen.
void EventStageSelect::SetDifficultyHeading() const
{
    // Without a tier the heading is the general one, with no icon. If the player had a choice,
    // text and icon follow the tier: tier 1 takes the key formatted with 2. If not, both come from
    // the event itself, which must then exist.
    const int tier = m_eventManager->SelectedDifficultyTierIndex();
    std::string key = "GENERAL_EVENT";
    engine::Sprite* icon = nullptr;
    if (tier >= 0)
    {
        const bool isChosen = m_eventManager->HasChoiceOfDifficulty();
        key = isChosen ? DifficultyKey(tier) : m_eventManager->GetDifficultyString(*Event());
        icon = isChosen ? SurvivalEventManager::GetDifficultyIcon(tier) : m_eventManager->GetDifficultyIcon(*Event());
        SetText(m_playerDeadDifficultyText, key);
    }
    m_playerDeadDifficultyText->GetObject()->SetActive(tier >= 0);
    m_playerDeadDifficultyIcon->GetObject()->SetActive(icon != nullptr);
    if (icon)
        m_playerDeadDifficultyIcon->SetSprite(icon);
    m_eventDifficultyText->GetObject()->SetActive(true);
    SetText(m_eventDifficultyText, key);
}

// The map

EventMapUI* EventStageSelect::CurrentEventMapUI() const
{
    // Picks the map with the fewest nodes that still has one for each stage. If none is large
    // enough it picks the largest, and among equals the first. The result is null only when there
    // are no maps.
    const auto& maps = GameContext::Instance()->UIManager->UIBackground()->EventMapUIOptions();
    const size_t stages = Event() ? Event()->m_stages.size() : 0;
    EventMapUI* best = nullptr;
    for (const auto& map : maps)
    {
        const size_t nodes = map->StageNodes().size();
        const size_t bestNodes = best ? best->StageNodes().size() : 0;
        // With maps of 5, 10 and 8 nodes and 7 stages, 5 is taken first, 10 replaces it because 5
        // is too few, and 8 replaces 10 because it is enough and smaller. With 12 stages the
        // choice stays at 10.
        if (!best || (bestNodes < stages ? nodes > bestNodes : nodes >= stages && nodes < bestNodes))
            best = map.get();
    }
    return best;
}

void EventStageSelect::ShowMap()
{
    // All are hidden first, since the last event may have used another map than this one.
    for (const auto& map : GameContext::Instance()->UIManager->UIBackground()->EventMapUIOptions())
        map->GetObject()->SetActive(false);
    EventMapUI* map = CurrentEventMapUI();
    if (!map || !Event())
        return;
    // Only logged. The map is shown all the same, and MoveToStage keeps to the nodes it has.
    if (map->StageNodes().size() < Event()->m_stages.size())
        engine::Log::Error("No map of the menus has a place for all stages of " + Event()->m_eventName);
    map->GetObject()->SetActive(true);
    map->Init(*this, *Event(), Progress());
}

void EventStageSelect::MoveToStage(int stage) const
{
    const EventMapUI* map = CurrentEventMapUI();
    // An empty map has to be turned away here, because the clamp below would get an upper bound of
    // -1, under its lower one.
    if (!map || map->StageNodes().empty())
        return;
    const int last = static_cast<int>(map->StageNodes().size()) - 1;
    // On a map of 8 nodes, stage 9 moves to the last node, number 7.
    const auto& node = map->StageNodes()[static_cast<size_t>(std::clamp(stage, 0, last))];
    Scroller().SetPosition(node->Transform().Position().x + MapCameraScroller::GetStageNodeOffset());
}

// The journey

void EventStageSelect::StartJourneyOnClick()
{
    m_stageSelectCanvas->SetActive(true);
    // The handle is kept so that a separate routine can wait for the submission while InitUI draws
    // the new journey at once.
    const engine::RoutineHandle submission = Progress().StartJourney();
    InitUI();
    StartRoutine(WaitForJourneySubmitToStartLBUI(submission));
}

void EventStageSelect::EndJourneyOnClick()
{
    Progress().RestartEvent();
    CloudSaveManager::Save();
    // InitUI draws the map but doesn't move the camera, so going back to the first stage is done
    // here.
    MoveToStage(0);
    InitUI();
}

void EventStageSelect::ReviveOnClick()
{
    Progress().Revive();
    // Saved straight after the change, before anything is drawn.
    CloudSaveManager::Save();
    InitUI();
}

void EventStageSelect::CollectMilestoneCrateOnClick()
{
    Progress().OpenNextMilestoneCrate();
}

void EventStageSelect::LaunchEventInfoPopup()
{
    Popups::Open<EventLeaderboardPopup>();
}

// The player's name

void EventStageSelect::CheckNameEntered()
{
    if (m_playerProfile->GetValue(ProfileKeys::UserNameDefined) || !m_eventManager->IsCommonEvent())
        return;
    // Listening starts before the popup opens, so its answer can't be missed.
    ListenForName(true);
    StartRoutine(AskForName());
}

Routine EventStageSelect::AskForName()
{
    co_await engine::EndOfFrame(); // the trigger that led here may be this frame's, and only one counts
    Popups::Open<NameEntryPopup>();
}

void EventStageSelect::ListenForName(bool listen)
{
    // Removed first even when about to listen, because CheckNameEntered runs at each InitUI.
    // Repeated calls thus leave one subscription, and one answer is handled once.
    NameEntryPopup::OnNameEntered.Remove(this, &EventStageSelect::OnNameEntered);
    NameEntryPopup::OnNameEnterFailed.Remove(this, &EventStageSelect::OnNameEnterFailed);
    if (!listen)
        return;
    NameEntryPopup::OnNameEntered.Add(this, &EventStageSelect::OnNameEntered);
    NameEntryPopup::OnNameEnterFailed.Add(this, &EventStageSelect::OnNameEnterFailed);
}

void EventStageSelect::OnNameEntered()
{
    ListenForName(false);
    m_nameEntryFailed = false;
    // Submits the best score once a name has been entered, and leaves the waiting to a routine.
    StartRoutine(
        WaitForJourneySubmitToStartLBUI(m_eventManager->SubmitLeaderboardScore(Progress().BestJourneyPoints())));
}

void EventStageSelect::OnNameEnterFailed()
{
    ListenForName(false);
    // Only noted here. OnFocusRegained acts on it by going back to the previous flow node.
    m_nameEntryFailed = true;
}

// A run

void EventStageSelect::PlayOnClick()
{
    // The node can be pressed until the outro is over.
    const EventStageDefinition* stage = m_eventManager->GetNextEventStage();
    // Does nothing when no stage is left, when the event's end is already taking the player away,
    // or when another screen has become the current one.
    if (!stage || m_departure.Running() || GameContext::Instance()->UIManager->CurrentScreen() != this)
        return;
    // Must come before the values below, which it could otherwise clear again.
    m_playerProfile->ResetLevelSetupValues();
    m_playerProfile->SetValue(ProfileKeys::RunLevelSelected, stage->m_stageName);
    m_playerProfile->SetValue(ProfileKeys::RunLevelHeaderSelected, stage->m_stageHeaderName);
    m_playerProfile->SetValue(ProfileKeys::RunLevelZombieSpawnDefOverride, stage->m_zombieSpawnDefinition);
    m_playerProfile->SetValue(ProfileKeys::RunLevelLightingOverride, stage->m_lightingDef);
    m_playerProfile->SetValue(ProfileKeys::RunLevelWeaponSpawnDefOverride, stage->m_weaponSpawnDefinition);
    m_playerProfile->SetValue(ProfileKeys::RunLevelZombieProxyOverride,
                              m_eventManager->GetNextProxyZombieResource(*stage));
    // Comes after the reset as well, and before the flush, so that the forced slots are written
    // out with the rest.
    if (m_eventManager->UseForceEquippedSlots())
        ForceEquipment();
    m_playerProfile->Flush();
    // Noted before the run, as the run may raise the best score and the old one would then be lost
    // for comparison.
    s_justEndedRunPreviousBestPoints = Progress().BestJourneyPoints();
    const LevelDefinitionHeader* header = EventParts::HeaderOf(*stage);
    // A stage without a header is treated like one without the flashlight and takes the event's
    // own trigger.
    Trigger(header && header->m_isFlashlight ? "FlashLightDetails" : Event()->GetPreRunEquipTrigger());
}

// Needs a next stage to exist. PlayOnClick has checked that before it calls this.
void EventStageSelect::ForceEquipment() const
{
    const EventStageDefinition& stage = *m_eventManager->GetNextEventStage();
    // Only the slots that the stage lists are written. With two entries, slots 0 and 1 are forced
    // and the others are left alone.
    for (int slot = 0; slot < static_cast<int>(stage.m_weaponSlots.size()); ++slot)
        m_playerProfile->SetValue(ProfileKeys::RunWeaponSlotForced(slot),
                                  stage.m_weaponSlots[static_cast<size_t>(slot)]);
    if (!stage.HasForceEquippedCompanion())
        return;
    // The level is overridden only if the event has data for the current difficulty. The companion
    // itself is forced either way.
    if (const EventDifficultyData* tier = Event()->GetDifficulty(Progress().CurrentDifficulty()))
        m_playerProfile->SetValue(ProfileKeys::RunCompanionOverrideLevel, tier->ForceEquipCompanionLevel);
    m_playerProfile->SetValue(ProfileKeys::RunCompanionSlotForced, stage.m_companionSlot);
}
