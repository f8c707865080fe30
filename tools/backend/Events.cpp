/*
 * Serves events, their leaderboards and their prizes from the database. ScheduleEvents writes the
 * rows that the requests look up, and an event's id alone gives its track and times through Slot.
 * Both ways to submit a score end in Submit, which keeps a player's best one on a board of limited
 * size. Ranks are not stored: they are counted from score and arrival whenever somebody asks, for
 * a submission, a reading of the board or a prize.
 */
#include "backend/Crypto.h"
#include "backend/Services.h"

#include <algorithm>
#include <set>

namespace Backend
{
namespace
{

constexpr int UserEventType = 258;
constexpr std::string_view BoardPrefix = "event_";

std::string BoardName(int64_t event)
{
    return std::string(BoardPrefix) + std::to_string(event);
}

// Lays the fields that follow from the id over the stored record, so they win over equal names in
// it. Gives nothing for an unknown id.
std::optional<Json> EventRecord(const Call& call, int64_t id)
{
    const auto row = call.database.First("SELECT record FROM events WHERE id = ?", {id});
    if (!row)
        return std::nullopt;
    const Slot slot = Slot::OfId(id);
    Json record = Json::parse(row->Text(0));
    record["id"] = id;
    record["type"] = UserEventType;
    record["start_time"] = slot.Start() - 1; // the client's window leaves out both ends
    record["end_time"] = slot.End();
    record["leaderboards"] = Json::array({Json{{"id", id}, {"name", BoardName(id)}}});
    // Taken last, so it covers every field above: a client's copy counts as changed when any of
    // them does.
    record["hash"] = Sha256(record.dump());
    return record;
}

// Guards the calls that need an event to exist. The caller picks the error, since each request
// reports an unknown event in its own way.
Slot KnownSlot(const Call& call, int64_t id, Error error)
{
    if (!call.database.First("SELECT 1 FROM events WHERE id = ?", {id}))
        throw Refusal(error, "No such event");
    return Slot::OfId(id);
}

Slot SlotOfBoard(const Call& call, const Json& request)
{
    const std::string name = TextAt(request, "name");
    // "event_35" gives 35. A name without the prefix gives 0, which no scheduled slot has, because
    // tracks count from 1; so it is refused like an unknown event.
    const int64_t id = name.starts_with(BoardPrefix) ? ParseId(name.substr(BoardPrefix.size())) : 0;
    return KnownSlot(call, id, Error::LeaderboardInvalid);
}

Reply GetEvents(const Call& call)
{
    Json events = Json::array();
    // Unknown ids are left out of the reply and do not fail the request.
    for (const int64_t id : WholesAt(call.arguments, "ids"))
        if (const auto record = EventRecord(call, id))
            events.push_back(*record);
    return Json{{"events", events}};
}

Reply CheckHashes(const Call& call)
{
    const Json& hashes = ObjectAt(call.arguments, "hashes");
    // Checked before the loop, as each entry may cost a query and a hash.
    if (std::ssize(hashes) > MaxListLength)
        throw Refusal(Error::InvalidArgsTypes, "Too many hashes");
    Json changed = Json::array();
    std::set<int64_t> seen; // "7" and "07" are the same
    for (const auto& entry : hashes.items())
        if (const int64_t id = ParseId(entry.key()); seen.insert(id).second)
            if (const auto record = EventRecord(call, id); record && record->at("hash") != entry.value())
                changed.push_back(id);
    return Json{{"changed_hashes", changed}};
}

/// Earlier versions stored longer ones.
bool IsShown(const std::string& text)
{
    // An empty text stands for nothing to show: ReadBoard's query turns a missing state into one.
    return !text.empty() && IsPublicText(text);
}

// A player's place in one event. The rank counts from 1 and holds within the board only, not
// across the event.
struct Standing
{
    int64_t board;
    int64_t score;
    int64_t rank;
    std::string metadata;
};

std::optional<Standing> StandingOfCaller(const Call& call, Slot slot)
{
    // The rank is the number of rows on the same board that are better, or equal and no later, the
    // own row included. With 90, 80 (arrival 1) and 80 (arrival 3), the last has rank 3.
    const auto row = call.database.First(R"(
        SELECT board, score, (SELECT count(*) FROM standings WHERE event = own.event AND board = own.board
            AND (score > own.score OR (score = own.score AND arrival <= own.arrival))), metadata
        FROM standings AS own WHERE event = ? AND user = ?)",
                                         {slot.Id(), call.user});
    if (!row)
        return std::nullopt;
    return Standing{row->Number(0), row->Number(1), row->Number(2), row->Text(3)};
}

int64_t NewestBoard(const Call& call, Slot slot)
{
    // Boards count from 1, and an event without scores already answers 1.
    return call.database.Number("SELECT coalesce(max(board), 1) FROM scores WHERE event = ?", {slot.Id()});
}

// Only the newest board is looked at, so boards fill one after the other: when board 3 holds
// BoardSize players, the next newcomer opens board 4.
int64_t BoardWithRoom(const Call& call, Slot slot)
{
    const int64_t board = NewestBoard(call, slot);
    const int64_t players =
        call.database.Number("SELECT count(*) FROM scores WHERE event = ? AND board = ?", {slot.Id(), board});
    return players < BoardSize ? board : board + 1;
}

Reply Submit(const Call& call, Slot slot, const Json& request)
{
    RequireGoodStanding(call);
    // Number needs a row, so the slot must have come from KnownSlot, as it does in both callers.
    const int64_t highest = call.database.Number("SELECT highest_score FROM events WHERE id = ?", {slot.Id()});
    const int64_t score = WholeAt(request, "score", 0, highest, Error::LeaderboardScoreNotANumber);
    const std::string metadata = PublicText(TextOrEmptyAt(request, "score_metadata"));
    if (!slot.Runs(call.now))
        throw Refusal(Error::EventScoreSubmissionInvalid, "The event is not running");

    const auto before = StandingOfCaller(call, slot);
    // An equal score is no improvement: the row stays with its earlier arrival, and so keeps its
    // place among ties.
    const bool best = !before || score > before->score;
    // A better score replaces the row but stays on the player's board. It gets the highest arrival
    // there plus one, so whoever reached the same score earlier stays ahead: with arrivals 1 to 3,
    // an improved first row gets 4. On an empty board max is NULL, and coalesce makes the first
    // arrival 1.
    if (best)
        call.database.Run(R"(
            INSERT OR REPLACE INTO scores
            SELECT ?1, ?2, ?3, ?4, coalesce(max(arrival), 0) + 1, ?5 FROM scores WHERE event = ?1 AND board = ?3)",
                          {slot.Id(), call.user, before ? before->board : BoardWithRoom(call, slot), score, metadata});

