/*
 * Declares the leaderboard calls and the plain structs their results come in. The short overloads
 * fill in defaults and forward to the full ones, whose callbacks get the same result as the
 * returned operation. Both result types carry an optional Error beside their data, so entries read
 * before a problem are still available.
 */
#pragma once

#include "base/DateTime.h"
#include "online/orbalt/services/PlayerService.h"

#include <functional>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// One entry of a board.
struct LeaderboardScore
{
    std::string ToString() const;

    // The fields are filled by position in AddScore. The first three share a type, so swapping
    // them would still compile and mix up the values.
    int64_t UserID = 0;
    int64_t Score = 0;
    int64_t Rank = 0;
    std::string Alias;
    std::optional<std::string> PublicUserState;
    std::optional<int16_t> Partition; // of the board
    std::optional<std::string> ScoreMetaData;
};

struct LeaderboardReadResult
{
    /// What is no entry is left out.
    void AddScore(const Core::JsonValue& element);

    std::vector<LeaderboardScore> Scores;
    // A copy of the request's status; entries that had to be left out are not reported here.
    std::optional<RequestStatus> Error;
    // Stays at the maximum when the reply gives no readable reset.
    base::DateTime ResetTime = base::DateTime::MaxValue(); // local time
    // Also 0 when no reset was read. IsExpired tells the cases apart: it is true when the reply
    // gave less than 1, and false when there was nothing to read.
    int64_t ResetSeconds = 0;
    std::optional<int16_t> NumPartitions;
    bool IsExpired = false;
    std::optional<int16_t> UserPartition;
};

struct LeaderboardSubmitResult
{
    struct Submission
    {
        // Filled by position in AddSubmission, so the order of the fields matters here too, above
        // all for the two int64_t numbers.
        std::string Name; // of the board
        bool IsHighScore = false;
        int64_t Rank = 0;
        // Taken from the "score" of the reply.
        int64_t HighestScore = 0;
        std::optional<int16_t> Partition;
    };

    /// Stops at the first element that is no submission, and keeps those before it.
    static LeaderboardSubmitResult Read(const Request& request);

    std::vector<Submission> Submissions;
    std::optional<RequestStatus> Error; // none when all went well

private:
    bool AddSubmission(const Core::JsonValue& element);
};

/// Posts scores to boards and reads them. Nothing is sent, none returned and no callback called while nobody is signed
/// in.
class LeaderboardService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"Leaderboard", "1.0"};

    // The values are indices into the table of request names in LeaderboardService.cpp; a new one
    // needs its entry there at the same position.
    enum class ScoreRequestType : int32_t
    {
        All, // around the player
        UserAndFriends,
        TopScores,
    };
    using Submitted = std::function<void(const LeaderboardSubmitResult&)>;
    using WasRead = std::function<void(const LeaderboardReadResult&)>;

    OrbaltOperation<LeaderboardSubmitResult> PostScore(int64_t score, const std::string& boardName,
                                                       Submitted callback = {})
    {
        // Empty metadata is not sent at all.
        return PostScore(score, boardName, {}, std::move(callback));
    }
    OrbaltOperation<LeaderboardSubmitResult> PostScore(int64_t score, const std::string& boardName,
                                                       const std::string& metaData, Submitted callback);

    OrbaltOperation<LeaderboardReadResult> RequestLeaderboard(ScoreRequestType type, const std::string& boardName,
                                                              int32_t maxResults, WasRead callback = {})
    {
        // The flags are, in order, public state, metadata and forced partition; they are sent as
        // false rather than left out.
        return RequestLeaderboard(type, boardName, maxResults, false, false, false, std::move(callback));
    }
    OrbaltOperation<LeaderboardReadResult> RequestLeaderboard(ScoreRequestType type, const std::string& boardName,
                                                              int32_t maxResults, bool withPublicState,
                                                              bool withMetaData, bool forceUserPartition,
                                                              WasRead callback = {});
    OrbaltOperation<LeaderboardReadResult> RequestLeaderboardRanks(const std::vector<int32_t>& ranks,
                                                                   const std::string& boardName, bool withPublicState,
                                                                   bool withMetaData, WasRead callback = {});

    /// The reply of anything that submits a score.
    static void OnPostScoreComplete(const Request& request, const OrbaltOperation<LeaderboardSubmitResult>& operation,
                                    const Submitted& callback);

private:
    OrbaltOperation<LeaderboardReadResult> Read(Core::JsonMap arguments, WasRead callback);
    static void OnLeaderboardReadComplete(const Request& request,
                                          const OrbaltOperation<LeaderboardReadResult>& operation,
                                          const WasRead& callback);
};

} // namespace Brenzo::Orbalt::Services
