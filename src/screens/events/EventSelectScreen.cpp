/*
 * Keeps the event screen in step with the event manager: a card for the running event and smaller
 * ones for those to come, or a note that nothing is on. Entering, regained focus and the manager's
 * two notifications all lead to RefreshScreen, which chooses the layout; KeepsCards then decides
 * whether the cards can stay. A lost connection does not leave at once but sets a static flag that
 * the next OnFocusRegained acts on. m_eventManager has to be set before listeners are added or
 * removed.
 */
#include "screens/events/EventSelectScreen.h"

#include "content/EventDefinitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/text/StringUtils.h"
#include "engine/controls/RectTransform.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/events/EventDifficultySelectScreen.h"
#include "screens/events/EventMapUI.h"
#include "screens/events/cards/EventSelectEventItemUI.h"
#include "screens/events/cards/GenericEventSelectItemUI.h"
#include "screens/events/cards/GenericEventUIDefinitions.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/tabbar/FrameScreenNotifications.h"

#include <algorithm>
#include <utility>

namespace
{

constexpr int EventMinsToWaitForRewards = 10;

const engine::SceneObject* LoadCard(std::string_view name, std::string_view uiSize)
{
    return AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(
        StringUtils::Format("menu_ui:Prefabs/EventUI/{0}{1}", name, uiSize));
}

} // namespace

void EventSelectScreen::Describe(engine::TypeBuilder<EventSelectScreen>& type)
{
    type.Field("m_halfscreenEventNode", &EventSelectScreen::m_halfscreenEventNode)
        .Field("m_halfscreenEventParent", &EventSelectScreen::m_halfscreenEventParent)
        .Field("m_halfscreenEventNextEventsParent", &EventSelectScreen::m_halfscreenEventNextEventsParent)
        .Field("m_halfscreenVIPEventNextEventsParent", &EventSelectScreen::m_halfscreenVIPEventNextEventsParent)
        .Field("m_fullscreenEventNode", &EventSelectScreen::m_fullscreenEventNode)
        .Field("m_fullscreenEventParent", &EventSelectScreen::m_fullscreenEventParent)
        .Field("m_eventOverNode", &EventSelectScreen::m_eventOverNode)
        .Field("m_eventOverPrizeText", &EventSelectScreen::m_eventOverPrizeText)
        .Field("m_uiDefinitions", &EventSelectScreen::m_uiDefinitions)
        .Method("OnBackButtonHit", &EventSelectScreen::OnBackButtonHit);
}

// Coming and going

void EventSelectScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    // Both flags are static and outlive a visit, so a request left from an earlier one must not
    // act on this one.
    s_exitToHubOnFocusRegained = s_checkConnectivityOnFocusRegained = false;
    FrameScreenNotifications::TryRefreshNotifications();
    m_eventManager = GameContext::Instance()->SurvivalEventManager;
    // Without a connection no listeners are added and no cards are made.
    if (!m_eventManager->CheckConnectivity(true, true))
        return ExitToStoryOnFocusRegained();
    m_eventManager->CheckForEventEnded();
    ListenToEvents(true);
    StartRoutine(EventMapUI::ReadLandsAhead());
    // With no event loaded the refresh is forced, otherwise it would return before choosing what
    // to show.
    if (RefreshScreen(!m_eventManager->EventLoaded())) // else there would be nothing to see
        StartRoutine(m_eventManager->LoadCurrentEvent(true));
    m_playerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    m_playerProfile->SetValue(ProfileKeys::ZQ1EDaily, false);
    m_playerProfile->Flush();
}

void EventSelectScreen::ListenToEvents(bool listen)
{
    m_eventManager->OnEventLoaded.Remove(this, &EventSelectScreen::EventLoaded);
    m_eventManager->OnEventResultHandled.Remove(this, &EventSelectScreen::EventResultHandled);
    if (!listen)
        return;
    m_eventManager->OnEventLoaded.Add(this, &EventSelectScreen::EventLoaded);
    m_eventManager->OnEventResultHandled.Add(this, &EventSelectScreen::EventResultHandled);
}

void EventSelectScreen::OnFocusRegained()
{
    UIScreen::OnFocusRegained();
    FrameScreenNotifications::TryRefreshNotifications();
    // A requested exit goes before the refresh and also drops a pending connectivity check.
    if (s_exitToHubOnFocusRegained)
    {
        s_exitToHubOnFocusRegained = s_checkConnectivityOnFocusRegained = false;
        return OnBackButtonHit();
    }
    RefreshScreen(false);
    if (s_checkConnectivityOnFocusRegained)
        StartRoutine(RecheckConnectivity());
}

