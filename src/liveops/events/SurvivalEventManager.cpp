/*
 * Keeps the backend's events and the game's own side stories, and chooses the one that runs on
 * each track. Records from the backend are filtered and merged into a list, after which a routine
 * waits for a reliable server clock and for the menus, then gives each track its event,
 * leaderboard and progress. If a track ends up without an event, the backend is asked again after
 * a growing pause. The tracks share m_activeTrack, which is switched while they load and put back
 * afterwards. Other methods rank the tracks, notice the end of an event and check whether play is
 * possible.
 */
#include "liveops/events/SurvivalEventManager.h"

#include "base/Format.h"
#include "base/Sort.h"
#include "content/EventDefinitions.h"
#include "content/economy/JsonReads.h"
#include "content/sprites/LeaderboardTierIcons.h"
#include "core/device/NetworkState.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SideStoryEventLoader.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "platform/GameReloadHelper.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/UIScreen.h"
#include "ui/popups/Popups.h"
#include "utils/apps/AppVersion.h"

#include <algorithm>

namespace
{

using Brenzo::Orbalt::Services::LimitedTimeEventService;

// Retries in a row before the routine gives up; the count starts again once all tracks have
// loaded.
constexpr int EventQueryLimit = 5;

base::DateTime ServerNow()
{
    return TimeService::Current().ComputedCurrentServerTime();
}

/// The backend's calendar also holds the daily modes, holidays, and events of other games.
bool IsSurvivalEvent(const LimitedTimeEvent& record)
{
    const Brenzo::Core::JsonMap& data = record.Data;
    const Brenzo::Core::JsonValue* profile = data.Find("ProfileId");
    const bool isForeign = profile && profile->ToString().find("ZOD") != std::string::npos;
    // A record without data is refused too, and the Holiday key excludes a record whatever its
    // value.
    return data.begin() != data.end() && !isForeign && !data.Find("Holiday");
}

} // namespace

SurvivalEventManager::SurvivalEventManager()
{
    // Adds the entries in the order of the enum, so that an index into the list can be turned back
    // into its track. The leading colons name the type, which the member function EventProgress
    // would otherwise hide.
    for (int track = 0; track < static_cast<int>(EventTrackType::MAX); ++track)
        m_eventTrackInfo.push_back({nullptr, ::EventProgress(static_cast<EventTrackType>(track))});
}

void SurvivalEventManager::Describe(engine::TypeBuilder<SurvivalEventManager>& type)
{
    type.Field("m_eventTrackUnlock", &SurvivalEventManager::m_eventTrackUnlock)
        .Field("m_sideStoryEventLoader", &SurvivalEventManager::m_sideStoryEventLoader)
        .Field("m_milestoneGachaCrateName", &SurvivalEventManager::m_milestoneGachaCrateName)
        .Field("m_leaderboardTierIcons", &SurvivalEventManager::m_leaderboardTierIcons)
        .Field("m_leaderBoardCount", &SurvivalEventManager::m_leaderBoardCount)
        .Field("m_zombiePointValues", &SurvivalEventManager::m_zombiePointValues)
        .Field("m_proxyZombieResourceNames", &SurvivalEventManager::m_proxyZombieResourceNames)
        .Field("m_payloadedEventUIPrefabs", &SurvivalEventManager::m_payloadedEventUIPrefabs)
        .Field("m_defaultEventType", &SurvivalEventManager::m_defaultEventType)
        .Field("m_maxRecWepLvlForEasyDifficulty", &SurvivalEventManager::m_maxRecWepLvlForEasyDifficulty)
        .Field("m_maxRecWepLvlForMediumDifficulty", &SurvivalEventManager::m_maxRecWepLvlForMediumDifficulty);
}

void SurvivalEventManager::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
}

void SurvivalEventManager::OnStart()
{
    // Takes what the service already holds before subscribing, so there may be events before the
    // next answer arrives.
    LoadEventData();
    if (m_sideStoryEventLoader)
        LoadSideStories();
    if (const auto online = GameContext::Instance()->OnlineServiceManager)
    {
        online->OnEventsLoaded.Add(this, &SurvivalEventManager::EventsLoaded);
        online->OnMessagesLoaded.Add(this, &SurvivalEventManager::MessagesLoaded);
    }
}

