#pragma once

#include "engine/events/Event.h"
#include "online/orbalt/services/PollService.h"
#include "online/requests/ServiceRequest.h"

#include <memory>
#include <vector>

/// The poll of the week, and what the player chose in it.
namespace UserPoll
{

using Brenzo::Orbalt::Services::PollService;
using Brenzo::Orbalt::Services::PollServiceModel::PollAndEvent;
using Brenzo::Orbalt::Services::PollServiceModel::QuestionAndResult;

struct PollAndVote
{
    /// By the backend's time; before its first answer, by the device's own.
    bool HasExpired() const;
    int QuestionCount() const { return static_cast<int>(userResponse.size()); }
    int VoteCount() const;
    bool VoteAll() const { return QuestionCount() > 0 && VoteCount() == QuestionCount(); }
    bool VoteAny() const { return VoteCount() > 0; }

    PollAndEvent pollEvent;
    std::vector<QuestionAndResult> userResponse; // a result above 0 marks what was chosen
};
using PollAndVotePtr = std::shared_ptr<PollAndVote>;

/// Raised whenever the poll or a vote in it may have changed; never with none.
inline engine::Event<const PollAndVotePtr&> OnPollAndVoteChanged;

const PollAndVotePtr& CurrentPollAndVote(); // none at the start
void SetCurrentPollAndVote(PollAndVotePtr poll);
/// Another player takes over, who has not voted. Nobody is told: the next update asks the backend.
void ForgetCurrentPollAndVote();
/// There is one with a question that the player has not answered.
bool ActivePollAvailable();

/// Asks the backend only when the poll is over.
class UpdateCurrentPollRequest final : public ServiceRequest
{
public:
    PollService::Polls AllPolls;

private:
    engine::Routine ProcessRequest() override;
};

class UserPollVoteRequest final : public ServiceRequest
{
public:
    // The ids begin at 1.
    UserPollVoteRequest(int32_t eventId, int32_t questionId, int32_t responseId)
        : m_eventId(eventId), m_questionId(questionId), m_responseId(responseId)
    {}
    /// Ids that there are not change nothing.
    static void SetQuestionResponse(std::vector<QuestionAndResult>& questions, int32_t questionId, int32_t responseId,
                                    int32_t value);

    PollService::Questions Results;

private:
    engine::Routine ProcessRequest() override;

    int32_t m_eventId;
    int32_t m_questionId;
    int32_t m_responseId;
};

class UserPollResultsRequest final : public ServiceRequest
{
public:
    explicit UserPollResultsRequest(int32_t eventId) : m_eventId(eventId) {}

    PollService::Questions Results;

private:
    engine::Routine ProcessRequest() override;

    int32_t m_eventId;
};

using UpdateCurrentPoll = UpdateCurrentPollRequest;
/// The indices begin at 0.
inline UserPollVoteRequest UserPollVote(int32_t eventId, int32_t questionIndex, int32_t responseIndex)
{
    return {eventId, questionIndex + 1, responseIndex + 1};
}
using UserPollResults = UserPollResultsRequest;

} // namespace UserPoll