engine::Routine EventSelectScreen::RecheckConnectivity()
{
    co_await engine::NextFrame();
    if (m_eventManager->CheckConnectivity(true, true))
        co_return;
    s_checkConnectivityOnFocusRegained = false;
    ExitToStoryOnFocusRegained();
}

void EventSelectScreen::OnScreenExit()
{
    UIScreen::OnScreenExit();
    ListenToEvents(false);
    // The cards outlive the exit; KeepsCards starts their timers again if the events are still the
    // same.
    for (const auto& card : m_eventSelectItemUI)
        card->StopTimer();
}

void EventSelectScreen::OnBackButtonHit()
{
    Trigger("FramePlayerHubOnClick");
}

void EventSelectScreen::OnSelectCurrentEvent()
{
    if (!m_eventManager->CheckConnectivity(false, true))
        ExitToStoryOnFocusRegained();
    Trigger(EventDifficultyPopup::IsNeeded() ? "ChooseEventDifficulty" : "SelectEvent");
}

void EventSelectScreen::SetInteractableNUF(bool enabledByNUF)
{
    // Remembered as well, because cards that InstantiateEventUI makes later have to start in the
    // same state.
    m_disabledByNUF = !enabledByNUF;
    for (const auto& card : m_eventSelectItemUI)
        card->SetInteractable(enabledByNUF);
}

// What it shows

/// A link leads here past the hub's cards, which say whose event to show: then it is the hardest that is open.
void EventSelectScreen::ChooseTrack() const
{
    const EventTrackUnlock* tracks = m_eventManager->m_eventTrackUnlock.get();
    if (!tracks || m_eventManager->ActiveTrack() != EventTrackType::Common)
        return;
    if (const auto offered = tracks->GetUnlockEvents(1); !offered.empty())
        m_eventManager->SwitchEventTrack(offered.front().m_eventTrackType);
}

bool EventSelectScreen::RefreshScreen(bool forceRefresh)
{
    m_eventManager = GameContext::Instance()->SurvivalEventManager;
    ChooseTrack();
    if (!m_eventManager->EventLoaded() && !forceRefresh)
        return false;
    // This copy shares ownership, so the definition lives until the refresh ends, even if the
    // manager moves on to another event.
    const Event event = m_eventManager->CurrentEventInfo().EventDefinition;
    const auto prize =
        m_eventManager->EventTrackPendingRewardMessage(event ? event->TrackType : m_eventManager->ActiveTrack());
    // A waiting prize goes before a new event only while that event is young: at 4 minutes the
    // event-over node shows, from 10 on the cards do, although the prize still waits.
    const bool isPrizeFirst = prize && event && event->TimeEventRunning().TotalMinutes() < EventMinsToWaitForRewards;
    m_eventOverNode->SetActive(!event || isPrizeFirst);
    if (!event || isPrizeFirst)
        ShowEventOver(event);
    else
    {
        m_currentEventTypeDefinition = event->LoadEventTypeDefinition();
        if (event->m_fullscreenEventSelect && m_eventManager->IsCommonEvent())
            InitFullscreenEventUI(event, forceRefresh);
        else
            InitHalfscreenEventUI(event);
    }
    // Runs after either branch, and its answer is what the callers of RefreshScreen get.
    return m_eventManager->ProcessFinishedEvent(prize);
}

void EventSelectScreen::ShowEventOver(const Event& event) const
{
    // Hides the cards without destroying them or forgetting their ids, so they can be reused once
    // the event shows again.
    m_halfscreenEventNode->SetActive(false);
    m_fullscreenEventNode->SetActive(false);
    const EventTrackType track = event ? event->TrackType : m_eventManager->ActiveTrack();
    LocaliseTextExtensions::SetText(
        m_eventOverPrizeText, track == EventTrackType::SideStory ? "ERROR_EVENT_FINISHED" : "EVENTS_CHECK_BACK_SOON");
    GameContext::Instance()->UIManager->Frame()->SetCoveredState(false);
}

void EventSelectScreen::InitFullscreenEventUI(const Event& event, bool force)
{
    m_fullscreenEventNode->SetActive(true);
    m_halfscreenEventNode->SetActive(false);
    // The nodes are switched before this check, as cards that are kept must become visible again
    // after ShowEventOver.
    if (!KeepsCards({event}, force))
        InstantiateEventUI(event, *m_fullscreenEventParent, "Large", true, false);
}