// Drops what belongs to the player who leaves: messages, running claims and submissions,
// leaderboards and the event chosen for the backend's tracks. The list of definitions is kept,
// since it does not depend on the player.
void SurvivalEventManager::ForgetPlayer()
{
    using enum EventTrackType;
    ClearMessages();
    StopRoutine(m_claim);
    for (Submission& submission : m_submissions)
    {
        // Stopped before the entry is reset, because the reset discards the handle to the routine.
        StopRoutine(submission.routine);
        submission = {};
    }
    m_commonLeaderboards = {};
    // The side story is not cleared here; LoadSideStories chooses it again for the new player.
    for (const EventTrackType track : {Easy, Medium, Hard, EasyMedium})
        GetEvent(track).EventDefinition = nullptr;
    StartRoutine(LoadEventsOfPlayer());
}

engine::Routine SurvivalEventManager::LoadEventsOfPlayer()
{
    // The side story is chosen by a value in the profile, so choosing before the switch is over
    // could go by the wrong player.
    while (GameReloadHelper::IsBetweenPlayers())
        co_await engine::NextFrame();
    if (m_sideStoryEventLoader)
        LoadSideStories();
    StartRoutine(LoadCurrentEvent(false));
}

std::string SurvivalEventManager::GetEventName() const
{
    return EventLoaded() ? CurrentEvent()->m_eventName : "EventNameMissing";
}

bool SurvivalEventManager::IsSideStoryModeUnlocked() const
{
    return GameContext::Instance()->PlayerProfile->IsStageComplete(0, -1);
}

void SurvivalEventManager::ClearTrackData(EventTrackType track)
{
    using namespace ExtensionMethods;
    // Each entry builds the profile key for the given track. A value per track that is missing
    // from this list would carry over from one event to the next.
    for (const EventTrackKey& key :
         {EventCurrentIDKey, EventDifficultyTierKey, EventJourneyPointsKey, EventCurrentLevelIndexKey,
          EventJourneyKillsKey, EventSquadSavesThisJourneyKey, EventTotalPointsKey,
          EventLastPointsProcessedForRewardsKey, EventBestJourneyPointsKey, EventLastBestPointsProcessedForRewardsKey,
          EventMilestoneCratesOpenedKey, EventDifficultyRewardsCollected, EventHasPlayedCurrentKey,
          EventLastGoodSubmittedIDKey, EventCompletedJourneyPointsKey, EventLastRunResultKey})
        GameContext::Instance()->PlayerProfile->ResetValueToDefault(key(track));
}

// Which events there are

/// Those that the backend told of last time, until it answers.
void SurvivalEventManager::LoadEventData()
{
    m_eventDefinitions.clear();
    const auto online = GameContext::Instance()->OnlineServiceManager;
    if (const auto* service = online ? online->GetService<LimitedTimeEventService>() : nullptr)
        EventsLoaded(service->CurrentEvents());
}

void SurvivalEventManager::OnPhaseChange(std::string_view phase, bool, std::string_view)
{
    // The list is dropped for the game phase and filled again at the next other phase that finds
    // it empty. Tracks hold shared pointers, so the event being played outlives the list.
    if (phase == Constants::GamePhaseName)
        m_eventDefinitions.clear();
    else if (m_eventDefinitions.empty())
        LoadEventData();
}

void SurvivalEventManager::ApplyNewCatalogue(const RemoteEventCatalogue* catalogue)
{
    // Without a catalogue the present prefabs stay in use.
    if (!catalogue)
        return;
    m_payloadedEventUIPrefabs.clear();
    // Each look adds two neighbouring entries, the pending prefab and then the current one; empty
    // references add none.
    for (const engine::Ref<EventUIPayloadDefinition>& look : catalogue->m_eventUIPayloadDefinitions)
        if (look)
            m_payloadedEventUIPrefabs.insert(m_payloadedEventUIPrefabs.end(),
                                             {look->m_pendingUIPrefab, look->m_currentUIPrefab});
}

// Merges the answer into the list by id. Events that the answer no longer names are not removed
// here.
void SurvivalEventManager::EventsLoaded(const LimitedTimeEvents& events)
{
    for (const auto& [id, record] : events)
        if (record && IsSurvivalEvent(*record))
            LoadEventDefinition(record);
    StartRoutine(LoadCurrentEvent(false));
}

