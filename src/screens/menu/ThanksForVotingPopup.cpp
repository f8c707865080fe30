/*
 * Thanks the player after a vote by repeating the first question of the current poll with the
 * answer picked, and offers a button that opens the Facebook page and closes the popup.
 */
#include "screens/menu/ThanksForVotingPopup.h"

#include "engine/types/TypeBuilder.h"
#include "online/requests/UserPoll.h"
#include "text/SmartText.h"
#include "utils/apps/OtherApps.h"

namespace
{

// The first response with a count above zero is the pick: counts 0, 0, 1 give the third. Lists of
// unequal length are read only as far as the shorter one, and no count gives an empty text.
std::string ChosenResponse(const UserPoll::QuestionAndResult& question)
{
    for (size_t i = 0; i < std::min(question.Results.size(), question.Responses.size()); ++i)
        if (question.Results[i] > 0)
            return question.Responses[i];
    return {};
}

} // namespace

void ThanksForVotingPopup::Describe(engine::TypeBuilder<ThanksForVotingPopup>& type)
{
    type.Field("m_questionText", &ThanksForVotingPopup::m_questionText)
        .Field("m_responseText", &ThanksForVotingPopup::m_responseText)
        .Field("m_joinTheDiscussion", &ThanksForVotingPopup::m_joinTheDiscussion)
        .Method("OnJoinTheDiscussionClicked", &ThanksForVotingPopup::OnJoinTheDiscussionClicked);
}

void ThanksForVotingPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    m_joinTheDiscussion->SetActive(Utils::HasFacebookPage());
    const UserPoll::PollAndVotePtr poll = UserPoll::CurrentPollAndVote();
    // Without a poll or an answered question both texts stay as they are; the button is set
    // already.
    if (!poll || poll->userResponse.empty())
        return;
    m_questionText->SetText(poll->userResponse.front().Name);
    m_responseText->SetText(ChosenResponse(poll->userResponse.front()));
}

void ThanksForVotingPopup::OnJoinTheDiscussionClicked()
{
    Utils::OpenFacebookPage();
    ClosePopup();
}