void EventSelectScreen::InitHalfscreenEventUI(const Event& event)
{
    const bool isCommon = m_eventManager->IsCommonEvent();
    m_fullscreenEventNode->SetActive(false);
    m_halfscreenEventNode->SetActive(isCommon);
    const Event next = m_eventManager->GetNextEvent(true);
    // Outside the common events there is no third card: null becomes -1 in BackendID, and
    // InstantiateEventUI skips it.
    const Event afterNext = isCommon ? m_eventManager->GetNextEvent(false) : nullptr;
    if (KeepsCards({event, next, afterNext}, false))
        return;
    engine::SceneObject& upcoming =
        isCommon ? *m_halfscreenEventNextEventsParent : *m_halfscreenVIPEventNextEventsParent;
    // The card list thus runs running event, afterNext, next, while m_shownEventIDs has next
    // before afterNext and an id even for a null event. The two must not be matched by index.
    InstantiateEventUI(event, *m_halfscreenEventParent, "Medium", true, false);
    InstantiateEventUI(afterNext, upcoming, "Small", false, false);
    InstantiateEventUI(next, upcoming, "Small", false, true);
}

int EventSelectScreen::BackendID(const Event& event)
{
    return event && event->m_limitedTimeEvent ? event->ID() : -1;
}

// False means that the old cards are gone and the new ids already stored, so the caller has to
// make the cards right after. The list of events must not be empty, since its front is read.
bool EventSelectScreen::KeepsCards(const std::vector<Event>& events, bool force)
{
    std::vector<int> wanted;
    std::ranges::transform(events, std::back_inserter(wanted), &EventSelectScreen::BackendID);
    // A running event with id -1 cannot be recognised, so its cards are made anew at each refresh.
    // Shown ids {42, 43, -1} match only the same list; the full screen's {42} differs in length,
    // so a change of layout rebuilds too.
    if (!force && wanted.front() != -1 && wanted == m_shownEventIDs)
    {
        for (const auto& card : m_eventSelectItemUI)
            card->StartTimer();
        return true;
    }
    // The member is emptied before the first card is destroyed, so nothing can reach a dead card
    // through it.
    for (const auto& card : std::exchange(m_eventSelectItemUI, {}))
        engine::DestroyNow(card->GetObject());
    m_shownEventIDs = std::move(wanted);
    return false;
}

// Cards

void EventSelectScreen::InstantiateEventUI(const Event& event, engine::SceneObject& parent, std::string_view uiSize,
                                           bool currentEvent, bool upNext)
{
    if (!event)
        return;
    const std::string& name = event->m_eventUIPrefabName;
    EventUIDefinitionTemplateGroup* group = m_uiDefinitions->GetDefinitionGroup(name);
    const engine::SceneObject* look = GetUIPrefab(name, uiSize, group != nullptr);
    if (!look)
        return;
    engine::SceneObject* made = engine::Instantiate(*look, &parent);
    made->Transform().SetLocal({}, made->Transform().LocalRotation(), engine::Vector3::One());
    made->GetComponent<engine::RectTransform>()->SetOffsets({}, {});
    if (auto* generic = made->GetComponent<GenericEventSelectItemUI>())
        generic->PopulateWithDefinition(group);
    // Each card prefab has to carry this component, the ones sent from the web included.
    EventSelectEventItemUI& card = *made->GetComponent<EventSelectEventItemUI>();
    card.Init(event, *this, currentEvent ? event->EndTime() : event->StartTime(), currentEvent, upNext,
              event->m_minimumAppVersion);
    card.SetInteractable(!m_disabledByNUF);
    m_eventSelectItemUI.emplace_back(&card);
}

/// The web may bring a card of its own; then come the game's, and one that does for any event.
const engine::SceneObject* EventSelectScreen::GetUIPrefab(const std::string& name, std::string_view uiSize,
                                                          bool hasGroup) const
{
    // For "Siege" and "Small" the search goes: a sent prefab named SiegeSmall, then GenericSmall
    // if there is a group or else SiegeSmall from the bundle, last UnknownDefaultSmall. An empty
    // name skips the middle step. If the last is missing too, the result is null and no card is
    // made.
    const std::string wanted = name + std::string(uiSize);
    for (const auto& sent : m_eventManager->m_payloadedEventUIPrefabs)
        if (sent && sent->Name() == wanted)
            return sent.get();
    const engine::SceneObject* own = name.empty() ? nullptr : LoadCard(hasGroup ? "Generic" : name, uiSize);
    return own ? own : LoadCard("UnknownDefault", uiSize);
}
