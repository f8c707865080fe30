/*
 * Serves the weekly poll, its votes and their tally. Which poll is on is not stored: it follows
 * from the time of the call and the number of polls in the live content. Requests that name a poll
 * pass through AskedPollId, which refuses any but the running one, and the replies with results
 * are built by Tally from rows of the votes table.
 */
#include "backend/Services.h"

// A poll has one question and runs for the week of the first track. Its id is its first day.
namespace Backend
{
namespace
{

Slot PollWeek(const Call& call)
{
    return Slot::RunningAt(call.now, FirstWeeklyTrack);
}

// There must be at least one poll. ListPolls checks this itself, the other handlers by calling
// AskedPollId first.
const Live::Poll& RunningPoll(const Call& call)
{
    return call.live.polls[PollWeek(call).Turn(call.live.polls.size())];
}

// An id from an earlier week is refused like one that never existed, so past polls take no votes
// and show no results.
int64_t AskedPollId(const Call& call)
{
    const int64_t id = WholeAt(call.arguments, "event_id");
    if (call.live.polls.empty() || id != PollWeek(call).firstDay)
        throw Refusal(Error::EventNotFound, "This poll is not running");
    return id;
}

// The language sent is that of the words found, which may differ from the one asked for.
Json QuestionRecord(const Call& call, const Live::Poll& poll)
{
    const Live::Question& words = poll.In(call.language);
    return {{"language", words.language}, {"name", words.question}, {"responses", words.answers}};
}

/// From rows of an answer and its count.
Reply Tally(const Call& call, const std::vector<Database::Row>& rows)
{
    const Live::Poll& poll = RunningPoll(call);
    // Answers are numbered from 1 and counts from 0: a row of answer 3 with 5 votes sets counts[2]
    // to 5. Answers without a row stay at 0.
    std::vector<int64_t> counts(poll.questions.front().answers.size());
    for (const Database::Row& row : rows)
        if (row.Number(0) <= std::ssize(counts)) // an edit may have taken answers away
            counts.at(row.Number(0) - 1) = row.Number(1);
    Json question = QuestionRecord(call, poll);
    question["results"] = counts;
    return Json{{"results", Json::array({question})}};
}

Reply ListPolls(const Call& call)
{
    Json polls = Json::array();
    if (!call.live.polls.empty())
    {
        const Slot week = PollWeek(call);
        const Live::Poll& poll = RunningPoll(call);
        const Json event{{"id", week.firstDay},
                         {"name", poll.name},
                         {"start_time", TimeText(week.Start())},
                         {"end_time", TimeText(week.End())},
                         {"data", ""},
                         {"meta", ""}};
        const Json record{
            {"id", week.firstDay}, {"name", poll.name}, {"data", Json::array({QuestionRecord(call, poll)})}};
        polls.push_back({{"event", event}, {"poll", record}});
    }
    return Json{{"polls", polls}};
}

Reply PollResults(const Call& call)
{
    return Tally(call, call.database.Run("SELECT answer, count(*) FROM votes WHERE poll = ? GROUP BY answer",
                                         {AskedPollId(call)}));
}

Reply Vote(const Call& call)
{
    const int64_t poll = AskedPollId(call);
    const Json& response = ObjectAt(call.arguments, "response");
    const int64_t question = WholeAt(response, "question", 1, 1);
    // The question in the first language decides how many answers there are, as it does in Tally.
    const int64_t answer = WholeAt(response, "response", 1, std::ssize(RunningPoll(call).questions.front().answers));
    // A row that clashes with one already there is dropped without an error, and the reply is the
    // tally either way.
    call.database.Run("INSERT OR IGNORE INTO votes VALUES (?, ?, ?, ?)", {poll, call.user, question, answer});
    return PollResults(call);
}

Reply OwnVote(const Call& call)
{
    if (WholeAt(call.arguments, "user_id") != call.user)
        throw Refusal(Error::BadRequest, "Only one's own vote can be read");
    // The constant 1 stands where Tally expects a count, so the reply has a 1 at the user's own
    // answer and 0 elsewhere.
    return Tally(call, call.database.Run("SELECT answer, 1 FROM votes WHERE poll = ? AND user = ?",
                                         {AskedPollId(call), call.user}));
}

} // namespace

Routes PollRoutes()
{
    return {
        {"/poll/v1.2/all", {Access::SignedIn, ListPolls}},
        {"/poll/v1.2/results", {Access::SignedIn, PollResults}},
        {"/poll/v1.2/user/vote", {Access::SignedIn, Vote}},
        {"/poll/v1.2/user/status", {Access::SignedIn, OwnVote}},
    };
}

} // namespace Backend
