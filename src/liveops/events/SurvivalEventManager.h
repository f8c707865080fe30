#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/EventLeaderboard.h"
#include "liveops/events/EventProgress.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "online/orbalt/services/Message.h"

#include <array>
#include <memory>
#include <string_view>
#include <vector>

namespace engine
{
class Sprite;
}
class EventTrackUnlock;
class LeaderboardTierIcons;
class RemoteEventCatalogue;
class SideStoryEventLoader;

using Brenzo::Orbalt::Services::LimitedTimeEvents;

/// Live events and side stories. They run side by side on tracks, each with its event and the player's progress in it;
/// "current" always means: of the active track.
class SurvivalEventManager : public engine::Component
{
    ENGINE_TYPE(SurvivalEventManager, engine::Component)

public:
    using Definitions = std::vector<std::shared_ptr<EventDefinition>>;
    using MessagePtr = Brenzo::Orbalt::Services::MessagePtr;
    using MessageList = Brenzo::Orbalt::Services::MessageList;
    using RankedRewardResult = Brenzo::Orbalt::Services::RankedRewardResult;

    struct EventTrackInfo
    {
        std::shared_ptr<::EventDefinition> EventDefinition; // none while nothing runs
        ::EventProgress EventProgress;
    };
    enum class EventDifficulty : int32_t
    {
        Easy,
        Medium,
        Hard,
    };

    /// Text keys of the side stories' titles.
    static constexpr std::array<std::string_view, 12> StoryEventNames = {
        "EVENTS_MAJOR_TITLE_TIGER",       "EVENTS_MAJOR_TITLE_TEMPEST",     "EVENTS_MAJOR_TITLE_VEXIL",
        "EVENTS_MAJOR_TITLE_WRAITHBANE",  "EVENTS_MAJOR_TITLE_FROSTBITTEN", "EVENTS_MAJOR_TITLE_DIVIDED",
        "EVENTS_MAJOR_TITLE_CONTAINMENT", "EVENTS_MAJOR_TITLE_INITIATE",    "EVENTS_MAJOR_TITLE_FROSTBITTEN2",
        "EVENTS_MAJOR_TITLE_RECKONING",   "EVENTS_MAJOR_TITLE_BITTEN",      "EVENTS_MAJOR_TITLE_CRUCIBLE"};
    static constexpr std::string_view DIFFICULTY_ICON_PATH_FORMAT =
        "ui:UI/Textures/Icons/icon_event_difficulty_{0,2:00}";
    /// The track that the hub's spotlight shows. Common, on which nothing runs, while there is no event to enter.
    static inline EventTrackType EventOverride = EventTrackType::Common;

    SurvivalEventManager();

    // Tracks

    EventTrackType ActiveTrack() const { return m_activeTrack; }
    void SwitchEventTrack(EventTrackType track) { m_activeTrack = track; }
    bool IsSideStoryEvent() const { return m_activeTrack == EventTrackType::SideStory; }
    bool IsCommonEvent() const { return !IsSideStoryEvent(); }
    EventTrackInfo& GetEvent(EventTrackType track) { return m_eventTrackInfo.at(static_cast<size_t>(track)); }
    EventTrackInfo& CurrentEventInfo() { return GetEvent(m_activeTrack); }
    const EventTrackInfo& GetEvent(EventTrackType track) const
    {
        return m_eventTrackInfo.at(static_cast<size_t>(track));
    }
    /// Forgets the player's progress on it.
    void ClearTrackData(EventTrackType track);
    bool IsSideStoryModeUnlocked() const;
    /// Another save was opened: that of the next player on this device, or one from the cloud.
    void ForgetPlayer();

    /// None while no event is running.
    const EventDefinition* CurrentEvent() const { return GetEvent(m_activeTrack).EventDefinition.get(); }
    void SetCurrentEvent(std::shared_ptr<EventDefinition> event) { GetEvent(m_activeTrack).EventDefinition = event; }
    bool EventLoaded() const { return CurrentEvent() != nullptr; }
    std::string GetEventName() const;
    ::EventProgress& EventProgress() { return GetEvent(m_activeTrack).EventProgress; }
    const ::EventProgress& EventProgress() const { return GetEvent(m_activeTrack).EventProgress; }
    /// None without a journey.
    const EventStageDefinition* GetNextEventStage() const { return EventProgress().EventStageDef(); }
    const EventDefinition* SideStoryEvent() const { return GetEvent(EventTrackType::SideStory).EventDefinition.get(); }
    ::EventProgress& SideStoryEventProgress() { return GetEvent(EventTrackType::SideStory).EventProgress; }