    // Read again, because the rank may have moved. After a lower score this is the old best, sent
    // with "highscore" false.
    const Standing standing = StandingOfCaller(call, slot).value();
    const Json submission{{"name", BoardName(slot.Id())},
                          {"rank", standing.rank},
                          {"highscore", best},
                          {"score", standing.score},
                          {"partition", standing.board}};
    return Json{{"submissions", Json::array({submission})}};
}

Reply SubmitToEvent(const Call& call)
{
    return Submit(call, KnownSlot(call, WholeAt(call.arguments, "event_id"), Error::EventNotFound), call.arguments);
}

Reply SubmitToBoard(const Call& call)
{
    const Json& request = ObjectAt(call.arguments, "leaderboards");
    return Submit(call, SlotOfBoard(call, request), request);
}

std::vector<int64_t> RanksAskedFor(const Json& request, const std::optional<Standing>& own, int64_t players)
{
    const std::string type = TextAt(request, "type");
    // These come from the client as they are; ReadBoard skips the ones that are not on the board.
    if (type == "ranks")
        return WholesAt(request, "ranks");
    // Only the caller's own rank is given, or none without a score.
    if (type == "user_and_friends")
        return own ? std::vector{own->rank} : std::vector<int64_t>{};
    if (type != "all" && type != "all_top")
        throw Refusal(Error::InvalidArgsTypes, "No such type of read");

    // Never more than there are players, which keeps the upper bound of the clamp below at 1 or
    // more whenever it is used.
    const int64_t count = std::min(WholeAt(request, "max_results"), players);
    // Puts the caller in the middle and moves the window inward at both ends. With 50 players and
    // 10 results, rank 20 gives 15 to 24, and rank 48 starts at 41 rather than 43, so the list
    // still has 10 entries.
    const int64_t first = type == "all" && own ? std::clamp<int64_t>(own->rank - count / 2, 1, players - count + 1) : 1;
    std::vector<int64_t> ranks;
    for (int64_t rank = first; rank < first + count; ++rank)
        ranks.push_back(rank);
    return ranks;
}

