#pragma once

#include "engine/routines/Routine.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "online/orbalt/services/Reward.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Orbalt::Services
{
struct LimitedTimeEvent;
}

/// The ranks of an event, as last read from the backend. A routine waits for them:
///
///     const std::shared_ptr<EventLeaderboard> board = events.Leaderboard();
///     co_await board->RefreshLeaderboards();
///     for (const LeaderboardScore& score : board->Scores()) …
class EventLeaderboard : public std::enable_shared_from_this<EventLeaderboard>
{
public:
    using LimitedTimeEvent = Brenzo::Orbalt::Services::LimitedTimeEvent;
    using LeaderboardScore = Brenzo::Orbalt::Services::LeaderboardScore;
    using LeaderboardSubmitResult = Brenzo::Orbalt::Services::LeaderboardSubmitResult;
    using Reward = Brenzo::Orbalt::Services::Reward;
    /// Gets none when nobody is signed in.
    using Submitted = std::function<void(const LeaderboardSubmitResult*)>;
    struct WeaponRecord
    {
        std::string ToString() const;

        int id = 0;
        int lvl = 0; // from 1
    };

    static constexpr std::string_view TIER_STRING = "#{0:N0} - #{1:N0}";
    static constexpr float SCORE_VALIDITY_LENGTH = 180.0f; // seconds

    /// The count is how many of the best are read.
    EventLeaderboard(std::shared_ptr<const LimitedTimeEvent> event, int leaderboardCount);

    // To be run by somebody who lasts: what a closed screen began is never finished.

    engine::Routine SubmitScore(std::shared_ptr<const LimitedTimeEvent> event, int64_t score, Submitted callback = {});
    /// The best, and the player's own entry. What was read less than three minutes ago, and before the event's end,
    /// is not read again.
    engine::Routine RefreshLeaderboards();
    /// Those around the player in place of the best.
    engine::Routine RefreshLeaderboardsPartitioned();
    engine::Routine RefreshPlayerScore();
    /// The player looks no more; what still comes is kept.
    void CancelLeaderboardLoad();

    const std::vector<LeaderboardScore>& Scores() const { return m_scores; }
    /// None until it was read, and for a player without a score.
    const LeaderboardScore* PlayersScore() const { return m_playersScore ? &*m_playersScore : nullptr; }
    bool Loading() const { return m_loading; }
    bool LoadCancelled() const { return m_loadCancelled; }
    bool LoadedPlayerOnly() const { return m_loadedPlayerOnly; }
    bool LastSubmitSuccessful = false;
    bool LastLeaderboardRefreshSuccessful = false;

    // How fresh it is

    bool ScoresValid() const;
    bool PlayerScoreValid() const;
    /// What was read before the event's end is of no use after it.
    bool EventNotEndedOrEndScoresRequested() const;
    void RecordScoreValidity();
    void RecordPlayerScoreValidity();
    /// The next reader asks the backend again.
    void InvalidateScoreCache();

    // Tiers of rewards, from 0. A rank that no tier names has none.

    const std::vector<Reward>* LTERewards() const;
    const Reward* GetCurrentReward(int64_t rank) const;
    int GetCurrentRewardTier(int64_t rank) const; // −1: none
    /// The worst rank of the next better tier; −1 in the best.
    int GetTargetRank(int64_t rank) const;
    /// "#2 - #10", or nothing.
    std::string GetTierMinMaxString(int64_t rank) const;

    std::string GetLeaderboardName() const;
    std::vector<int32_t> GetRanksToQuery(const std::vector<LeaderboardScore>& scores) const;
    static std::vector<WeaponRecord> HighestLevelWeapons(int count);

private:
    using ScoreRequestType = Brenzo::Orbalt::Services::LeaderboardService::ScoreRequestType;

    static engine::Routine Submit(std::shared_ptr<EventLeaderboard> self, std::shared_ptr<const LimitedTimeEvent> event,
                                  int64_t score, Submitted callback);
    static engine::Routine Refresh(std::shared_ptr<EventLeaderboard> self, ScoreRequestType type, bool forcePartition);
    static engine::Routine RefreshPlayer(std::shared_ptr<EventLeaderboard> self);
    void OnLeaderboardLoaded(std::vector<LeaderboardScore> entries, const std::vector<LeaderboardScore>& player);
    void OnPlayerScoreLoaded(const std::vector<LeaderboardScore>& player);
    void OnLeaderboardRefreshFailed();
    void RefreshEndOfEvent();

    std::shared_ptr<const LimitedTimeEvent> m_orbaltEvent; // may be none
    int m_leaderboardCount;
    std::vector<LeaderboardScore> m_scores;
    std::optional<LeaderboardScore> m_playersScore;
    bool m_loading = false;
    bool m_loadCancelled = false;
    bool m_loadedPlayerOnly = false;
    // In seconds since the game started
    float m_lastScoreReadTime = 0.0f;
    float m_lastPlayerScoreReadTime = 0.0f;
    bool m_scoresValid = false;
    bool m_playerScoreValid = false;
    bool m_endOfEventScoresRequested = false;
};
