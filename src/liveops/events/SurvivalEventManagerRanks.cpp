// The ranks of events, and what they bring.

#include "content/EventDefinitions.h"
#include "liveops/events/SurvivalEventManager.h"

#include <algorithm>

namespace
{

/// Where the board of a track lies; none for a track without ranks.
std::optional<size_t> BoardOf(EventTrackType track)
{
    switch (track)
    {
    case EventTrackType::Easy:
        return 0;
    case EventTrackType::Medium:
        return 1;
    case EventTrackType::Hard:
        return 2;
    case EventTrackType::EasyMedium:
        return 3;
    default:
        return std::nullopt;
    }
}

} // namespace

std::shared_ptr<EventLeaderboard> SurvivalEventManager::Leaderboard() const
{
    const auto board = BoardOf(m_activeTrack);
    return board ? m_commonLeaderboards[*board] : nullptr;
}

void SurvivalEventManager::SetLeaderboard(std::shared_ptr<EventLeaderboard> leaderboard)
{
    if (const auto board = BoardOf(m_activeTrack))
        m_commonLeaderboards[*board] = std::move(leaderboard);
}

STAND_IN engine::RoutineHandle SurvivalEventManager::SubmitLeaderboardScore(int)
{
    return {};
}

void SurvivalEventManager::QueryPlayerScore()
{
    if (const auto board = Leaderboard())
        StartRoutine(board->RefreshPlayerScore());
}

STAND_IN void SurvivalEventManager::MessagesLoaded(const MessageList&) {}

STAND_IN SurvivalEventManager::MessagePtr SurvivalEventManager::EventTrackPendingRewardMessage(EventTrackType) const
{
    return nullptr;
}

STAND_IN bool SurvivalEventManager::ProcessFinishedEvent(MessagePtr)
{
    return false;
}

void SurvivalEventManager::ClearMessages()
{
    m_eventFinishedMessages.clear();
}

void SurvivalEventManager::ApplyNewCatalogue(const RemoteEventCatalogue* catalogue)
{
    if (!catalogue)
        return;
    m_payloadedEventUIPrefabs.clear();
    for (const engine::Ref<EventUIPayloadDefinition>& look : catalogue->m_eventUIPayloadDefinitions)
        if (look)
            m_payloadedEventUIPrefabs.insert(m_payloadedEventUIPrefabs.end(),
                                             {look->m_pendingUIPrefab, look->m_currentUIPrefab});
}
