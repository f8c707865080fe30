/*
 * Keeps one track's progress through an event, mostly as profile values, and turns it into points,
 * prizes and crates. StartEvent settles the previous event before it wipes the keys; StartJourney
 * then puts the stage index at 0. Each run clears the run counters in StartRun, gathers kills in
 * them, and FinishedRun adds them to the journey and moves the index on. The index, the points
 * already processed and the number of crates opened decide together what is still owed, so each
 * has to be read before it is reset or raised. The current stage is cached in the object and may
 * lag behind the index on purpose.
 */
#include "liveops/events/EventProgress.h"

#include "base/Parse.h"
#include "content/economy/JsonReads.h"
#include "core/device/NetworkState.h"
#include "core/json/JSON.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/maths/Random.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/UnopenedCrates.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "ui/UIManager.h"

#include <algorithm>

namespace Keys = ExtensionMethods;
using Brenzo::Core::Storage::KeyValueStorage;
using LadderPrizeType = EventPrizeLadderDefinition::LadderPrizeType;

namespace
{

constexpr int UserBannedError = 5005;

void ResetKeys(EventTrackType track, std::initializer_list<Keys::EventTrackKey> keys)
{
    for (const Keys::EventTrackKey& key : keys)
        Game::Profile().ResetValueToDefault(key(track));
}

void AddTo(std::string_view key, int amount)
{
    Game::Profile().IncrementValue(key, amount, IncrementContext::NotRelevant);
}

/// None where the stage brings prizes without a crate.
std::optional<UnopenedCrates::Crate> CrateOf(const EventDefinition& event, const EventStageDefinition& stage)
{
    // Both ends are capped at MostDraws. With 2 to 4 prizes and a cap of at least 4, Range is
    // called with 2 and 5. A maximum that is not above the minimum means a fixed number of draws.
    int draws = std::min(stage.NumGachaPrizesMin(), GachaBox::MostDraws);
    if (stage.m_numGachaPrizesMax > draws)
        draws = engine::Random::Range(draws, std::min(stage.m_numGachaPrizesMax, GachaBox::MostDraws) + 1);
    UnopenedCrates::Crate crate;
    crate.name = stage.m_gachaID;
    crate.source = IncrementContext::EventMilestone;
    crate.rules.m_boxPrefab = SurvivalEventManager::GetGachaCratePrefab(stage.m_prizeGraphic);
    // Draws come from the weapons and companions of the event, under the common milestone crate
    // name, so the stage's own m_gachaID is overwritten. Without draws that ID is kept, and a
    // crate comes out only if the stage has an ID and lists no prizes.
    if (draws >= 1)
    {
        event.EnsurePlayerHasRequiredBlueprints(event.m_weaponPrizes);
        crate.name = Game::Events().m_milestoneGachaCrateName;
        crate.rules.m_availableWeapons = event.m_weaponPrizes;
        crate.rules.m_availableCompanions = event.m_companionPrizes;
        crate.rules.m_numGachaDraws = draws;
    }
    else if (!stage.Prizes.empty() || stage.m_gachaID.empty())
        return std::nullopt;
    return crate;
}

void SaveEverywhere()
{
    Game::Profile().Flush();
    CloudSaveManager::Save();
}

} // namespace

// The event

