/*
 * Declares one class for each question to the backend. The constructor stores the arguments, Run
 * from the base class starts the work, and the answer is left in public members beside
 * IsSuccessful. Since the routine works on the object itself, the caller keeps the request alive
 * until the awaited Run has ended.
 */
#pragma once

#include "online/orbalt/services/LeaderboardService.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "online/orbalt/services/Message.h"
#include "online/orbalt/services/RemoteConfigResource.h"
#include "online/requests/ServiceRequest.h"

#include <string>
#include <vector>

/// What the game asks the backend in the middle of longer work.
namespace Online
{

namespace RemoteConfig
{

/// Needs nobody signed in.
class RefreshRemoteConfig final : public ServiceRequest
{
public:
    // Filled only on success; before that it is as it was constructed.
    Brenzo::Orbalt::Services::RemoteConfigResources Resources;

private:
    engine::Routine ProcessRequest() override;
};

using Refresh = RefreshRemoteConfig;

} // namespace RemoteConfig

namespace Inbox
{

// Types of messages
constexpr int32_t EventAnnouncementID = 5;
constexpr int32_t EventRewardID = 6;
constexpr int32_t EventFinishedID = 7;
constexpr int32_t EventPreAnnouncementID = 8;
constexpr int32_t GlobalMessageID = 9;
constexpr int32_t UserMessageID = 10;
constexpr int32_t UserRewardID = 11;
constexpr int32_t GlobalRewardID = 12;
constexpr int32_t PollEventID = 13;
// Stands apart from the run of 5 to 13, so a range test over those leaves it out.
constexpr int32_t SilentCSMessageID = 100;

// Signs the player in first, then fetches and copies the messages.
class RefreshInboxMessages final : public ServiceRequest
{
public:
    // Taken from the service after a refresh that brought data; a failed request leaves it
    // untouched.
    Brenzo::Orbalt::Services::MessageList OrbaltMessages;

private:
    engine::Routine ProcessRequest() override;
};

/// Events that ended long ago are forgotten on the way.
class RefreshLTEMessages final : public ServiceRequest
{
public:
    // What the service still holds after old events were purged, so it can be empty on success.
    Brenzo::Orbalt::Services::LimitedTimeEvents OrbaltEvents;

private:
    engine::Routine ProcessRequest() override;
};

// The message must not be null: it is used without a test once the player is signed in.
class MarkMessageRead final : public ServiceRequest
{
public:
    explicit MarkMessageRead(Brenzo::Orbalt::Services::MessagePtr message,
                             Brenzo::Orbalt::Services::Message::MarkedRead callback = {})
        : m_message(std::move(message)), m_callback(std::move(callback))
    {}

    // Gets the same value as IsSuccessful, and is also true when the message had no operation to
    // wait for.
    bool MarkedRead = false;

private:
    engine::Routine ProcessRequest() override;

    Brenzo::Orbalt::Services::MessagePtr m_message;
    // Handed on to the message's own MarkMessageRead; the request does not call it itself. It may
    // be empty.
    Brenzo::Orbalt::Services::Message::MarkedRead m_callback;
};

using RefreshOrbaltMessages = RefreshInboxMessages;
using MarkAsRead = MarkMessageRead;

} // namespace Inbox

namespace Leaderboards
{

using Scores = std::vector<Brenzo::Orbalt::Services::LeaderboardScore>;
using ScoreRequestType = Brenzo::Orbalt::Services::LeaderboardService::ScoreRequestType;

// Asks for part of a board, chosen by type and count.
class QueryLeaderboardRank final : public ServiceRequest
{
public:
    QueryLeaderboardRank(std::string boardName, int32_t count, ScoreRequestType type, bool metaData,
                         bool forcePartition)
        : m_boardName(std::move(boardName)), m_count(count), m_type(type), m_metaData(metaData),
          m_forcePartition(forcePartition)
    {}

    // The type is written with its namespace because the member of the same name hides it inside
    // the class.
    Leaderboards::Scores Scores;

private:
    engine::Routine ProcessRequest() override;

    // Held by value, as the routine reads these only after the sign-in, when the caller's
    // arguments may be gone.
    std::string m_boardName;
    int32_t m_count;
    ScoreRequestType m_type;
    bool m_metaData;
    bool m_forcePartition;
};

// Asks for the scores at given ranks instead of a count of entries.
class QueryLeaderboardScores final : public ServiceRequest
{
public:
    QueryLeaderboardScores(std::string boardName, std::vector<int32_t> ranks, bool metaData)
        : m_boardName(std::move(boardName)), m_ranks(std::move(ranks)), m_metaData(metaData)
    {}

    Leaderboards::Scores Scores;

private:
    engine::Routine ProcessRequest() override;

    std::string m_boardName;
    // Passed to the service as given, without sorting or removing duplicates.
    std::vector<int32_t> m_ranks;
    bool m_metaData;
};

using GetLeaderboardRank = QueryLeaderboardRank;
using GetLeaderboardScores = QueryLeaderboardScores;

} // namespace Leaderboards

} // namespace Online