    // Events, running or not

    /// From the backend; those that are known already are corrected.
    void EventsLoaded(const LimitedTimeEvents& events);
    Definitions GetAllEventsOnTrack(EventTrackType track) const;
    std::shared_ptr<EventDefinition> FindEvent(int eventID) const;
    /// The next to begin on the active track, or else the one after that.
    std::shared_ptr<EventDefinition> GetNextEvent(bool nextEvent);
    /// Makes the track active and its running event current. Refused in a run and on its results.
    bool LoadCurrentEvent(EventTrackType track, bool force);
    /// All tracks, once the time is known and the menus are up. A forced load never gives up asking the backend.
    engine::Routine LoadCurrentEvent(bool force);
    /// All tracks have their event.
    engine::Event<> OnEventLoaded;
    void CheckForEventEnded();
    /// Lets EventOverride follow the running events that the player may enter: one that they are in the middle of comes
    /// first, above all if a crate waits there, then one that they have not tried yet.
    void ChooseEventOverride() const;
    /// Whether the event can be played right now; the popup says why not.
    bool CheckConnectivity(bool ignoreEventEnd, bool launchPopup) const;
    /// How events look that the web has announced. None changes nothing.
    void ApplyNewCatalogue(const RemoteEventCatalogue* catalogue);
    /// For devices short of memory, where the UIManager's changes of phase may call it: a run needs no events but its
    /// own.
    void OnPhaseChange(std::string_view phase, bool booting, std::string_view scene);
    /// For the developer menu: only the backend's events are left.
    void ResetTestEvents() { LoadEventData(); }

    // Tiers, from 0

    /// −1 in an event without tiers.
    int SelectedDifficultyTierIndex() const;
    const EventDifficultyData* SelectedDifficultyData() const;
    void EnterEventOnDifficulty(int difficulty);
    /// The tier that has to be complete first; −1 for none.
    int GetCurrentDifficultyUnlockRequired(int difficulty) const;
    bool IsDifficultyAvaible(int difficulty) const;
    /// Whether the player may play it on more than the easiest tier.
    bool HasChoiceOfDifficulty() const;
    /// Or a harder one.
    bool HasDifficultyBeenCompleted(int difficulty) const;

    // What the chosen tier changes

    bool UseForceEquippedSlots() const;
    float GetKillPointsMultiplier(const EventStageDefinition& stage) const;
    float GetZombieSpawnDelayMultiplier() const;
    float GetZombieClumpChanceMultiplier() const;
    float GetSoftCurrencyPerPoint() const;
    int GetMaxSoftCurrencyPerStage() const;
    int NumSquadSavesPerJourney() const;
    // In seconds; −1 leaves the squad's own.
    float GetSquadAbilityCooldown() const;
    float GetSquadAbilityInitialCooldown() const;
    float GetSquadAbilityDuration() const;
    /// From 0; −1 where the stage leaves it to the player.
    int GetForceEquipWeaponLevelForNextStage() const;
    /// Whether this is a run of an event whose stage says how many grenades it begins with.
    static bool OverridingGrenades();
    /// The cast of a stage: as many steps beyond the tier's first as the stage is beyond the first stage.
    std::string GetNextProxyZombieResource(const EventStageDefinition& stage) const;

    // How hard an event is called, by its first tier

    EventDifficulty GetEventDifficulty(const EventDefinition& event) const;
    std::string_view GetDifficultyString(const EventDefinition& event) const;
    engine::Sprite* GetDifficultyIcon(const EventDefinition& event) const;
    static engine::Sprite* GetDifficultyIcon(int difficulty);
    static std::string GetGachaCratePrefab(PrizeGraphic graphic);

    // A run. Outside events these do nothing.

    void RunStarted();
    void OnLevelLoaded();
    void RunCompleted();
    void RunFailed();
    void OnResultsScreenEnter() { EventProgress().OnResultsScreenEnter(); }
    /// Points of a run that the player survived.
    static inline engine::Event<int> OnRunScoreSubmitted;

    // Ranks

