/*
 * Runs the poll panel from request to vote. Enabling it subscribes to the poll event and the
 * timer, then starts the spinner and a fetch. A fetch that succeeds leaves the drawing to
 * OnPollAndVoteChanged, while one that fails shows the unavailable node itself. The event handler
 * throws away the old answer items and builds new ones, whose clicks come back here and start the
 * vote routine. When the timer expires, the round starts again with a new fetch.
 */
#include "screens/menu/UserPollFrame.h"

#include "engine/controls/RectTransform.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/orbalt/Helpers.h"
#include "screens/menu/UserPollResponseItem.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/UIManager.h"
#include "ui/widgets/texts/TimerTextUpdater.h"
#include "utils/apps/OtherApps.h"

#include <utility>

using SelectionState = UserPollResponseItem::SelectionState;

void UserPollFrame::Describe(engine::TypeBuilder<UserPollFrame>& type)
{
    type.Field("m_responsePrefab", &UserPollFrame::m_responsePrefab)
        .Field("m_responsesFrame", &UserPollFrame::m_responsesFrame)
        .Field("m_pollUnavailableNode", &UserPollFrame::m_pollUnavailableNode)
        .Field("m_pollAvailableNode", &UserPollFrame::m_pollAvailableNode)
        .Field("m_timerText", &UserPollFrame::m_timerText)
        .Field("m_timerParent", &UserPollFrame::m_timerParent)
        .Field("m_questionText", &UserPollFrame::m_questionText)
        .Field("m_joinTheDiscussion", &UserPollFrame::m_joinTheDiscussion)
        .Field("m_spinner", &UserPollFrame::m_spinner)
        .Field("m_spinSegments", &UserPollFrame::m_spinSegments)
        .Field("m_spinRate", &UserPollFrame::m_spinRate)
        .Field("m_onlyShowPollsInEnglish", &UserPollFrame::m_onlyShowPollsInEnglish);
}

void UserPollFrame::OnEnable()
{
    // Both handlers go in before the fetch starts, because a fetched poll arrives through this
    // event and not as a result of the routine.
    UserPoll::OnPollAndVoteChanged.Add(this, &UserPollFrame::OnPollAndVoteChanged);
    m_timerText->OnTimerExpired.Add(this, &UserPollFrame::OnPollEnded);
    PopulateUserPoll();
}

void UserPollFrame::OnDisable()
{
    UserPoll::OnPollAndVoteChanged.Remove(this, &UserPollFrame::OnPollAndVoteChanged);
    m_timerText->OnTimerExpired.Remove(this, &UserPollFrame::OnPollEnded);
    // Ends the fetch, the vote and the spinner routines together, so that none of them resumes and
    // touches the panel while it is disabled.
    StopAllRoutines();
}

// The poll

void UserPollFrame::PopulateUserPoll()
{
    StartSpinner();
    StartRoutine(GetPolls());
}

engine::Routine UserPollFrame::GetPolls()
{
    // What depends on the contents of a poll is hidden for the wait; PopulatePollFrame sets it
    // again once there is one.
    m_timerParent->SetActive(false);
    m_questionText->GetObject()->SetActive(false);
    m_joinTheDiscussion->SetActive(false);
    UserPoll::UpdateCurrentPoll request;
    co_await request.Run();
    if (request.IsSuccessful)
        co_return; // it has told of the poll
    ShowPoll(false);
    StopSpinner();
}

void UserPollFrame::ShowPoll(bool available)
{
    m_responsesFrame->SetActive(available);
    m_pollAvailableNode->SetActive(available);
    m_pollUnavailableNode->SetActive(!available);
}

void UserPollFrame::ClearResponses()
{
    // The exchange empties the member before the first item is destroyed, so m_responseItems never
    // holds items that are on their way out. An empty list is fine, and an item that is already
    // gone is skipped.
    for (const engine::Ref<UserPollResponseItem>& item : std::exchange(m_responseItems, {}))
        if (item)
            engine::Destroy(item->GetObject());
}

