/*
 * Builds what players find in their inbox and carries letters from one player to another.
 * Announcements for everybody are put together anew for each request and not stored, while
 * messages for one player become rows of the messages table, so that they can be marked read.
 * Asking for the inbox therefore also writes: UserMessages first delivers the prizes and live
 * messages that are due, then selects what is unread and has not expired. Send adds to the same
 * table once it has reduced the words and checked the limits.
 */
#include "backend/Crypto.h"
#include "backend/Services.h"

#include <algorithm>

namespace Backend
{
namespace
{

constexpr int AnnouncementType = 5;
constexpr int EventFinishedType = 7;
constexpr int UserMessageType = 10;
constexpr int DismissableAction = 2;
constexpr int64_t MaxLetterLength = 250;          // characters, of what one player writes to another
constexpr int64_t MaxLettersADay = 5;             // that a player writes, to whomever
constexpr int64_t MaxWaitingLetters = 20;         // unread ones that a player keeps
constexpr int64_t MaxWaitingFromOne = 3;          // of them, by the same sender
constexpr int64_t PrizeSeconds = 10 * DaySeconds; // as long as the client keeps an ended event

Json MessageRecord(const std::string& guid, int64_t type, int64_t expires, const Json& data)
{
    return {{"guid", guid}, {"type", type}, {"expires", expires}, {"data", data}};
}

/// Once for each GUID, however often it is called.
void Deliver(const Call& call, int64_t user, const Json& message)
{
    // Rows that were read count here too, so a message does not come back after its player has
    // marked it. The column repeats the record's own expiry: queries go by the column, while the
    // client gets the record.
    call.database.Run(R"(
        INSERT INTO messages (user, guid, record, expires) SELECT ?1, ?2, ?3, ?4
        WHERE NOT EXISTS (SELECT 1 FROM messages WHERE user = ?1 AND guid = ?2))",
                      {user, TextAt(message, "guid"), message.dump(), WholeAt(message, "expires")});
}

// With 0 for the user this finds what is meant for no single player: ReadMessage takes a "user"
// only from 1, so the two kinds do not mix.
std::vector<Json> DueMessages(const Call& call, int64_t user)
{
    std::vector<Json> due;
    for (const Live::Message& message : call.live.messages)
        if (const auto since = message.ShownSince(call.Today()); since && message.user == user)
        {
            // Each showing of a repeating message needs a GUID of its own, or Deliver would store
            // the first and skip the others. "sale" becomes "live-sale-114" when it is shown from
            // day 114.
            const std::string showing = message.periodDays == 0 ? "" : "-" + std::to_string(*since);
            // Ends where the day after the last one begins: three days from day 114 are 114 to
            // 116, and the message expires at 117 * DaySeconds.
            Json record = MessageRecord("live-" + message.name + showing, message.type,
                                        (*since + message.days) * DaySeconds, message.data);
            if (const Json* words = message.In(call.language))
                record["localisation"] = Json::array({*words});
            due.push_back(std::move(record));
        }
    return due;
}

Json AppMessages(const Call& call)
{
    Json messages = DueMessages(call, 0);
    for (const Slot slot : AnnouncedSlots(call.now))
    {
        // Stays an empty object for weekly slots and for dailies that are not running at this
        // moment.
        Json data = Json::object();
        // The client takes the last daily that has a name for today's.
        if (slot.IsDaily() && slot.Runs(call.now))
            data["EventName"] = slot.track == NewPlayerDailyTrack ? "NUFDailyCarnage" : "DailyCarnage";
        Json message = MessageRecord("event-" + std::to_string(slot.Id()), AnnouncementType, slot.End(), data);
        message["event_id"] = slot.Id();
        messages.push_back(message);
    }
    return messages;
}

// Looks for events that ended less than PrizeSeconds ago and in which the player has a score.
// CROSS JOIN makes SQLite take events as the outer loop instead of choosing the order itself. The
// view standings lacks banned users and scores above the highest believed, so neither brings a
// prize.
void DeliverPrizes(const Call& call)
{
    for (const auto& row : call.database.Run(R"(
        SELECT id FROM events CROSS JOIN standings ON event = id AND user = ? WHERE ends <= ? AND ends > ?)",
                                             {call.user, call.now, call.now - PrizeSeconds}))
    {
        const Slot slot = Slot::OfId(row.Number(0));
        if (slot.IsDaily())
            continue;
        Json message = MessageRecord(PrizeGuid(slot.Id()), EventFinishedType, slot.End() + PrizeSeconds,
                                     Json{{"message_type_enum", "Event Rewards Ready To Collect"}});
        message["event_id"] = slot.Id();
        Deliver(call, call.user, message);
    }
}

// Delivery has to come before the query, so that a message that falls due now is already part of
// this answer.
Json UserMessages(const Call& call, const std::string& idName)
{
    DeliverPrizes(call);
    for (const Json& message : DueMessages(call, call.user))
        Deliver(call, call.user, message);

    Json messages = Json::array();
    // For a message without a sender, NULL NOT IN would be NULL once anybody is banned, and the
    // row would vanish; coalesce prevents that. The condition on the GUID holds back prizes that
    // were stored before their owner was banned.
    for (const auto& row : call.database.Run(R"(
        SELECT id, record FROM messages WHERE user = ?1 AND NOT read AND expires > ?2
        AND coalesce(sender, 0) NOT IN (SELECT user FROM banned)
        AND (guid NOT LIKE 'prize-%' OR ?1 NOT IN (SELECT user FROM banned)) ORDER BY id)",
                                             {call.user, call.now}))
    {
        messages.push_back(Json::parse(row.Text(1)));
        // The row's number does not exist yet when the record is written, so it is added on the
        // way out, under the name that the caller asks for.
        messages.back()[idName] = row.Number(0);
    }
    return messages;
}

