/*
 * Sends a player's score for an event and keeps a short-lived copy of the ranks read back. The
 * public calls start static routines that hold the board by shared pointer, so a shared_ptr must
 * own the board before one of them is called. A refresh first asks whether the copy is still
 * usable, then fetches, stores and stamps it with the time; a finished submit drops the stamps so
 * that the next refresh fetches again. The tier methods work on the event's reward list and a rank
 * passed to them, not on the stored scores.
 */
#include "liveops/events/EventLeaderboard.h"

#include "base/Format.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/json/JSON.h"
#include "core/text/StringUtils.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/requests/OnlineRequests.h"
#include "online/requests/ZQ2User.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "telemetry/TrackingStorage.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;
using Brenzo::Orbalt::Services::LimitedTimeEventService;
using Online::Leaderboards::GetLeaderboardRank;

namespace
{

std::string RoadOfTheDay()
{
    const std::string chosen = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::DailyModeLevelHeaderCache);
    const DailyModeDefinition* day = chosen.empty() ? DailyModeScreen::CurrentDayDefintion(false) : nullptr;
    return day ? day->m_stageHeaderName : chosen;
}

/// What the backend keeps beside a score, to tell honest ones from others.
std::string AboutThePlayer()
{
    const auto game = GameContext::Instance();
    const EventProgress& progress = game->SurvivalEventManager->EventProgress();
    const std::vector<EventLeaderboard::WeaponRecord> weapons = EventLeaderboard::HighestLevelWeapons(2);
    // A player with fewer than two weapons still sends both keys, the missing one with an empty
    // value; indexing without this test would run past the list.
    const auto weapon = [&](size_t place) {
        return place < weapons.size() ? JsonValue(weapons[place].ToString()) : JsonValue();
    };
    JsonMap data = {{"GOLD", game->CurrencyHandler->Get(CurrencyType::Premium)},
                    {"SILV", game->CurrencyHandler->Get(CurrencyType::Soft)},
                    {"PC", TrackingStorage::GetValue(TrackingStorage::PurchaseCountKey, 0)},
                    {"LE", progress.CurrentStage()},
                    {"TK", progress.JourneyKills()},
                    {"WL1", weapon(0)},
                    {"WL2", weapon(1)}};
    if (game->PlayerProfile->GetCurrentGameMode() == GameMode::Daily)
        data.Set("CARN", RoadOfTheDay());
    return Brenzo::Core::Json::Serialize(data);
}

float Now()
{
    return static_cast<float>(engine::Time::Real());
}

// The limit itself counts as stale: scores read at second 100 are fresh at 279 and no longer at
// 280.
bool IsFresh(float readTime)
{
    return Now() - readTime < EventLeaderboard::SCORE_VALIDITY_LENGTH;
}

} // namespace

std::string EventLeaderboard::WeaponRecord::ToString() const
{
    return base::Format("{{ id = {0}, lvl = {1} }}", id, lvl);
}

EventLeaderboard::EventLeaderboard(std::shared_ptr<const LimitedTimeEvent> event, int leaderboardCount)
    : m_orbaltEvent(std::move(event)), m_leaderboardCount(leaderboardCount)
{}

// Talking to the backend. A board may be replaced meanwhile; its routines keep it.

engine::Routine EventLeaderboard::SubmitScore(std::shared_ptr<const LimitedTimeEvent> event, int64_t score,
                                              Submitted callback)
{
    return Submit(shared_from_this(), std::move(event), score, std::move(callback));
}

// Static, with self as a parameter, because a routine's frame keeps its parameters but not the
// object behind "this". A member routine would touch a destroyed board if the last owner let go
// during a wait.
engine::Routine EventLeaderboard::Submit(std::shared_ptr<EventLeaderboard> self,
                                         std::shared_ptr<const LimitedTimeEvent> event, int64_t score,
                                         Submitted callback)
{
    self->LastSubmitSuccessful = false;
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    auto* service = GameContext::Instance()->OnlineServiceManager->GetService<LimitedTimeEventService>();
    if (!login.User || !service)
    {
        if (callback)
            callback(nullptr);
        co_return;
    }
    const auto operation =
        service->SubmitScoreForEvent(*event, score, AboutThePlayer(), callback, {{"cpc", 0}, {"mpc", 0}});
    if (!operation)
        co_return;
    co_await operation;
    self->LastSubmitSuccessful = operation->IsSuccessful();
    // This runs after a failed operation too, so both kinds of refresh will ask the backend again.
    self->InvalidateScoreCache();
}