void SurvivalEventManager::LoadEventDefinition(const std::shared_ptr<LimitedTimeEvent>& record)
{
    const auto known = std::ranges::find(m_eventDefinitions, record->ID, &EventDefinition::ID);
    try
    {
        if (known == m_eventDefinitions.end())
        {
            auto event = std::make_shared<EventDefinition>();
            event->Load(record);
            // Side stories come from the loader, so one sent by the backend is not added.
            if (event->TrackType != EventTrackType::SideStory)
                m_eventDefinitions.push_back(std::move(event));
        }
        else if ((*known)->m_eventHash != record->Hash)
        {
            EventDefinition corrected = **known; // a mistake in it must not spoil what a screen shows
            // Loading works on the copy and may throw. Only a complete result is moved into the
            // existing object, so the tracks that share it see the correction without a new
            // pointer.
            corrected.Load(record);
            **known = std::move(corrected);
            // A track that shows the corrected event gets its leaderboard set from the new record
            // as well.
            for (size_t track = 0; track < m_eventTrackInfo.size(); ++track)
                if (m_eventTrackInfo[track].EventDefinition == *known)
                    SetLeaderboard(static_cast<EventTrackType>(track), record);
        }
    }
    catch (const std::exception& error)
    {
        engine::Log::Error(base::Format("Event {0} is left out: {1}", record->ID, error.what()));
        // An event that was known but can no longer be read leaves the list too. The iterator is
        // still valid, because the list only grows when the id was not found.
        if (known != m_eventDefinitions.end())
            m_eventDefinitions.erase(known);
    }
}

void SurvivalEventManager::LoadSideStories()
{
    m_sideStoryEventDefinitions = m_sideStoryEventLoader->LoadEvents();
    EventTrackInfo& track = GetEvent(EventTrackType::SideStory);
    // Chosen before the progress is loaded, as the choice may reset the stored values of the
    // track.
    track.EventDefinition = FindCurrentSideStory();
    if (track.EventDefinition)
        track.EventProgress.LoadEvent(track.EventDefinition);
}

SurvivalEventManager::Definitions SurvivalEventManager::GetAllEventsOnTrack(EventTrackType track) const
{
    if (track == EventTrackType::SideStory)
        return m_sideStoryEventDefinitions;
    Definitions events = m_eventDefinitions;
    std::erase_if(events, [track](const auto& event) { return event->TrackType != track; });
    return events;
}

std::shared_ptr<EventDefinition> SurvivalEventManager::FindEvent(int eventID) const
{
    // Backend events are searched first, so they win if a side story, whose ids count up from 0,
    // has the same id.
    for (const Definitions* events : {&m_eventDefinitions, &m_sideStoryEventDefinitions})
        if (const auto found = std::ranges::find(*events, eventID, &EventDefinition::ID); found != events->end())
            return *found;
    return nullptr;
}

// Gives the first event still to start on the active track, or with false the one after it. With a
// ready event tomorrow and an upcoming one in three days, true gives the ready one and false the
// upcoming one. The result is null if there is none.
std::shared_ptr<EventDefinition> SurvivalEventManager::GetNextEvent(bool nextEvent)
{
    // Sorts the member list itself, so both lists below are filled by start time.
    base::StableSort(m_eventDefinitions, [](const auto& a, const auto& b) { return a->StartTime() < b->StartTime(); });
    Definitions upcoming; // announced, but not worked out yet
    Definitions ready;
    const base::DateTime now = ServerNow();
    for (const std::shared_ptr<EventDefinition>& event : m_eventDefinitions)
        if (event->TrackType == m_activeTrack && event->StartTime() >= now)
            (event->m_isUpcoming ? upcoming : ready).push_back(event);
    // Cuts or pads both lists to two places; the padding is null, which makes the indexes below
    // valid even for empty lists.
    upcoming.resize(2);
    ready.resize(2);

    // At equal start times the upcoming event goes first.
    const bool readyComesFirst = ready[0] && (!upcoming[0] || upcoming[0]->StartTime() > ready[0]->StartTime());
    if (nextEvent)
        return readyComesFirst ? ready[0] : upcoming[0];
    if (readyComesFirst)
        return upcoming[0] ? upcoming[0] : ready[1];
    return upcoming[1] ? upcoming[1] : ready[0];
}

// Which of them run