    /// Side stories have none, nor has an event without a board.
    std::shared_ptr<EventLeaderboard> Leaderboard() const { return Leaderboard(m_activeTrack); }
    std::shared_ptr<EventLeaderboard> Leaderboard(EventTrackType track) const;
    /// Sends the score, and reads the player's new rank. No routine when there is nothing to send, or nowhere to; the
    /// one that runs for a score on its way.
    engine::RoutineHandle SubmitLeaderboardScore(int score) { return SubmitLeaderboardScore(m_activeTrack, score); }
    engine::RoutineHandle SubmitLeaderboardScore(EventTrackType track, int score);
    void QueryPlayerScore();
    /// The player took part in an event of the track that no longer runs.
    bool IsEventRewardPending(EventTrackType track) const;
    bool m_scoreSubmissionErrorPopupNeeded = false;

    // Prizes for ranks. The inbox tells when an event is over; then the player collects.

    void MessagesLoaded(const MessageList& messages);
    bool HasFinishedEvents() const { return !m_eventFinishedMessages.empty(); }
    /// The message about a prize that waits for the player. Easy tracks share theirs, and hard ones do. None without
    /// one.
    MessagePtr EventTrackPendingRewardMessage(EventTrackType track) const;
    /// Shows the player's rank and gives the prize. False when nothing began.
    bool ProcessFinishedEvent(MessagePtr message);
    engine::Event<const EventDefinition&, const RankedRewardResult&> OnEventResultHandled;
    void ClearMessages();
    bool m_launchingAutoPopup = false;

    engine::Ref<EventTrackUnlock> m_eventTrackUnlock;
    engine::Ref<SideStoryEventLoader> m_sideStoryEventLoader;
    Definitions m_sideStoryEventDefinitions; // what that has loaded
    std::string m_milestoneGachaCrateName = "EventMilestoneBox";
    engine::Ref<LeaderboardTierIcons> m_leaderboardTierIcons;
    int m_leaderBoardCount = 50;                                         // best scores that are read
    std::vector<EventDefinition::ZombiePointsValue> m_zombiePointValues; // unless an event has its own
    std::vector<std::string> m_proxyZombieResourceNames;                 // the casts, easiest first
    std::vector<engine::Ref<engine::SceneObject>> m_payloadedEventUIPrefabs;
    engine::Ref<EventTypeDefinition> m_defaultEventType;
    int m_maxRecWepLvlForEasyDifficulty = 10;
    int m_maxRecWepLvlForMediumDifficulty = 13;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    struct Submission
    {
        engine::RoutineHandle routine;
        int scoreOnItsWay = 0;
    };

    void LoadEventDefinition(const std::shared_ptr<LimitedTimeEvent>& record);
    engine::Routine LoadEventsOfPlayer();
    void LoadSideStories();
    void LoadEventData();
    std::shared_ptr<EventDefinition> FindCurrentEvent(EventTrackType track);
    std::shared_ptr<EventDefinition> FindCurrentSideStory();
    engine::Routine RetryEventQuery(bool force);
    void UpdatePlayedDateValues(bool setFirstDatePlayed);

    /// That of the event; none if it has none.
    void SetLeaderboard(EventTrackType track, const std::shared_ptr<const LimitedTimeEvent>& event);
    engine::Routine SubmitAndRefresh(EventTrackType track, int score);
    void OnLeaderboardSubmissionComplete(const EventLeaderboard::LeaderboardSubmitResult* result);

    engine::Routine ClaimReward(MessagePtr message);
    void CollectReward(const EventDefinition& event, const RankedRewardResult& result, const std::vector<int>& gold,
                       const MessagePtr& message);
    void OnRewardClaimed(const MessagePtr& message);
    engine::Routine MarkMessageRead(MessagePtr message);
    static void AddRewardsToProfile(const EventDefinition& event, const std::vector<int>& gold);
    void ReadClaimedRewardsFromProfile();
    void SaveClaimedRewardsToProfile();

    EventTrackType m_activeTrack = EventTrackType::Common;
    std::vector<EventTrackInfo> m_eventTrackInfo; // by track
    Definitions m_eventDefinitions;               // of the backend
    int m_eventQueryCounter = 0;                  // retries since all tracks last had their event
    // Of the tracks Easy, Medium, Hard, EasyMedium
    std::array<std::shared_ptr<EventLeaderboard>, 4> m_commonLeaderboards;
    std::array<Submission, 4> m_submissions;

    MessageList m_eventFinishedMessages;
    std::vector<std::string> m_claimedRewardMessageIDs; // paid, but perhaps still unread for the backend
    engine::RoutineHandle m_claim;
};