engine::Routine EventLeaderboard::RefreshLeaderboards()
{
    return Refresh(shared_from_this(), ScoreRequestType::TopScores, false);
}

engine::Routine EventLeaderboard::RefreshLeaderboardsPartitioned()
{
    return Refresh(shared_from_this(), ScoreRequestType::All, true);
}

engine::Routine EventLeaderboard::Refresh(std::shared_ptr<EventLeaderboard> self, ScoreRequestType type,
                                          bool forcePartition)
{
    self->m_loadCancelled = false;
    if (self->ScoresValid())
        co_return;
    // Checked before anything is cleared, so a device without a connection keeps the scores it
    // already had.
    if (engine::Device::Internet() == engine::Reachability::None)
        co_return self->OnLeaderboardRefreshFailed();
    // Held in a local so that it covers both requests below: closing the popup during either ends
    // the loading state, while the routine itself runs on and stores what arrives.
    const engine::Subscription popupExit =
        EventLeaderboardPopup::AOnPopupExit.Add([self] { self->CancelLeaderboardLoad(); });
    self->m_loading = true;
    self->m_loadedPlayerOnly = false;
    self->m_scoresValid = false;
    // The old list goes before the requests, so a failed one leaves Scores() empty rather than
    // outdated.
    self->m_scores.clear();

    GetLeaderboardRank best(self->GetLeaderboardName(), self->m_leaderboardCount, type, true, forcePartition);
    co_await best.Run();
    if (!best.IsSuccessful)
        co_return self->OnLeaderboardRefreshFailed();
    // The player may rank far below the best, hence a second request for a single entry. If it
    // fails, the entries already in best are dropped as well.
    GetLeaderboardRank player(self->GetLeaderboardName(), 1, ScoreRequestType::All, true, false);
    co_await player.Run();
    if (!player.IsSuccessful)
        co_return self->OnLeaderboardRefreshFailed();
    self->OnLeaderboardLoaded(std::move(best.Scores), player.Scores);
    self->m_loading = false;
    self->LastLeaderboardRefreshSuccessful = true;
    self->RecordScoreValidity();
}

engine::Routine EventLeaderboard::RefreshPlayerScore()
{
    return RefreshPlayer(shared_from_this());
}

engine::Routine EventLeaderboard::RefreshPlayer(std::shared_ptr<EventLeaderboard> self)
{
    if (self->PlayerScoreValid())
        co_return;
    self->m_loading = true;
    self->m_loadedPlayerOnly = true;
    self->m_playerScoreValid = false;
    GetLeaderboardRank player(self->GetLeaderboardName(), 1, ScoreRequestType::All, true, false);
    co_await player.Run();
    // Lowered before the result is looked at, so a failure ends the loading state too.
    // m_playerScoreValid then stays false, and the next call tries again.
    self->m_loading = false;
    if (!player.IsSuccessful)
        co_return;
    self->OnPlayerScoreLoaded(player.Scores);
    self->RecordPlayerScoreValidity();
}

void EventLeaderboard::OnLeaderboardLoaded(std::vector<LeaderboardScore> entries,
                                           const std::vector<LeaderboardScore>& player)
{
    if (entries.empty())
        return;
    m_scores = std::move(entries);
    OnPlayerScoreLoaded(player);
}

/// A player without a score gets the entry of somebody near.
void EventLeaderboard::OnPlayerScoreLoaded(const std::vector<LeaderboardScore>& player)
{
    const auto& user = GameContext::Instance()->OnlineServiceManager->User();
    if (user && !player.empty() && player.front().UserID == user->OrbaltID)
        m_playersScore = player.front();
}

void EventLeaderboard::OnLeaderboardRefreshFailed()
{
    LastLeaderboardRefreshSuccessful = false;
    m_loading = false;
}

void EventLeaderboard::CancelLeaderboardLoad()
{
    // With no load in progress nothing changes, so closing the popup after a finished load keeps
    // its scores valid.
    if (!m_loading)
        return;
    m_loading = false;
    m_scoresValid = false;
    m_loadCancelled = true;
}

// How fresh it is

bool EventLeaderboard::ScoresValid() const
{
    return m_scoresValid && IsFresh(m_lastScoreReadTime) && EventNotEndedOrEndScoresRequested();
}

bool EventLeaderboard::PlayerScoreValid() const
{
    return m_playerScoreValid && IsFresh(m_lastPlayerScoreReadTime) && EventNotEndedOrEndScoresRequested();
}