void EventProgress::StartEvent(std::shared_ptr<const EventDefinition> event)
{
    // Spans the payment and the resets. If the prizes were stored without the resets, the next
    // start would find the same debts and pay them again.
    const KeyValueStorage::OneFlush paidAndForgotten;
    // Has to come before everything below: it reads the old event's ID, stage index, points and
    // number of opened crates.
    PayForLastEvent();
    m_eventDef = std::move(event);
    m_eventStageDef = nullptr;
    m_currentRank = -1;
    ResetKeys(m_trackType, {Keys::EventJourneyPointsKey, Keys::EventJourneyKillsKey, Keys::EventTotalPointsKey,
                            Keys::EventLastPointsProcessedForRewardsKey, Keys::EventBestJourneyPointsKey,
                            Keys::EventLastBestPointsProcessedForRewardsKey, Keys::EventLastRunResultKey,
                            Keys::EventCurrentLevelIndexKey});
    Game::Profile().ResetValueToDefault(ProfileKeys::EventLastScoreSubmissionError);
    ResetKeys(m_trackType,
              {Keys::EventHasPlayedCurrentKey, Keys::EventHasSeenCurrentKey, Keys::EventMilestoneCratesOpenedKey,
               Keys::EventSquadSavesThisJourneyKey, Keys::EventDifficultyRewardsCollected, Keys::EventScoreUnsentKey});
    Game::Profile().ResetValueToDefault(ProfileKeys::EventForceEquipNUFShown);
    Game::Events().m_scoreSubmissionErrorPopupNeeded = false;
    // Written only after the payment, which reads this key to learn which event it pays for.
    Game::Profile().SetValue(Keys::EventCurrentIDKey(m_trackType), m_eventDef->ID());
    Game::Profile().Flush();
}

/// Whoever had no connection at the end of a journey could not get to the map, where prizes are given.
void EventProgress::PayForLastEvent()
{
    const int last = Game::Profile().GetValue(Keys::EventCurrentIDKey(m_trackType));
    // If the event can't be found, nothing is paid: without a definition there is no ladder, the
    // journey does not count as complete, and no milestones are passed.
    if (!m_eventDef || m_eventDef->ID() != last) // the game was started since, or another player has come
        m_eventDef = Game::Events().FindEvent(last);
    ProcessPoints();
    // StartEvent wipes the list of tiers right afterwards. What lasts is the update of the unlock
    // missions that SetDifficultyCratesOpened makes on the way.
    if (JourneyComplete())
        MarkDifficultyComplete(); // a skin may ask for it
    const std::vector<const EventStageDefinition*> milestones = PassedMilestones();
    // Begins behind the crates already opened: with three milestones passed and one opened, those
    // at 1 and 2 are paid. The count is not raised here, since StartEvent resets it.
    for (auto next = static_cast<size_t>(MilestoneCratesOpened()); next < milestones.size(); ++next)
        if (const auto crate = CrateOf(*m_eventDef, *milestones[next]))
            UnopenedCrates::Add(*crate);
        else
            for (const std::shared_ptr<Prize>& prize : milestones[next]->Prizes)
                prize->AddToProfile(IncrementContext::EventMilestone);
}

void EventProgress::LoadEvent(std::shared_ptr<const EventDefinition> event)
{
    m_eventDef = std::move(event);
    m_eventStageDef = nullptr;
    // Called for its side effect: it fills m_eventStageDef for the stage that the profile names.
    EventStageDef();
    CheckForScoreSubmissionRetry();
    ProcessPoints();
}

base::DateTime EventProgress::GetEventEndTime() const
{
    return m_eventDef ? m_eventDef->EndTime() : base::DateTime();
}

// The journey

int EventProgress::CurrentStage() const
{
    return Game::Profile().GetValue(Keys::EventCurrentLevelIndexKey(m_trackType));
}

const EventStageDefinition* EventProgress::EventStageDef() const
{
    // Looked up once and then kept, even when the index moves on, until StartEvent, LoadEvent,
    // StartJourney, RestartEvent or OnResultsScreenEnter changes it. The two journey checks keep
    // the index within 0 and the last stage for GetStage.
    if (!m_eventStageDef && m_eventDef && JourneyInProgress() && !JourneyComplete())
        m_eventStageDef = m_eventDef->GetStage(CurrentStage());
    return m_eventStageDef.get();
}

int EventProgress::GetNextStagePoints() const
{
    const EventStageDefinition* stage = EventStageDef();
    return stage ? stage->m_pointsForCompletion : 0;
}

