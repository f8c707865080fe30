/*
 * Runs the popup about one event: it settles which event is meant, opens a fitting tab and counts
 * down the time. The event, the wanted tab and the open instance are static, so SetContents can
 * prepare them before the popup exists, and tabs can ask for them without a reference to it. On
 * entering, the connection and the event are checked first, then the tabs are told, and then one
 * of them is launched. Focus changes, the outro and the exit are passed on to each tab, and the
 * exit also clears the event and the instance.
 */
#include "screens/events/EventLeaderboardPopup.h"

#include "content/EventDefinitions.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/events/EventParts.h"
#include "screens/events/EventSelectScreen.h"
#include "screens/events/EventStageSelect.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UIManager.h"

#include <ranges>
#include <utility>

using LocaliseTextExtensions::SetText;

void EventLeaderboardPopup::Describe(engine::TypeBuilder<EventLeaderboardPopup>& type)
{
    type.Field("m_eventInfoHubTabUIs", &EventLeaderboardPopup::m_eventInfoHubTabUIs)
        .Field("m_eventNameText", &EventLeaderboardPopup::m_eventNameText)
        .Field("m_eventDescriptionText", &EventLeaderboardPopup::m_eventDescriptionText)
        .Field("m_eventTimeString", &EventLeaderboardPopup::m_eventTimeString)
        .Field("m_eventStartTimeString", &EventLeaderboardPopup::m_eventStartTimeString)
        .Field("m_score", &EventLeaderboardPopup::m_score)
        .Field("m_tabsParent", &EventLeaderboardPopup::m_tabsParent)
        .Method("OnBackButtonPressed", &EventLeaderboardPopup::OnBackButtonPressed);
}

// What it shows

const std::shared_ptr<const EventDefinition>& EventLeaderboardPopup::CurrentEventDef()
{
    // Looked up on first use and then kept until the popup exits or SetContents replaces it. While
    // the active track has no event the result stays null, and the next call asks again.
    if (!s_currentEventDef)
    {
        s_currentEventDef = Game::Events().GetEvent(Game::Events().ActiveTrack()).EventDefinition;
        IsCurrentEvent = true;
    }
    return s_currentEventDef;
}

// Has to come before the popup enters, because the tab is read there. A null event leaves the
// choice to CurrentEventDef, which then also sets IsCurrentEvent to true.
void EventLeaderboardPopup::SetContents(std::shared_ptr<const EventDefinition> event, bool isCurrent, Tabs tab)
{
    s_currentEventDef = std::move(event);
    IsCurrentEvent = isCurrent;
    LaunchTabOverride = tab;
}

::EventProgress& EventLeaderboardPopup::EventProgress()
{
    return Game::Events().EventProgress();
}

::EventTypeDefinition* EventLeaderboardPopup::EventTypeDefinition()
{
    const std::shared_ptr<const EventDefinition>& event = CurrentEventDef();
    ::EventTypeDefinition* own = event ? event->EventTypeDef() : nullptr;
    // An event without a type of its own, or no event at all, falls back to the default type,
    // which can be null too.
    return own ? own : Game::Events().m_defaultEventType.get();
}

bool EventLeaderboardPopup::CheckConnectivity()
{
    if (Game::Events().CheckConnectivity(true, false))
        return true;
    EventSelectScreen::CheckConnectivityOnFocusRegained();
    EventStageSelect::CheckConnectivityOnFocusRegained();
    return false;
}

// Coming and going

void EventLeaderboardPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    s_instance = this;
    // Leaves before any tab has been told of the opening, as the header and the tabs need an
    // event.
    if (!CheckConnectivity() || !CurrentEventDef())
        return ClosePopup();
    // Forgets the second of an earlier opening, so the countdown does not wait on it.
    m_lastCheckedSecond = -1;
    ShowHeader();
    for (const auto& tab : m_eventInfoHubTabUIs)
        tab->OnPopupEnter();
    // Taken and reset in one step, so a requested tab counts for one opening. Overview doubles as
    // "no request" and leads to ChooseTab.
    const Tabs wanted = std::exchange(LaunchTabOverride, Tabs::Overview);
    LaunchTab(wanted == Tabs::Overview ? ChooseTab() : wanted, true);
}