void UserPollFrame::OnPollAndVoteChanged(const UserPoll::PollAndVotePtr& poll)
{
    ClearResponses();
    StopSpinner();
    const UserPoll::PollAndVotePtr current = UserPoll::CurrentPollAndVote();
    // With the flag off, any language passes. With it on, a player whose language is "french" gets
    // the unavailable node even though a poll has arrived.
    const bool isReadable = !m_onlyShowPollsInEnglish || Localisation::Instance()->CurrentLanguage() == "english";
    const bool available = current && current->QuestionCount() > 0 && isReadable;
    ShowPoll(available);
    if (available)
        PopulatePollFrame(*poll);
}

void UserPollFrame::PopulatePollFrame(const UserPoll::PollAndVote& poll)
{
    // front() needs at least one question. The panel shows the first and ignores any others.
    const UserPoll::QuestionAndResult& question = poll.userResponse.front();
    m_timerParent->SetActive(true);
    m_timerText->SetExpiry(poll.pollEvent.Event.EndTime);
    m_questionText->GetObject()->SetActive(true);
    m_questionText->SetText(question.Name);
    m_joinTheDiscussion->SetActive(poll.VoteAll() && Utils::HasFacebookPage());
    for (size_t i = 0; i < question.Responses.size(); ++i)
    {
        engine::SceneObject* item = engine::Instantiate(*m_responsePrefab->GetObject(), m_responsesFrame.get());
        item->SetName("Option" + std::to_string(i));
        // Results may be shorter than Responses, and a missing entry counts as not chosen. With
        // three responses, results {0, 1} and VoteAll() true, the items become Unavailable,
        // Chosen, Unavailable; with no results and VoteAll() false, all three stay Unchosen.
        const bool isChosen = i < question.Results.size() && question.Results[i] != 0;
        const SelectionState others = poll.VoteAll() ? SelectionState::Unavailable : SelectionState::Unchosen;
        // The question id is 0, in line with showing the first question, and the response id is
        // the position of the answer, which Vote compares with positions in m_responseItems. The
        // callback captures this frame, so the items must not be clicked after it is gone.
        m_responseItems.emplace_back(item->GetComponent<UserPollResponseItem>())
            ->Init(question.Responses[i], isChosen ? SelectionState::Chosen : others, poll.pollEvent.Event.Id, 0,
                   static_cast<int>(i), [this](int eventId, int questionId, int responseId) {
                       OnResponseClicked(eventId, questionId, responseId);
                   });
    }
}

// The vote

void UserPollFrame::OnResponseClicked(int eventId, int questionId, int responseId)
{
    StartRoutine(Vote(eventId, questionId, responseId));
}

engine::Routine UserPollFrame::Vote(int eventId, int questionId, int responseId)
{
    // Done before the request is awaited: from here on no item is Unchosen, so a second answer
    // can't be clicked while the first is on its way.
    for (size_t i = 0; i < m_responseItems.size(); ++i)
        m_responseItems[i]->SetItemState(static_cast<int>(i) == responseId ? SelectionState::Chosen
                                                                           : SelectionState::Unavailable);
    UserPoll::UserPollVoteRequest request = UserPoll::UserPollVote(eventId, questionId, responseId);
    co_await request.Run();
    if (request.IsSuccessful)
        GameContext::Instance()->UIManager->Trigger("LaunchInboxThanksForVotingPopup");
}

// Waiting

void UserPollFrame::StartSpinner()
{
    // Stops a spinner that is still running, as when the timer starts a new fetch. Two Spin
    // routines at once would turn it twice as fast, and the handle would know just the later one.
    StopSpinner();
    m_spinner->GetObject()->SetActive(true);
    m_spinning = StartRoutine(Spin());
}

void UserPollFrame::StopSpinner()
{
    StopRoutine(m_spinning);
    m_spinner->GetObject()->SetActive(false);
}

engine::Routine UserPollFrame::Spin()
{
    while (true)
    {
        // Waits, then turns by one segment. With the defaults that is 1 / 5 = 0.2 seconds and 360
        // / 12 = 30 degrees a step, so a full turn takes 12 steps or 2.4 seconds. The loop has no
        // end of its own; StopSpinner or OnDisable ends it.
        co_await engine::Seconds(1.0f / m_spinRate);
        m_spinner->GetObject()->Transform().Rotate({0.0f, 0.0f, -360.0f / m_spinSegments});
    }
}