engine::RoutineHandle EventProgress::StartJourney()
{
    if (m_eventDef->m_stages.empty()) // malformed, or for a newer game: it would be complete at once
        return {};
    ResetKeys(m_trackType, {Keys::EventJourneyPointsKey, Keys::EventJourneyKillsKey, Keys::EventCurrentLevelIndexKey,
                            Keys::EventSquadSavesThisJourneyKey});
    Game::Profile().SetValue(Keys::EventCurrentLevelIndexKey(m_trackType), 0);
    // Set directly, because EventStageDef would keep a stage left over from the journey before.
    m_eventStageDef = m_eventDef->GetStage(0);

    engine::RoutineHandle submission;
    const bool hasName = Game::Profile().GetValue(ProfileKeys::UserNameDefined);
    const bool hasPlayed = Game::Profile().GetValue(Keys::EventHasPlayedCurrentKey(m_trackType));
    // A submission goes out only while the event counts as unplayed, and needs a user name and a
    // leaderboard. Otherwise the returned handle is empty.
    if (hasName && Game::Events().Leaderboard(m_trackType) && !hasPlayed)
        submission = Game::Events().SubmitLeaderboardScore(m_trackType, BestJourneyPoints());

    Game::Profile().ResetValueToDefault(ProfileKeys::UILastWeaponSlotContents(0));
    Game::Profile().ResetValueToDefault(ProfileKeys::UILastWeaponSlotContents(1));
    SaveEverywhere();
    // Raised last, so that listeners find the journey at stage 0 and already flushed.
    OnStartJourney.Raise();
    return submission;
}

void EventProgress::RestartEvent()
{
    // The journey's points are about to be cleared, so prizes they have earned must be given
    // first.
    ProcessPoints();
    m_eventStageDef = nullptr;
    // The best points processed are left out, so a new journey can't win the same rungs twice. The
    // last points processed are cleared, so it can show passing them again.
    ResetKeys(m_trackType,
              {Keys::EventJourneyPointsKey, Keys::EventLastPointsProcessedForRewardsKey, Keys::EventJourneyKillsKey,
               Keys::EventCurrentLevelIndexKey, Keys::EventSquadSavesThisJourneyKey});
    // Also flushes the resets above, before the cloud save.
    SetLastRunResult(RunState::HasntRun);
    CloudSaveManager::Save();
}

// Stage index and journey points stay as they are, because only FinishedRun adds a run to them.
void EventProgress::Revive()
{
    SetLastRunResult(RunState::HasntRun);
    CloudSaveManager::Save();
}

bool EventProgress::ShouldShowForceEquipNUF() const
{
    const EventStageDefinition* stage = EventStageDef();
    const bool wasShown = Game::Profile().GetValue(ProfileKeys::EventForceEquipNUFShown);
    return stage && stage->HasForceEquippedWeapon() && Game::Events().UseForceEquippedSlots() && !wasShown;
}

// A run

EventProgress::RunState EventProgress::LastRunResult() const
{
    // Stored as a number, so HasntRun, Lived and Died have to stay 0, 1 and 2, or existing
    // profiles would be misread.
    return static_cast<RunState>(Game::Profile().GetValue(Keys::EventLastRunResultKey(m_trackType)).ToInt32());
}

void EventProgress::SetLastRunResult(RunState result)
{
    Game::Profile().SetValue(Keys::EventLastRunResultKey(m_trackType), static_cast<int>(result));
    Game::Profile().Flush();
}

// These counters are not kept by track: every track uses the same ones. FinishedRun has to collect
// them before the next run starts.
void EventProgress::StartRun()
{
    using namespace ProfileKeys;
    for (const std::string_view key :
         {EventRunPointsOtherKills, EventRunOtherKillsCount, EventRunPointsWeapon01, EventRunWeapon01Kills,
          EventRunPointsWeapon02, EventRunWeapon02Kills, EventRunPointsCompanion, EventRunCompanionKills,
          EventRunAmmoKills, EventRunPointsAmmo})
        Game::Profile().ResetValueToDefault(key);
}

