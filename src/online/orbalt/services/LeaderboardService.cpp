/*
 * Posts scores to boards and turns the backend's replies into typed results. Both public read
 * calls build the arguments for one board and meet in Read, which sends them; PostScore sends its
 * own request. When a request ends, a static handler parses the reply, completes the operation and
 * then calls the callback. Bad entries are treated differently in the two directions: reading a
 * board drops them one by one, while a submit result stops at the first and reports an error.
 */
#include "online/orbalt/services/LeaderboardService.h"

#include "base/Format.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

#include <array>
#include <cmath>

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;
using Helpers::TryGetTypedValue;

namespace
{

// Indexed by the value of ScoreRequestType, so the order must match the enum: UserAndFriends is 1
// and gives "user_and_friends".
constexpr std::array<const char*, 3> s_scoreRequestMapping = {"all", "user_and_friends", "all_top"};

std::optional<std::string> TextOrNone(const JsonMap& map, std::string_view key)
{
    const auto* text = TryGetTypedValue<std::string>(map, key);
    return text ? std::optional(*text) : std::nullopt;
}

/// The low 16 bits of the number.
std::optional<int16_t> ReadPartition(const JsonMap& map, std::string_view key)
{
    const auto number = TryGetTypedValue<int64_t>(map, key);
    // The cast wraps instead of failing: 65537 becomes 1, and 40000 becomes -25536.
    return number ? std::optional(static_cast<int16_t>(*number)) : std::nullopt;
}

// The status for a reply whose content can't be used although the request itself told of no error.
RequestStatus BadData()
{
    return {Error::Unknown, "Bad Data on Leaderboard Response!", RequestStatus::NoHttpStatus};
}

void ReadReset(const JsonMap& meta, LeaderboardReadResult& result)
{
    const auto* time = TryGetTypedValue<std::string>(meta, "reset_time");
    const auto seconds = TryGetTypedValue<double>(meta, "reset_seconds");
    // The fraction is cut off before the expiry test: 1.9 seconds gives 1, which is not expired,
    // while 0.9 gives 0, which is.
    const auto whole = seconds ? Helpers::ToNumber<int64_t>(std::trunc(*seconds)) : std::nullopt;
    base::DateTime reset;
    // Time and seconds count only together. If either can't be read, the result keeps its
    // defaults: the latest possible time, 0 seconds and not expired.
    if (!whole || !time || !base::DateTime::TryParse(*time, reset))
        return;
    result.ResetSeconds = *whole;
    result.IsExpired = *whole < 1;
    const bool namesNoZone = reset.Kind() == base::DateTimeKind::Unspecified;
    // A time without a zone is taken as UTC and turned into local time; otherwise the parsed value
    // is kept as it is.
    result.ResetTime = namesNoZone ? reset.WithKind(base::DateTimeKind::Utc).ToLocalTime() : reset;
}

} // namespace

std::string LeaderboardScore::ToString() const
{
    return base::Format(
        "[LeaderboardScore: UserID={0}, Score={1}, Rank={2}, Alias={3}, PublicUserState={4}, Partition={5}, Meta={6}]",
        UserID, Score, Rank, Alias, PublicUserState.value_or(""), Partition ? std::to_string(*Partition) : "",
        ScoreMetaData.value_or(""));
}

void LeaderboardReadResult::AddScore(const JsonValue& element)
{
    const auto* entry = element.As<JsonMap>();
    if (!entry)
        return;
    const auto user = TryGetTypedValue<int64_t>(*entry, "user_id");
    const auto score = TryGetTypedValue<int64_t>(*entry, "score");
    const auto rank = TryGetTypedValue<int64_t>(*entry, "rank");
    const auto* alias = TryGetTypedValue<std::string>(*entry, "alias");
    // These four are required, and an entry without one of them is dropped silently. State,
    // partition and metadata may be missing and are then none. The values are placed by position,
    // in the order of the fields of LeaderboardScore.
    if (user && score && rank && alias)
        Scores.push_back({*user, *score, *rank, *alias, TextOrNone(*entry, "public_state"),
                          ReadPartition(*entry, "partition"), TextOrNone(*entry, "score_metadata")});
}

bool LeaderboardSubmitResult::AddSubmission(const JsonValue& element)
{
    const auto* entry = element.As<JsonMap>();
    if (!entry)
        return false;
    const auto* name = TryGetTypedValue<std::string>(*entry, "name");
    const auto rank = TryGetTypedValue<int64_t>(*entry, "rank");
    // A pointer, so the test below asks whether the value is there; a "highscore" of false passes.
    const auto* isHighScore = TryGetTypedValue<bool>(*entry, "highscore");
    const auto score = TryGetTypedValue<int64_t>(*entry, "score");
    if (!name || !rank || !isHighScore || !score)
        return false;
    Submissions.push_back({*name, *isHighScore, *rank, *score, ReadPartition(*entry, "partition")});
    return true;
}

