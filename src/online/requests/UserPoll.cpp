/*
 * Keeps one current poll with the player's answers and runs the requests that fetch it, vote in it
 * and read its results. The poll is shared state: an update replaces it, a vote changes it in
 * place, and both raise OnPollAndVoteChanged so that listeners can redraw. Each request that
 * reaches the backend signs the player in first and leaves IsSuccessful false if any step fails.
 */
#include "online/requests/UserPoll.h"

#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/TimeService.h"
#include "online/requests/ZQ2User.h"

#include <algorithm>

namespace
{

constexpr int32_t WhoeverPlays = -1;

// Null until a poll is set and after it is forgotten, so it is tested before use, also after each
// wait.
UserPoll::PollAndVotePtr s_currentPollAndVote;

UserPoll::PollService* FindPollService()
{
    auto* service = GameContext::Instance()->OnlineServiceManager->GetService<UserPoll::PollService>();
    // Logged here once for all requests, which then just end without success.
    if (!service)
        Log2::Log(LogLevel::Exception, Log2::Online, "Could not retrieve polls - Poll Service is null.");
    return service;
}

} // namespace

bool UserPoll::PollAndVote::HasExpired() const
{
    const auto& time = Brenzo::Orbalt::Services::TimeService::Current();
    // A poll whose end is exactly now still runs; it is over only after that moment.
    return pollEvent.Event.EndTime < time.ComputedCurrentServerTime();
}

int UserPoll::PollAndVote::VoteCount() const
{
    int count = 0;
    // Counts marked results, not questions. Results {0,1}, {0,0} and {1,0} give 2, so of three
    // questions VoteAll is false and VoteAny true.
    for (const QuestionAndResult& question : userResponse)
        count += static_cast<int>(std::ranges::count_if(question.Results, [](int32_t result) { return result > 0; }));
    return count;
}

const UserPoll::PollAndVotePtr& UserPoll::CurrentPollAndVote()
{
    return s_currentPollAndVote;
}

void UserPoll::SetCurrentPollAndVote(PollAndVotePtr poll)
{
    // Stored before the event is raised, so a listener that asks for the current poll gets the new
    // one. The poll should not be null, as listeners receive it as it is.
    s_currentPollAndVote = std::move(poll);
    OnPollAndVoteChanged.Raise(s_currentPollAndVote);
}

void UserPoll::ForgetCurrentPollAndVote()
{
    s_currentPollAndVote = nullptr;
}

bool UserPoll::ActivePollAvailable()
{
    return s_currentPollAndVote && !s_currentPollAndVote->HasExpired() && !s_currentPollAndVote->VoteAll();
}

engine::Routine UserPoll::UpdateCurrentPollRequest::ProcessRequest()
{
    // A running poll is answered from memory: listeners are told again, but the backend is not
    // asked and AllPolls stays empty.
    if (s_currentPollAndVote && !s_currentPollAndVote->HasExpired())
    {
        IsSuccessful = true;
        OnPollAndVoteChanged.Raise(s_currentPollAndVote);
        co_return;
    }
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    PollService* service = login.User ? FindPollService() : nullptr;
    if (!service)
        co_return;
    const auto polls = service->GetAll();
    co_await polls;
    if (polls->IsSuccessful())
        AllPolls = service->AllPolls;
    // Also catches a failed fetch, which leaves the list empty.
    if (AllPolls.empty())
        co_return;
    // The last entry is taken as the current poll. The reference stays valid during the wait
    // because AllPolls belongs to the request and is not changed again.
    const PollAndEvent& current = AllPolls.back();
    const auto response = service->GetUserResponse(current.Event.Id, WhoeverPlays);
    co_await response;
    if (!response->IsSuccessful())
        co_return;
    SetCurrentPollAndVote(std::make_shared<PollAndVote>(current, service->UserResponse));
    IsSuccessful = true;
}

void UserPoll::UserPollVoteRequest::SetQuestionResponse(std::vector<QuestionAndResult>& questions, int32_t questionId,
                                                        int32_t responseId, int32_t value)
{
    // Ids count from 1: with three questions, 3 becomes index 2, while 0 and 4 are ignored.
    if (questionId < 1 || questionId > std::ssize(questions))
        return;
    QuestionAndResult& question = questions[static_cast<size_t>(questionId - 1)];
    // Tested against both lists, since Results may be shorter than Responses and is the one
    // written to.
    if (responseId < 1 || responseId > std::ssize(question.Responses) || responseId > std::ssize(question.Results))
        return;
    question.Results[static_cast<size_t>(responseId - 1)] = value;
}

engine::Routine UserPoll::UserPollVoteRequest::ProcessRequest()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    PollService* service = login.User ? FindPollService() : nullptr;
    if (!service)
        co_return;
    const auto vote = service->Vote(m_eventId, {{"question", m_questionId}, {"response", m_responseId}});
    co_await vote;
    const bool success = vote->IsSuccessful();
    if (success)
        Results = service->VoteResults;
    // Tested only after the waits, as the poll may have been forgotten meanwhile.
    if (s_currentPollAndVote)
    {
        // A failed vote writes 0, which takes back a mark that was set for this answer beforehand.
        // Listeners are told in both cases.
        SetQuestionResponse(s_currentPollAndVote->userResponse, m_questionId, m_responseId, success ? 1 : 0);
        OnPollAndVoteChanged.Raise(s_currentPollAndVote);
    }
    IsSuccessful = success;
}

engine::Routine UserPoll::UserPollResultsRequest::ProcessRequest()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    PollService* service = login.User ? FindPollService() : nullptr;
    if (!service)
        co_return;
    const auto results = service->GetResult(m_eventId);
    co_await results;
    IsSuccessful = results->IsSuccessful();
    // Copied at once, since the service keeps its results in a member of its own.
    if (IsSuccessful)
        Results = service->PollResults;
}