void EventProgress::FinishedRun()
{
    using namespace ProfileKeys;
    // The first stage begins the sum anew. The check relies on the index still being that of the
    // stage just run.
    if (CurrentStage() == 0)
        Game::Profile().SetValue(Keys::EventJourneyPointsKey(m_trackType), 0);

    // Completion points plus the points of the kills: 500 for the stage, 1200 from other kills and
    // 300 from the first weapon make 2000. The sum is made in 64 bits and cut to INT32_MAX, so
    // that huge multipliers can't make it wrap. This call also fills the cached stage before the
    // index rises.
    int64_t points = GetNextStagePoints();
    for (const std::string_view key : {EventRunPointsOtherKills, EventRunPointsWeapon01, EventRunPointsWeapon02,
                                       EventRunPointsCompanion, EventRunPointsAmmo})
        points += static_cast<int64_t>(Game::Profile().GetValue(key).ToSingle());
    m_lastRunPoints = static_cast<int>(std::min<int64_t>(points, INT32_MAX));
    AddTo(Keys::EventJourneyPointsKey(m_trackType), m_lastRunPoints);
    AddTo(Keys::EventTotalPointsKey(m_trackType), m_lastRunPoints);
    // When new rungs were passed, processing waits: it would move the last points processed up to
    // the journey's points, and there would be nothing left to show.
    if (!ShouldShowPointsUpdate())
        ProcessPoints();

    // Ammo kills are left out because OnZombieKilled counts the same zombie a second time, under a
    // weapon or among the others.
    int kills = 0;
    for (const std::string_view key : {EventRunOtherKillsCount, EventRunWeapon01Kills, EventRunWeapon02Kills})
        kills += Game::Profile().GetValue(key).ToInt32();
    AddTo(Keys::EventJourneyKillsKey(m_trackType), kills);

    UpdateHighScoreOnLeaderboard();
    RetryWhenOnline();
    // Raised only after the stage's points, the check for stage 0 and the scores are done. From
    // here on the index names the next stage, while m_eventStageDef still holds the one just run.
    AddTo(Keys::EventCurrentLevelIndexKey(m_trackType), 1);
    SetLastRunResult(RunState::Lived);
    CloudSaveManager::Save();
}

void EventProgress::PlayerDied()
{
    // In a side story a death leaves no trace in the result, so DidPlayerDie stays false there.
    SetLastRunResult(Game::Events().IsSideStoryEvent() ? RunState::HasntRun : RunState::Died);
    if (const auto board = Game::Events().Leaderboard(m_trackType))
        board->InvalidateScoreCache();
}

void EventProgress::OnResultsScreenEnter()
{
    if (!m_eventDef)
        return;
    // Brings the cached stage up to the index that FinishedRun raised. When the journey is
    // complete there is no next stage; a side story then keeps its last one, other events drop it.
    if (!JourneyComplete())
        m_eventStageDef = m_eventDef->GetStage(CurrentStage());
    else if (!Game::Events().IsSideStoryEvent())
        m_eventStageDef = nullptr;
}

// Points

int EventProgress::JourneyPoints() const
{
    return Game::Profile().GetValue(Keys::EventJourneyPointsKey(m_trackType));
}

int EventProgress::JourneyKills() const
{
    return Game::Profile().GetValue(Keys::EventJourneyKillsKey(m_trackType));
}

int EventProgress::BestJourneyPoints() const
{
    return Game::Profile().GetValue(Keys::EventBestJourneyPointsKey(m_trackType));
}

int EventProgress::CompletedJourneyPoints() const
{
    return Game::Profile().GetValue(Keys::EventCompletedJourneyPointsKey(m_trackType));
}

// Keeps a copy, because StartJourney and RestartEvent clear the journey's points.
void EventProgress::UpdateJourneyCompleteScore()
{
    Game::Profile().SetValue(Keys::EventCompletedJourneyPointsKey(m_trackType), JourneyPoints());
}

void EventProgress::UpdateHighScoreOnLeaderboard()
{
    // Only a strictly better journey is submitted; one that equals the best just has the cached
    // scores fetched anew.
    if (const int points = JourneyPoints(); points > BestJourneyPoints())
    {
        // Best score and unsent mark are stored before the submission begins, because
        // OnScoreSubmitted compares with the one and clears the other.
        Game::Profile().SetValue(Keys::EventBestJourneyPointsKey(m_trackType), points);
        Game::Profile().SetValue(Keys::EventScoreUnsentKey(m_trackType), m_eventDef && m_eventDef->m_limitedTimeEvent);
        Game::Events().SubmitLeaderboardScore(m_trackType, points);
    }
    else if (const auto board = Game::Events().Leaderboard(m_trackType))
        board->InvalidateScoreCache();
}