// With an end time of 1000, scores read at 990 pass at 995 but not at 1001, however fresh they
// are. A read recorded after the end raises m_endOfEventScoresRequested, and from then on this
// test passes, as it does for a board without an event.
bool EventLeaderboard::EventNotEndedOrEndScoresRequested() const
{
    return m_endOfEventScoresRequested || !m_orbaltEvent ||
           TimeService::Current().ComputedCurrentServerTimeRaw() < m_orbaltEvent->EndTimeRaw;
}

void EventLeaderboard::RefreshEndOfEvent()
{
    if (m_orbaltEvent && m_orbaltEvent->EndTimeRaw < TimeService::Current().ComputedCurrentServerTimeRaw())
        m_endOfEventScoresRequested = true;
}

void EventLeaderboard::RecordScoreValidity()
{
    m_scoresValid = true;
    m_lastScoreReadTime = Now();
    RefreshEndOfEvent();
}

void EventLeaderboard::RecordPlayerScoreValidity()
{
    m_playerScoreValid = true;
    m_lastPlayerScoreReadTime = Now();
    RefreshEndOfEvent();
}

void EventLeaderboard::InvalidateScoreCache()
{
    m_scoresValid = false;
    m_playerScoreValid = false;
}

// Tiers of rewards

const std::vector<EventLeaderboard::Reward>* EventLeaderboard::LTERewards() const
{
    return m_orbaltEvent && m_orbaltEvent->Rewards ? &*m_orbaltEvent->Rewards : nullptr;
}

int EventLeaderboard::GetCurrentRewardTier(int64_t rank) const
{
    const Reward* reward = GetCurrentReward(rank);
    // The subtraction gives the index because GetCurrentReward returns an address inside this same
    // vector; a pointer to a copied reward would make it meaningless.
    return reward ? static_cast<int>(reward - LTERewards()->data()) : -1;
}

const EventLeaderboard::Reward* EventLeaderboard::GetCurrentReward(int64_t rank) const
{
    const std::vector<Reward>* rewards = LTERewards();
    if (!rewards)
        return nullptr;
    // Both ends of a range belong to it, and the first match wins where ranges overlap. Tiers
    // lacking either bound are passed over, which is why GetTierMinMaxString can dereference both.
    const auto found = std::ranges::find_if(*rewards, [rank](const Reward& reward) {
        return reward.MinRank && reward.MaxRank && *reward.MinRank <= rank && rank <= *reward.MaxRank;
    });
    return found != rewards->end() ? &*found : nullptr;
}

// With tiers 1–1, 2–10 and 11–50, rank 20 lies in tier 2 and gets 10, the worst rank of tier 1.
// Rank 1 gets −1 for having no better tier, and so does rank 60, which lies in none.
int EventLeaderboard::GetTargetRank(int64_t rank) const
{
    const int tier = GetCurrentRewardTier(rank);
    return tier > 0 ? (*LTERewards())[static_cast<size_t>(tier - 1)].MaxRank.value_or(-1) : -1;
}

std::string EventLeaderboard::GetTierMinMaxString(int64_t rank) const
{
    const Reward* reward = GetCurrentReward(rank);
    return reward ? StringUtils::Format(TIER_STRING, *reward->MinRank, *reward->MaxRank) : "";
}

std::string EventLeaderboard::GetLeaderboardName() const
{
    if (!m_orbaltEvent)
        return "BoardName";
    const auto& boards = m_orbaltEvent->Leaderboards;
    return boards && !boards->empty() ? boards->front().Name : "";
}

std::vector<int32_t> EventLeaderboard::GetRanksToQuery(const std::vector<LeaderboardScore>& scores) const
{
    std::vector<int32_t> ranks;
    for (int32_t rank = 1; rank <= m_leaderboardCount; ++rank)
        ranks.push_back(rank);
    // With a count of 10, a first entry at rank 57 gives 1 to 10 and then 57. One at rank 4 is
    // already among them and is not added twice.
    if (!scores.empty() && (scores.front().Rank < 1 || scores.front().Rank > m_leaderboardCount))
        ranks.push_back(static_cast<int32_t>(scores.front().Rank));
    return ranks;
}

std::vector<EventLeaderboard::WeaponRecord> EventLeaderboard::HighestLevelWeapons(int count)
{
    std::vector<WeaponRecord> records;
    // Takes weapons in the order of the helper's list until count is reached. The + 1 makes levels
    // start from 1, as WeaponRecord has them.
    for (const engine::Ref<WeaponDefinition>& weapon : Utils::GetWeaponListOrderedByLevel())
        if (std::ssize(records) < count)
            records.push_back({weapon->m_weaponIndex, Utils::GetWeaponCurrentLevel(*weapon, false) + 1});
    return records;
}