void EventLeaderboardPopup::ShowHeader() const
{
    SetText(m_eventNameText, EventParts::TitleKey(*CurrentEventDef()));
    if (const ::EventTypeDefinition* kind = EventTypeDefinition())
        SetText(m_eventDescriptionText, kind->m_nameString);
    LocaliseTextExtensions::SetParameters(
        m_score, {CurrencyHandler::GetCurrencyString(EventProgress().LastPointsProcessed(), false)});
}

EventLeaderboardPopup::Tabs EventLeaderboardPopup::ChooseTab() const
{
    // Searched from the back, so of tabs 0, 1 and 2 with 0 and 1 displayable, 1 is chosen.
    for (const auto& tab : m_eventInfoHubTabUIs | std::views::reverse)
        if (tab->ShouldDisplayTab())
            return tab->Tab();
    return Tabs::Overview;
}

// Each tab learns whether it is the chosen one and whether it is displayed at all. A chosen tab
// that may not be displayed is not opened.
void EventLeaderboardPopup::LaunchTab(Tabs chosen, bool isStartingTab)
{
    int displayed = 0;
    for (const auto& tab : m_eventInfoHubTabUIs)
    {
        const bool isDisplayed = tab->ShouldDisplayTab();
        displayed += isDisplayed;
        tab->ShowTab(tab->IsTabType(chosen) && isDisplayed, isDisplayed, isStartingTab);
    }
    // A row with a single tab offers no choice, so it is hidden. With no tab at all the popup
    // leaves as if back had been pressed.
    m_tabsParent->SetActive(displayed > 1);
    if (displayed == 0)
        OnBackButtonPressed();
}

void EventLeaderboardPopup::OnTabOpened(EventInfoHubTabUI& opened)
{
    for (const auto& tab : m_eventInfoHubTabUIs)
    {
        // The opened tab's object is active before it is told, and the others are switched off
        // before they hear of it.
        tab->GetObject()->SetActive(tab == &opened);
        if (tab == &opened)
            tab->OnTabOpened(false);
        else
            tab->OnOtherTabOpened();
    }
}

void EventLeaderboardPopup::OnFocusLost()
{
    UIPopup::OnFocusLost();
    for (const auto& tab : m_eventInfoHubTabUIs)
        tab->OnFocusLost();
}

void EventLeaderboardPopup::OnFocusRegained()
{
    UIPopup::OnFocusRegained();
    for (const auto& tab : m_eventInfoHubTabUIs)
        tab->OnFocusRegained();
}

void EventLeaderboardPopup::OnOutroAnimStarted()
{
    UIPopup::OnOutroAnimStarted();
    for (const auto& tab : m_eventInfoHubTabUIs)
        tab->OnOutroAnimStarted();
}

void EventLeaderboardPopup::OnPopupExit()
{
    UIPopup::OnPopupExit();
    // Makes the next CurrentEventDef call look up the active track again, unless SetContents comes
    // first.
    s_currentEventDef = nullptr;
    s_instance = nullptr;
    AOnPopupExit.Raise();
    for (const auto& tab : m_eventInfoHubTabUIs)
    {
        tab->OnOtherTabOpened(); // or its button would come back pressed
        tab->OnPopupExit();
    }
}

void EventLeaderboardPopup::OnBackButtonPressed()
{
    // The result is not needed here: on failure the call itself asks the screens below to check
    // again.
    CheckConnectivity();
    UIPopup::OnBackButtonPressed();
    // The base class may already have closed the popup, so it is closed here just if it is still
    // on top.
    if (GameContext::Instance()->UIManager->GetTopMostPopup() == this)
        ClosePopup();
}

// The clock

void EventLeaderboardPopup::OnUpdate()
{
    if (Utils::CanUpdateTimers(m_lastCheckedSecond) && CurrentEventDef())
        ShowTimeLeft();
}

void EventLeaderboardPopup::ShowTimeLeft() const
{
    const EventDefinition& event = *CurrentEventDef();
    base::DateTime target = engine::Time::Now();
    if (event.m_limitedTimeEvent)
    {
        // A running event counts down to its end and a coming one to its start, with the label
        // chosen to match.
        target = IsCurrentEvent ? event.EndTime() : event.StartTime();
        SetText(m_eventStartTimeString, IsCurrentEvent ? Constants::GeneralUIEndsIn : Constants::GeneralUIStartsIn);
    }
    SetText(m_eventTimeString, EventParts::TimeLeft(target - Utils::GetServerTime()));
}