Reply GetInbox(const Call& call)
{
    return Json{{"app", AppMessages(call)}, {"user", UserMessages(call, "id")}, {"alliance", Json::array()}};
}

// Announcements and the player's own messages share one list here, and the row's number is called
// "msg_id". MarkRead nevertheless takes it as "id".
Reply GetOldInbox(const Call& call)
{
    Json messages = AppMessages(call);
    for (const Json& message : UserMessages(call, "msg_id"))
        messages.push_back(message);
    return Json{{"messages", messages}};
}

// Matches only rows of the caller, so the number of somebody else's message is refused like one
// that does not exist. Marking a message twice succeeds, because a row that is already read still
// matches.
Reply MarkRead(const Call& call)
{
    if (!call.database.First("UPDATE messages SET read = 1 WHERE id = ? AND user = ? RETURNING id",
                             {WholeAt(call.arguments, "id", 1, MaxInt64, Error::MessagingInvalidMarkRead), call.user}))
        throw Refusal(Error::MessagingInvalidMarkRead, "No such message");
    return Json::object();
}

Reply MarkAllianceRead(const Call&)
{
    throw Refusal(Error::MessagingInvalidMarkRead, "There are no alliances");
}

/// Only the words are taken over: the client would obey a gift, a link or a support order from anybody. The sender's
/// name comes first, or a letter would read like one from the game.
Json PlainContent(const Call& call, const Json& content)
{
    Json plain{{"Call To Action", DismissableAction}};
    int64_t length = 0;
    for (const char* name : {"text", "Summary", "Detail"})
    {
        std::string text = TextOrEmptyAt(content, name);
        std::erase_if(text, [](char letter) { return letter == '<' || letter == '>'; });
        // Counts the three fields together, after the brackets are gone and before the sender's
        // name is added: 100, 50 and 100 characters pass, one more does not.
        length += LengthOf(text);
        plain[name] = text;
    }
    if (length > MaxLetterLength)
        throw Refusal(Error::InvalidArgsTypes, "A message has at most 250 characters");
    const std::string summary = plain["Summary"];
    plain["Summary"] = AliasOf(call, call.user) + (summary.empty() ? "" : ": " + summary);
    return plain;
}

void RequireRoomForLetter(const Call& call, int64_t recipient)
{
    if (call.database.Number("SELECT count(*) FROM messages WHERE sender = ? AND sent_day = ?",
                             {call.user, call.Today()}) >= MaxLettersADay)
        throw Refusal(Error::MessagingRecipientInvalid, "No more messages can be sent today");
    // The comparison gives 1 or 0, nullif turns the 0 into NULL, and count skips NULL. If senders
    // 7, 7, 9 and 7 wait and 7 writes again, the counts are 4 and 3, and the letter is refused for
    // the 3.
    const auto waiting = call.database.First(
        "SELECT count(*), count(nullif(sender = ?, 0)) FROM letters WHERE user = ? AND NOT read AND expires > ?",
        {call.user, recipient, call.now});
    // An aggregate without GROUP BY returns a row even when nothing matches, so there is always
    // one to read here.
    if (waiting->Number(0) >= MaxWaitingLetters || waiting->Number(1) >= MaxWaitingFromOne)
        throw Refusal(Error::MessagingRecipientInvalid, "That player has enough to read");
}

Reply Send(const Call& call, const std::string& expiryName, int64_t unitSeconds)
{
    RequireGoodStanding(call);
    const int64_t recipient = WholeAt(call.arguments, "user_id");
    const int64_t asked = WholeAt(call.arguments, expiryName, 0, MaxInt32) * unitSeconds;
    const int64_t longest = KeptDays * DaySeconds;
    // Zero stands for the longest time, and longer wishes are cut to it. An "expiry_mins" of 30
    // gives 30 * 60 = 1800 seconds.
    const int64_t expires = call.now + (asked == 0 ? longest : std::min(asked, longest));
    const Json content = PlainContent(call, ObjectAt(call.arguments, "content"));

    if (!call.database.First("SELECT 1 FROM users WHERE id = ?", {recipient}))
        throw Refusal(Error::MessagingRecipientNotExist, "No such player");
    RequireRoomForLetter(call, recipient);
    // With a random GUID the same words can be sent twice as two letters. The sender and the day
    // go into columns because RequireRoomForLetter counts by them.
    const std::string guid = "sent-" + RandomToken();
    call.database.Run("INSERT INTO messages (user, guid, record, expires, sender, sent_day) VALUES (?, ?, ?, ?, ?, ?)",
                      {recipient, guid, MessageRecord(guid, UserMessageType, expires, content).dump(), expires,
                       call.user, call.Today()});
    return Json::object();
}

Reply SendForMinutes(const Call& call)
{
    return Send(call, "expiry_mins", 60);
}

Reply SendForDays(const Call& call)
{
    return Send(call, "expiry_days", DaySeconds);
}

} // namespace

// Gateway finds these by the exact path and sets call.user before it runs a SignedIn handler,
// which the handlers here rely on.
Routes InboxRoutes()
{
    return {
        {"/inbox/v2/get", {Access::SignedIn, GetInbox}},
        {"/inbox/v2/set_read/user", {Access::SignedIn, MarkRead}},
        {"/inbox/v2/set_read/alliance", {Access::SignedIn, MarkAllianceRead}},
        {"/inbox/v2//send_message/user", {Access::SignedIn, SendForMinutes}}, // the client sends both slashes
        {"/inbox/get", {Access::SignedIn, GetOldInbox}},
        {"/inbox/set_message_read", {Access::SignedIn, MarkRead}},
        {"/inbox/user_send_user_message", {Access::SignedIn, SendForDays}},
    };
}

} // namespace Backend