std::shared_ptr<EventDefinition> SurvivalEventManager::FindCurrentSideStory()
{
    const Definitions& stories = m_sideStoryEventDefinitions;
    if (stories.empty())
        return nullptr;
    const std::string last = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::LastSideStory);
    if (const auto found = std::ranges::find(stories, last, &EventDefinition::m_eventName); found != stories.end())
        return *found;
    // No story has the stored name, so the values of the track do not belong to the story that now
    // begins and have to go before it is used.
    ClearTrackData(EventTrackType::SideStory);
    return stories.front();
}

std::shared_ptr<EventDefinition> SurvivalEventManager::FindCurrentEvent(EventTrackType track)
{
    if (track == EventTrackType::SideStory)
        return FindCurrentSideStory();
    const base::DateTime now = ServerNow();
    std::shared_ptr<EventDefinition> earliest;
    for (const std::shared_ptr<EventDefinition>& event : m_eventDefinitions)
    {
        // Both limits are exclusive: an event does not run at the very moment of its start or its
        // end.
        const bool isRunning = event->TrackType == track && event->StartTime() < now && event->EndTime() > now;
        // Where events overlap, the one that started first keeps the track until it ends. At equal
        // starts the first in the list stays.
        if (isRunning && (!earliest || event->StartTime() < earliest->StartTime()))
            earliest = event;
    }
    if (!earliest)
        engine::Log::Plain("No current events found");
    return earliest;
}

bool SurvivalEventManager::LoadCurrentEvent(EventTrackType track, bool force)
{
    const auto game = GameContext::Instance();
    const UIScreen* screen = game->UIManager ? game->UIManager->CurrentScreen() : nullptr;
    // The event must not change under a running game or its results, nor before there is a screen.
    // The caller takes false as a reason to retry.
    if (!screen || screen->GetObject()->Name() == Constants::EventStageResultsScreenName ||
        screen->GetObject()->Name() == Constants::GameScreenName)
        return false;
    // Set before the search and left so even if nothing is found; the routine below restores it
    // after its loop.
    m_activeTrack = track;
    const std::shared_ptr<EventDefinition> event = FindCurrentEvent(track);
    if (!event)
        return false;
    const int storedID = game->PlayerProfile->GetValue(ExtensionMethods::EventCurrentIDKey(track));
    // The save may have become another one. Side stories are stored when they begin.
    const bool isStored = storedID == event->ID() || track == EventTrackType::SideStory;
    // An event already loaded is left alone, unless the save names another one or the caller
    // forces a reload.
    if (!force && isStored && EventLoaded() && CurrentEvent()->ID() == event->ID())
        return true;

    const bool isNew = storedID != event->ID();
    if (isNew)
    {
        // The event before the new one is made current first, so that StartEvent still finds it in
        // place. Only afterwards does the new one become current.
        SetCurrentEvent(FindEvent(storedID)); // which may still owe prizes
        EventProgress().StartEvent(event);
    }
    SetCurrentEvent(event);
    SetLeaderboard(track, event->m_limitedTimeEvent);
    // A new event has already gone through StartEvent; one that the save knows has its progress
    // loaded instead.
    if (!isNew)
        EventProgress().LoadEvent(event);
    return true;
}

engine::Routine SurvivalEventManager::LoadCurrentEvent(bool force)
{
    // Which event runs is decided by the server's time, so nothing is chosen until that can be
    // relied on.
    while (!Utils::GetServerTimeReliable())
        co_await engine::NextFrame();
    const auto game = GameContext::Instance();
    while (!game->UIManager || game->UIManager->GetIntendedPhase() != UIManager::IntendedPhase::Menus ||
           GameReloadHelper::IsSwitching())
        co_await engine::NextFrame();

    using enum EventTrackType;
    const EventTrackType active = m_activeTrack;
    bool allLoaded = true;
    // The &= calls the loader for each track even after one has failed, where && would skip the
    // rest. Without side stories their track is passed over, so that it does not count as a
    // failure.
    for (const EventTrackType track : {SideStory, Easy, Medium, Hard, EasyMedium})
        if (track != SideStory || !m_sideStoryEventDefinitions.empty())
            allLoaded &= LoadCurrentEvent(track, false);
    m_activeTrack = active;
    if (allLoaded)
    {
        m_eventQueryCounter = 0;
        OnEventLoaded.Raise();
    }
    else
        StartRoutine(RetryEventQuery(force));
}