Reply ReadBoard(const Call& call)
{
    const Json& request = ObjectAt(call.arguments, "leaderboards");
    const Slot slot = SlotOfBoard(call, request);
    const auto own = StandingOfCaller(call, slot);
    const int64_t newest = NewestBoard(call, slot);
    // A caller without a score sees the newest board.
    const int64_t board = own ? own->board : newest;
    // The order must match the rank count in StandingOfCaller, since below a row's position is
    // taken as its rank: rank 1 is rows[0].
    const auto rows = call.database.Run(R"(
        SELECT user, score, alias, coalesce(public_state, ''), metadata FROM standings JOIN users ON id = user
        WHERE event = ? AND board = ? ORDER BY score DESC, arrival)",
                                        {slot.Id(), board});

    Json entries = Json::array();
    for (const int64_t rank : RanksAskedFor(request, own, std::ssize(rows)))
    {
        if (rank < 1 || rank > std::ssize(rows))
            continue;
        const Database::Row& row = rows[rank - 1];
        Json entry{{"user_id", row.Number(0)},
                   {"score", row.Number(1)},
                   {"rank", rank},
                   {"alias", ShownAlias(row.Text(2), row.Number(0))},
                   {"partition", board}};
        if (FlagAt(request, "with_states") && IsShown(row.Text(3)))
            entry["public_state"] = row.Text(3);
        if (FlagAt(request, "score_metadata") && IsShown(row.Text(4)))
            entry["score_metadata"] = row.Text(4);
        entries.push_back(std::move(entry));
    }
    // After the end the seconds stay at 0 and do not go negative.
    const Json meta{{"reset_time", TimeText(slot.End())},
                    {"reset_seconds", std::max<int64_t>(slot.End() - call.now, 0)},
                    {"num_partition", newest}};
    Json reply{{"leaderboard", std::move(entries)}, {"meta", meta}};
    if (own)
        reply["user_partition"] = board;
    return reply;
}

/// Changes nothing, so it may be asked again: the claim is the reading of the prize's message.
Reply GetRankedReward(const Call& call)
{
    const Slot slot = KnownSlot(call, WholeAt(call.arguments, "event_id"), Error::RewardNotValid);
    const auto own = StandingOfCaller(call, slot);
    // Ranks can still change until the slot ends, so there is no prize before that.
    if (!own || call.now < slot.End())
        throw Refusal(Error::RewardNotValid, "There is no result in this event");
    if (call.database.First("SELECT 1 FROM messages WHERE user = ? AND guid = ? AND read",
                            {call.user, PrizeGuid(slot.Id())}))
        throw Refusal(Error::RewardAlreadyClaimed, "The prize has been collected");

    Json reward{{"items", Json::array()}};
    // Both ends of a band belong to it, and where bands overlap the last one wins. A rank outside
    // them all keeps the reward with no items.
    for (const Json& band : EventRecord(call, slot.Id()).value().value("rewards", Json::array()))
        if (own->rank >= WholeAt(band, "lb_min_rank") && own->rank <= WholeAt(band, "lb_max_rank"))
            reward = band;
    Json reply{{"score", own->score}, {"rank", own->rank}, {"partition", own->board}, {"reward", reward}};
    if (IsShown(own->metadata))
        reply["meta"] = own->metadata;
    return reply;
}

} // namespace

// May be called again at any time: slots already there are ignored, so an announced event keeps
// its file even when the track's list has changed since. New rows start with a bare record, which
// the updates below fill in during the same call.
void ScheduleEvents(Database& database, const Live& live, int64_t now)
{
    for (const Slot slot : AnnouncedSlots(now))
    {
        std::string file;
        if (!slot.IsDaily())
        {
            const std::vector<std::string>& files = live.tracks.at(slot.track);
            // Goes one file further each week: a run from day 18 has turn 18 / 7 = 2, the next,
            // from day 25, has 3. The list must not be empty, as its length is the divisor.
            file = files[slot.Turn(files.size())];
        }
        database.Run(R"(INSERT OR IGNORE INTO events (id, file, record, ends) VALUES (?, ?, '{"data":{}}', ?))",
                     {slot.Id(), file, slot.End()});
    }
    // An edit reaches the events that have not ended; one whose file is gone stays as it was.
    for (const auto& [file, event] : live.events)
        database.Run("UPDATE events SET record = ?, highest_score = ? WHERE file = ? AND ends > ?",
                     {event.record.dump(), event.highestScore, file, now});
    // Dailies were scheduled without a file, so they get their common limit here.
    database.Run("UPDATE events SET highest_score = ? WHERE file = '' AND ends > ?", {live.highestDailyScore, now});
}

// Names the message that carries an event's prize. GetRankedReward finds out by this guid whether
// it was read, so the message must be stored under the same one.
std::string PrizeGuid(int64_t event)
{
    return "prize-" + std::to_string(event);
}

// All need a signed-in player, as the handlers look up standings by call.user.
Routes EventRoutes()
{
    return {
        {"/event/v1/ids/get", {Access::SignedIn, GetEvents}},
        {"/event/v1/hashes/valid", {Access::SignedIn, CheckHashes}},
        {"/event/v1/get_ranked_reward", {Access::SignedIn, GetRankedReward}},
        {"/event/submit_score", {Access::SignedIn, SubmitToEvent}},
        {"/leaderboards/post", {Access::SignedIn, SubmitToBoard}},
        {"/leaderboards/get", {Access::SignedIn, ReadBoard}},
    };
}

} // namespace Backend