LeaderboardSubmitResult LeaderboardSubmitResult::Read(const Request& request)
{
    LeaderboardSubmitResult result;
    const JsonMap* reply = request.SuccessfulData();
    const auto* submissions = reply ? TryGetTypedValue<JsonList>(*reply, "submissions") : nullptr;
    if (!submissions)
    {
        // An error that the request already carries is kept. Bad data is reported only when there
        // is none, for example for a successful reply without a "submissions" list.
        const bool told = request.Status && request.Status->OrbaltError != Orbalt::Error::None;
        result.Error = told ? *request.Status : BadData();
        return result;
    }
    for (const JsonValue& element : *submissions)
        if (!result.AddSubmission(element))
        {
            // If the second of three elements is bad, the result holds the first one and this
            // error, and the third is not looked at.
            result.Error = BadData();
            break;
        }
    return result;
}

OrbaltOperation<LeaderboardSubmitResult> LeaderboardService::PostScore(int64_t score, const std::string& boardName,
                                                                       const std::string& metaData, Submitted callback)
{
    if (!m_userService || !m_userService->IsCurrentUserAuthenticated())
        return nullptr;
    JsonMap board{{"name", boardName}, {"score", score}};
    if (!metaData.empty())
        board.Set("score_metadata", metaData);
    const auto request = std::make_shared<Request>("/leaderboards/post", m_userService->CurrentUser());
    // The board goes under the plural key as a single object, not as a list.
    request->SetArgument("leaderboards", std::move(board));
    const auto operation = std::make_shared<AsyncOrbaltOperation<LeaderboardSubmitResult>>(request);
    // The handler is static, so the lambda keeps only the operation and the callback, not the
    // service.
    request->SetCompleteCallback([=](const Request& ended) { OnPostScoreComplete(ended, operation, callback); });
    m_requestManager->SendRequest(request);
    return operation;
}

void LeaderboardService::OnPostScoreComplete(const Request& request,
                                             const OrbaltOperation<LeaderboardSubmitResult>& operation,
                                             const Submitted& callback)
{
    const auto result = LeaderboardSubmitResult::Read(request);
    operation->Complete(result);
    if (callback)
        callback(result);
}

OrbaltOperation<LeaderboardReadResult> LeaderboardService::RequestLeaderboard(ScoreRequestType type,
                                                                              const std::string& boardName,
                                                                              int32_t maxResults, bool withPublicState,
                                                                              bool withMetaData,
                                                                              bool forceUserPartition, WasRead callback)
{
    // The type is looked up with at(), which throws std::out_of_range for a value beyond the
    // table.
    return Read({{"name", boardName},
                 {"type", s_scoreRequestMapping.at(static_cast<size_t>(type))},
                 {"max_results", maxResults},
                 {"with_states", withPublicState},
                 {"force_get_partition", forceUserPartition},
                 {"score_metadata", withMetaData}},
                std::move(callback));
}

OrbaltOperation<LeaderboardReadResult> LeaderboardService::RequestLeaderboardRanks(const std::vector<int32_t>& ranks,
                                                                                   const std::string& boardName,
                                                                                   bool withPublicState,
                                                                                   bool withMetaData, WasRead callback)
{
    // The wanted ranks select the entries here, so neither max_results nor force_get_partition is
    // sent.
    return Read({{"name", boardName},
                 {"type", "ranks"},
                 {"with_states", withPublicState},
                 {"score_metadata", withMetaData},
                 {"ranks", ranks}},
                std::move(callback));
}

OrbaltOperation<LeaderboardReadResult> LeaderboardService::Read(JsonMap arguments, WasRead callback)
{
    if (!m_userService || !m_userService->IsCurrentUserAuthenticated())
        return nullptr;
    const auto request = std::make_shared<Request>("/leaderboards/get", m_userService->CurrentUser());
    request->SetArgument("leaderboards", std::move(arguments));
    const auto operation = std::make_shared<AsyncOrbaltOperation<LeaderboardReadResult>>(request);
    request->SetCompleteCallback([=](const Request& ended) { OnLeaderboardReadComplete(ended, operation, callback); });
    m_requestManager->SendRequest(request);
    return operation;
}

void LeaderboardService::OnLeaderboardReadComplete(const Request& request,
                                                   const OrbaltOperation<LeaderboardReadResult>& operation,
                                                   const WasRead& callback)
{
    LeaderboardReadResult result;
    // The status is copied whatever it says, and unreadable scores or meta below don't change it,
    // unlike in LeaderboardSubmitResult::Read.
    result.Error = request.Status;
    if (const JsonMap* reply = request.SuccessfulData())
    {
        if (const auto* scores = TryGetTypedValue<JsonList>(*reply, "leaderboard"))
            for (const JsonValue& element : *scores)
                result.AddScore(element);
        if (const auto* meta = TryGetTypedValue<JsonMap>(*reply, "meta"))
        {
            ReadReset(*meta, result);
            result.NumPartitions = ReadPartition(*meta, "num_partition");
        }
        // Comes from the top level of the reply, whereas the number of partitions is inside
        // "meta". It is asked for as int16_t directly, without the wrapping cast of ReadPartition.
        result.UserPartition = TryGetTypedValue<int16_t>(*reply, "user_partition");
    }
    operation->Complete(result);
    if (callback)
        callback(result);
}

} // namespace Brenzo::Orbalt::Services
