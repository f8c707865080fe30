#pragma once

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "core/components/Singleton.h"
#include "engine/events/Event.h"
#include "liveops/events/EventLeaderboard.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "online/orbalt/services/Message.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace Brenzo::Orbalt::Services
{
class LimitedTimeEventService;
}

/// The competition of the day. The backend runs it as an event with a board, one for new players and one for all
/// others; this finds today's among the messages, hands in the player's best score, and fetches the final standing once
/// a day has ended.
class DailyModeManager : public Brenzo::Core::Singleton<DailyModeManager>
{
    ENGINE_TYPE_PLAIN(DailyModeManager, engine::Component)

public:
    using LimitedTimeEvent = Brenzo::Orbalt::Services::LimitedTimeEvent;
    using RankedRewardResult = Brenzo::Orbalt::Services::RankedRewardResult;
    using LeaderboardScore = Brenzo::Orbalt::Services::LeaderboardScore;
    using LeaderboardSubmitResult = Brenzo::Orbalt::Services::LeaderboardSubmitResult;
    using Scores = std::vector<LeaderboardScore>;

    static constexpr int MaxLeaderboardSize = 100;
    static constexpr std::string_view DodozererevUzuviruLogCategory = "DodozererevUzuviru"; // the daily mode

    // Today's competition. None until the backend has told of it.

    /// The player is in the competition of new players.
    static bool IsNUF();
    const std::shared_ptr<LimitedTimeEvent>& Event() const { return IsNUF() ? m_nufEvent : m_normalEvent; }
    const std::shared_ptr<EventLeaderboard>& Leaderboard() const
    {
        return IsNUF() ? m_nufLeaderboard : m_normalLeaderboard;
    }
    const LeaderboardScore* PlayerScore() const;
    const Scores* CurrentDailyLeaderboard() const;
    /// False while that cannot be known.
    bool HasLeaderboardExpired() const { return HasLeaderboardExpired(Event().get()); }
    base::TimeSpan GetEventTimeRemaining() const;
    /// The share of players who are no worse; −1 for the best, 0 where nobody can say.
    base::Decimal GetCurrentPlayerPercentile() const;

    /// Looks for it among the messages.
    void GetDailyEvents();
    /// It was looked for.
    engine::Event<> OnEventsRefreshed;
    /// Then the best in the profile belongs on no board any more: there is only that of another road.
    static bool IsDayOfRunOver();
    /// Nothing happens offline, or without a competition.
    void SubmitPlayerScore(int score, EventLeaderboard::Submitted callback);

    // The day before, once its final standing was fetched

    const RankedRewardResult* PastRewardResult() const { return m_pastRewardResult ? &*m_pastRewardResult : nullptr; }
    const Scores* PastTop3Scores() const { return m_pastTop3Scores ? &*m_pastTop3Scores : nullptr; }
    /// Fetches it, where the player took part.
    void CheckForDailyEnded();
    /// For the popup that tells the player.
    void SetPastResult(RankedRewardResult result, Scores scores);
    /// The event that the player last handed in a score to; −1 for none.
    static int GetLastStoredLTEID();
    /// The player has seen the standing.
    void ClearLastStoredLTEID();
    /// The next player on this device has a rank, and a day before, of their own.
    void ForgetPlayer();

    // For the developer menu
    bool UseDebugTrack() const { return m_useDebugTrack; }
    void SetUseDebugTrack(bool use);
    engine::Event<bool> OnDebugLeaderboardToggled;

protected:
    void OnStart() override;

private:
    using Message = Brenzo::Orbalt::Services::Message;

    void UpdateLTEAndLeaderboard(std::shared_ptr<LimitedTimeEvent>& event, std::shared_ptr<EventLeaderboard>& board,
                                 const Message& message);
    static bool HasLeaderboardExpired(const LimitedTimeEvent* event);
    bool ShouldEventBeReplaced(const LimitedTimeEvent* cached, const LimitedTimeEvent* found) const;
    std::shared_ptr<LimitedTimeEvent> GetLimitedTimeEvent(int id);
    engine::Routine CheckForExpiredLeaderboard(int id);
    engine::Routine Submit(int score, EventLeaderboard::Submitted callback);
    engine::Routine UploadCachedScore();
    static void OnCacheSubmitted(const LeaderboardSubmitResult* result);

    std::shared_ptr<EventLeaderboard> m_normalLeaderboard;
    std::shared_ptr<EventLeaderboard> m_nufLeaderboard;
    std::shared_ptr<LimitedTimeEvent> m_nufEvent;
    std::shared_ptr<LimitedTimeEvent> m_normalEvent;
    Brenzo::Orbalt::Services::LimitedTimeEventService* m_lteService = nullptr; // lives as long as the game
    engine::RoutineHandle m_cachedScoreUploadCoroutine;
    bool m_useDebugTrack = false;
    std::optional<RankedRewardResult> m_pastRewardResult;
    std::optional<Scores> m_pastTop3Scores; // up to 200
};