void EventProgress::RetryWhenOnline()
{
    using Brenzo::Core::NetworkState;
    if (NetworkState::CurrentState() == NetworkState::Status::Online)
        return;
    // Kept in a member, so that the object holds one subscription however many runs end offline.
    m_networkReturn = NetworkState::NetworkStateChanged().Add([this](NetworkState::Status status) {
        if (status != NetworkState::Status::Online)
            return;
        CheckForScoreSubmissionRetry();
        // One retry for each return is enough. This comes last, since the lambda and its captured
        // this may go with the subscription.
        m_networkReturn = {};
    });
}

/// The error may be about another track, and a new event there forgets it.
void EventProgress::CheckForScoreSubmissionRetry()
{
    const int error = LastScoreSubmissionError();
    const bool isUnsent = Game::Profile().GetValue(Keys::EventScoreUnsentKey(m_trackType));
    // A banned user is not retried, even with a score unsent. Otherwise either sign will do: an
    // error code, or code 0 with the unsent mark still set, as when the game was closed before an
    // answer came.
    if (error != UserBannedError && (error != 0 || isUnsent))
        Game::Events().SubmitLeaderboardScore(m_trackType, BestJourneyPoints());
}

void EventProgress::OnScoreSubmitted(int score)
{
    // An answer may be about an older score: if 900 is confirmed when the best is already 1200,
    // the mark stays and 1200 is still retried.
    if (score >= BestJourneyPoints())
        Game::Profile().ResetValueToDefault(Keys::EventScoreUnsentKey(m_trackType));
}

int EventProgress::LastScoreSubmissionError() const
{
    return Game::Profile().GetValue(ProfileKeys::EventLastScoreSubmissionError);
}

void EventProgress::SetLastScoreSubmissionError(int code)
{
    Game::Profile().SetValue(ProfileKeys::EventLastScoreSubmissionError, code);
}

// The ladder

int EventProgress::TotalPoints() const
{
    return HasPrizeLadderDef() ? Game::Profile().GetValue(Keys::EventTotalPointsKey(m_trackType)).ToInt32() : 0;
}

int EventProgress::LastPointsProcessed() const
{
    return HasPrizeLadderDef()
               ? Game::Profile().GetValue(Keys::EventLastPointsProcessedForRewardsKey(m_trackType)).ToInt32()
               : 0;
}

int EventProgress::LastBestPointsProcessed() const
{
    const std::string key = Keys::EventLastBestPointsProcessedForRewardsKey(m_trackType);
    return HasPrizeLadderDef() ? Game::Profile().GetValue(key).ToInt32() : 0;
}

bool EventProgress::ShouldShowPointsUpdate() const
{
    // Counts from the last points processed, not from the best, so a rung reached in an earlier
    // journey is shown again although its prize is not given again.
    return HasPrizeLadderDef() &&
           !m_eventDef->PrizeLadderDef()
                ->GetPrizesAchieved(LastPointsProcessed(), JourneyPoints(), LadderPrizeType::Both)
                .empty();
}

void EventProgress::ProcessPoints()
{
    if (!HasPrizeLadderDef())
        return;
    // Prizes and marks belong together: prizes stored without the marks would be given once more.
    const KeyValueStorage::OneFlush pointsAndPrizes;
    const int points = JourneyPoints();
    // Starts at the best already processed. With 3000 processed and 4500 in this journey, only the
    // rungs between them pay.
    const auto prizes =
        m_eventDef->PrizeLadderDef()->AwardPrizesSecretly(LastBestPointsProcessed(), points, LadderPrizeType::Regular);
    Game::Profile().SetValue(Keys::EventLastPointsProcessedForRewardsKey(m_trackType), points);
    // Takes the best and not this journey's points, so a weaker journey doesn't lower the mark and
    // open old rungs again.
    Game::Profile().SetValue(Keys::EventLastBestPointsProcessedForRewardsKey(m_trackType), BestJourneyPoints());
    if (!prizes.empty())
        Game::Profile().Flush();
}

