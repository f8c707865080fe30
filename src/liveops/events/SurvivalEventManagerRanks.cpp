// What the SurvivalEventManager does with the boards of events.

#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"

namespace
{

using Brenzo::Orbalt::Error;

/// Where the board of a track lies; none for a track without ranks.
std::optional<size_t> BoardOf(EventTrackType track)
{
    // The number indexes both m_commonLeaderboards and m_submissions, which hold four entries
    // each, so another ranked track needs a larger array in both. EasyMedium, for example, lands
    // in slot 3.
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

std::shared_ptr<EventLeaderboard> SurvivalEventManager::Leaderboard(EventTrackType track) const
{
    const auto board = BoardOf(track);
    return board ? m_commonLeaderboards[*board] : nullptr;
}

void SurvivalEventManager::SetLeaderboard(EventTrackType track, const std::shared_ptr<const LimitedTimeEvent>& event)
{
    const auto board = BoardOf(track);
    if (!board)
        return;
    // A null event, one without a list of boards and one with an empty list all clear the slot, so
    // Leaderboard() never hands out the board of an earlier event.
    const bool hasRanks = event && event->Leaderboards && !event->Leaderboards->empty();
    m_commonLeaderboards[*board] = hasRanks ? std::make_shared<EventLeaderboard>(event, m_leaderBoardCount) : nullptr;
}

void SurvivalEventManager::QueryPlayerScore()
{
    if (const auto board = Leaderboard())
        StartRoutine(board->RefreshPlayerScore());
}

engine::RoutineHandle SurvivalEventManager::SubmitLeaderboardScore(EventTrackType track, int score)
{
    if (score <= 0)
        return {};
    const EventDefinition* event = GetEvent(track).EventDefinition.get();
    // An event that has no backend record cannot be submitted to, even while it is current.
    if (!event || !event->m_limitedTimeEvent)
    {
        engine::Log::Plain("No current events found");
        return {};
    }
    const auto board = BoardOf(track);
    if (!board || !m_commonLeaderboards[*board])
        return {};
    Submission& submission = m_submissions[*board];
    // Sending 500 twice joins the routine that is already running, while 700 after 500 starts
    // another.
    if (submission.scoreOnItsWay == score && submission.routine.Running())
        return submission.routine;
    submission.scoreOnItsWay = score;
    return submission.routine = StartRoutine(SubmitAndRefresh(track, score));
}

engine::Routine SurvivalEventManager::SubmitAndRefresh(EventTrackType track, int score)
{
    // Both pointers are copied before the first wait, so the board and the record stay alive even
    // if the track gets another event meanwhile.
    const auto board = Leaderboard(track);
    const auto event = GetEvent(track).EventDefinition->m_limitedTimeEvent;
    co_await board->SubmitScore(event, score, [this](const EventLeaderboard::LeaderboardSubmitResult* result) {
        OnLeaderboardSubmissionComplete(result);
    });
    // Cleared before the refresh below: the routine is still running then, and the same score
    // would otherwise count as on its way.
    m_submissions[*BoardOf(track)].scoreOnItsWay = 0;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    if (board->LastSubmitSuccessful)
    {
        // Only a successful submission leaves the event's ID here. IsEventRewardPending reads it
        // later, and OnRewardClaimed resets it.
        profile.SetValue(ExtensionMethods::EventLastGoodSubmittedIDKey(track), event->ID);
        GetEvent(track).EventProgress.OnScoreSubmitted(score);
    }
    profile.Flush();
    co_await board->RefreshPlayerScore();
}

void SurvivalEventManager::OnLeaderboardSubmissionComplete(const EventLeaderboard::LeaderboardSubmitResult* result)
{
    ::EventProgress& progress = EventProgress();
    // No result at all counts as Unknown; a result without an error object counts as success.
    const Error error = !result ? Error::Unknown : result->Error ? result->Error->OrbaltError : Error::None;
    // UserBanned sticks: once it is stored, later errors neither replace it nor ask for the popup
    // again.
    if (error == Error::None || progress.LastScoreSubmissionError() == static_cast<int>(Error::UserBanned))
        return;
    progress.SetLastScoreSubmissionError(static_cast<int>(error));
    m_scoreSubmissionErrorPopupNeeded = true;
}

bool SurvivalEventManager::IsEventRewardPending(EventTrackType track) const
{
    const int submitted =
        GameContext::Instance()->PlayerProfile->GetValue(ExtensionMethods::EventLastGoodSubmittedIDKey(track));
    const EventDefinition* running = GetEvent(track).EventDefinition.get();
    if (submitted < 1 || (EventLoaded() && running && running->ID() == submitted))
        return false;
    // While a side story is active the answer is false for every track, in line with
    // ProcessFinishedEvent, which refuses to collect then.
    return !IsSideStoryEvent();
}