engine::Routine SurvivalEventManager::RetryEventQuery(bool force)
{
    // Counts from 0, giving pauses of 2, 4, 6, 8 and 10 seconds. The sixth call in a row ends at
    // the limit unless forced.
    const int retries = m_eventQueryCounter++;
    if (retries >= EventQueryLimit && !force)
        co_return;
    co_await engine::RealSeconds(2.0f * static_cast<float>(retries + 1));
    GameContext::Instance()->OnlineServiceManager->RefreshMessagesAndEvents();
}

void SurvivalEventManager::CheckForEventEnded()
{
    // Side stories end by the device's clock, which may be off: they never do.
    if (GetNextEventStage() && (IsSideStoryEvent() || ServerNow() <= EventProgress().GetEventEndTime()))
        return;
    // A side story gets here only when it has no next stage left.
    if (IsSideStoryEvent())
    {
        if (EventProgress().JourneyComplete())
            return; // its prizes are still to be given
        ClearTrackData(m_activeTrack);
        // Emptied so that the load below does not take the finished story for one that is already
        // loaded.
        SetCurrentEvent(nullptr);
    }
    StartRoutine(LoadCurrentEvent(false));
}

void SurvivalEventManager::ChooseEventOverride() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // A track needs an event that has not ended, a version of the app that is new enough, and a
    // completed condition. A track without a condition cannot be entered.
    const auto mayEnter = [this](const EventTrackUnlock::UnlockData& track) {
        const EventDefinition* event = GetEvent(track.m_eventTrackType).EventDefinition.get();
        return event && event->EndTime() > Utils::GetServerTime() &&
               Utils::IsAppVersionHigherOrEqual(event->m_minimumAppVersion) && track.UnlockCriteria() &&
               track.UnlockCriteria()->IsComplete();
    };
    // Ranks a track: 4 for a journey under way with a milestone crate available, 3 for one under
    // way, 2 for an event not yet played and 1 for one played before.
    const auto interest = [&](EventTrackType track) {
        const auto& progress = GetEvent(track).EventProgress;
        if (progress.JourneyInProgress())
            return progress.IsMilestoneCrateAvailable() ? 4 : 3;
        return profile.GetValue(ExtensionMethods::EventHasPlayedCurrentKey(track)).ToBoolean() ? 1 : 2;
    };
    EventOverride = EventTrackType::Common;
    // Only a higher rank replaces the choice, so ranks of 2, 3 and 3 pick the second track. Common
    // remains if no track may be entered.
    for (int highest = 0; const EventTrackUnlock::UnlockData& track : m_eventTrackUnlock->m_unlockData)
        if (mayEnter(track) && interest(track.m_eventTrackType) > highest)
        {
            highest = interest(track.m_eventTrackType);
            EventOverride = track.m_eventTrackType;
        }
}

bool SurvivalEventManager::CheckConnectivity(bool ignoreEventEnd, bool launchPopup) const
{
    using Brenzo::Core::NetworkState;
    // Returns false with or without a popup, so that a check can return its result directly.
    const auto refuse = [launchPopup](const char* message) {
        if (launchPopup)
            Utils::LaunchGeneralMessagePopup(message);
        return false;
    };
    // Side stories need neither connection nor server time, so they pass before the other checks.
    if (IsSideStoryEvent())
        return true;
    // The first check that fails decides the message: being offline is reported before a ban, and
    // a ban before a service that is not ready.
    if (NetworkState::CurrentState() == NetworkState::Status::Offline)
    {
        if (launchPopup)
            Utils::LaunchOfflineGoToFacebookPopup();
        return false;
    }
    const OnlineServiceManager& online = *GameContext::Instance()->OnlineServiceManager;
    if (online.UserBanned)
        return refuse("USER_BANNED_POPUP_MSG");
    if (!online.Ready() || !online.User() || !Utils::GetServerTimeReliable())
        return refuse("OBX_ERROR_TRY_AGAIN");
    // The exact moment of the end still passes, in line with CheckForEventEnded. A caller that
    // ignores the end skips this check alone.
    if (!ignoreEventEnd && ServerNow() > EventProgress().GetEventEndTime())
        return refuse("ERROR_EVENT_FINISHED");
    return true;
}