// Crates and tiers

int EventProgress::MilestoneCratesOpened() const
{
    return Game::Profile().GetValue(Keys::EventMilestoneCratesOpenedKey(m_trackType));
}

std::vector<const EventStageDefinition*> EventProgress::PassedMilestones() const
{
    std::vector<const EventStageDefinition*> stages;
    // An index of −1 gives no stages, and one past the end is cut to their number. At index 3,
    // with lockboxes on stages 1 and 3, only stage 1 counts. The pointers belong to m_eventDef and
    // last no longer than it does.
    const int passed = m_eventDef ? std::min(CurrentStage(), m_eventDef->GetNumStages()) : 0;
    for (int stage = 0; stage < passed; ++stage)
        if (m_eventDef->m_stages[stage]->HasStageLockbox())
            stages.push_back(m_eventDef->m_stages[stage].get());
    return stages;
}

bool EventProgress::IsMilestoneCrateAvailable() const
{
    return MilestoneCratesOpened() < std::ssize(PassedMilestones());
}

void EventProgress::OpenNextMilestoneCrate()
{
    const std::vector<const EventStageDefinition*> stages = PassedMilestones();
    // The number opened serves as the position of the next one, so milestones are opened in stage
    // order. With none left, nothing happens.
    if (const auto next = static_cast<size_t>(MilestoneCratesOpened()); next < stages.size())
        OpenMilestoneCrateFromStage(*stages[next]);
}

void EventProgress::OpenMilestoneCrateFromStage(const EventStageDefinition& stage)
{
    const KeyValueStorage::OneFlush crateAndCount;
    const auto game = GameContext::Instance();
    if (const auto crate = CrateOf(*m_eventDef, stage))
        game->GachaManager->AddPendingGachaBox(crate->name, crate->source, crate->wasPaidFor, crate->rules);
    else if (!stage.Prizes.empty())
        game->GachaManager->AddPendingPrizesFromStage(stage);
    game->UIManager->Trigger("CollectMilestoneCrate");
    // Counted even if the stage had neither crate nor prizes; otherwise it would stay next and
    // block the milestones behind it.
    AddTo(Keys::EventMilestoneCratesOpenedKey(m_trackType), 1);
}

int EventProgress::CurrentDifficulty() const
{
    return Game::Profile().GetValue(Keys::EventDifficultyTierKey(m_trackType));
}

std::vector<int> EventProgress::DifficultyCratesOpened() const
{
    const std::string text = Game::Profile().GetValue(Keys::EventDifficultyRewardsCollected(m_trackType));
    const Brenzo::Core::JsonValue read = ReadJson(text);
    std::vector<int> tiers;
    // Text that is not a list gives no tiers, and an element that is not a whole number is
    // skipped.
    if (const auto* list = read.As<Brenzo::Core::JsonList>())
        for (const Brenzo::Core::JsonValue& element : *list)
            if (int tier = 0; base::TryParse(element.ToString(), tier))
                tiers.push_back(tier);
    return tiers;
}

void EventProgress::SetDifficultyCratesOpened(const std::vector<int>& tiers)
{
    Game::Profile().SetValue(Keys::EventDifficultyRewardsCollected(m_trackType),
                             Brenzo::Core::Json::Serialize(Brenzo::Core::JsonValue(tiers)));
    // Comes after the write, so that the missions are judged by the new list.
    GameContext::Instance()->WeaponSkinsManager->UpdateUnlockMissions();
}

bool EventProgress::DifficultyComplete(int tier) const
{
    return std::ranges::count(DifficultyCratesOpened(), tier) > 0;
}

void EventProgress::MarkDifficultyComplete()
{
    std::vector<int> tiers = DifficultyCratesOpened();
    // Added without a look at what is there, so a tier can be listed twice. DifficultyComplete
    // only asks for more than zero.
    tiers.push_back(Game::Events().SelectedDifficultyTierIndex());
    SetDifficultyCratesOpened(tiers);
}
