/*
 * Keeps rewards and blobs as database rows of the signed-in user. A reward is created under a
 * random guid and later collected by it, after which it counts as claimed. A blob is only an id
 * and a type, and its path is derived from the id. Before a row of either kind is added,
 * RequireRoom checks the user's count, and blobs are listed and deleted from the same selection,
 * OwnBlobs.
 */
#include "backend/Crypto.h"
#include "backend/Services.h"

#include <algorithm>

// Rewards and blobs: records that a player keeps for themselves. No file stands behind a blob.
namespace Backend
{
namespace
{

// The query must take the user as its one parameter. It runs before the insert, so a user who
// already holds MaxRecordsPerUser is refused.
void RequireRoom(const Call& call, Database::Sql count)
{
    if (call.database.Number(count, {call.user}) >= MaxRecordsPerUser)
        throw Refusal(Error::BadRequest, "Too many records");
}

Reply CreateReward(const Call& call)
{
    const Json& reward = ObjectAt(call.arguments, "reward");
    if (WholeAt(reward, "user") != call.user)
        throw Refusal(Error::RewardNotValid, "Rewards can be made only for oneself");
    // The data may be any JSON: a string is taken as it is, anything else as its text, so {"a":1}
    // becomes a string of seven characters.
    const Json given = reward.value("data", Json(""));
    const std::string data = PublicText(given.is_string() ? given.get<std::string>() : given.dump());
    RequireRoom(call, "SELECT count(*) FROM rewards WHERE user = ?");

    const std::string guid = RandomToken();
    const Json item{{"type", WholeAt(reward, "item")}, {"amount", WholeAt(reward, "amount")}, {"data", data}};
    const Json record{{"guid", guid}, {"items", Json::array({item})}};
    // NULL marks the reward as not collected yet; AwardReward puts the time there.
    call.database.Run("INSERT INTO rewards VALUES (?, ?, ?, NULL)", {guid, call.user, record.dump()});
    return Json{{"guid", guid}};
}

Reply AwardReward(const Call& call)
{
    const std::string guid = TextAt(call.arguments, "guid");
    // Another user's guid finds no row and is answered like an unknown one. The second column is 1
    // once the reward has been collected.
    const auto reward = call.database.First("SELECT record, awarded NOT NULL FROM rewards WHERE guid = ? AND user = ?",
                                            {guid, call.user});
    if (!reward)
        throw Refusal(Error::RewardNotValid, "No such reward");
    if (reward->Number(1) != 0)
        throw Refusal(Error::RewardAlreadyClaimed, "The reward has been collected");
    call.database.Run("UPDATE rewards SET awarded = ? WHERE guid = ?", {call.now, guid});
    return Reply(reward->Text(0));
}

Json BlobRecord(int64_t id)
{
    return {{"path", "blobs/" + std::to_string(id)}, {"id", id}};
}

/// Without a type, all of them.
std::vector<int64_t> OwnBlobs(const Call& call)
{
    std::vector<int64_t> ids;
    // A given type equals only the rows of that type, while an empty one equals the '' in the list
    // for each row.
    for (const auto& row : call.database.Run("SELECT id FROM blobs WHERE user = ?1 AND ?2 IN ('', type) ORDER BY id",
                                             {call.user, TextOrEmptyAt(call.arguments, "type")}))
        ids.push_back(row.Number(0));
    return ids;
}

Reply CreateBlob(const Call& call)
{
    RequireRoom(call, "SELECT count(*) FROM blobs WHERE user = ?");
    return BlobRecord(call.database.Number("INSERT INTO blobs (user, type) VALUES (?, ?) RETURNING id",
                                           {call.user, PublicText(TextAt(call.arguments, "type"))}));
}

Reply ListBlobs(const Call& call)
{
    Json blobs = Json::array();
    for (const int64_t id : OwnBlobs(call))
        blobs.push_back(BlobRecord(id));
    return Json{{"blobs", blobs}};
}

Reply DeleteBlobs(const Call& call)
{
    const Json& arguments = call.arguments;
    const std::vector<int64_t> own = OwnBlobs(call);
    const auto kept = arguments.contains("excluded_ids") ? WholesAt(arguments, "excluded_ids") : std::vector<int64_t>{};
    // Without "ids" the user's own blobs go, except the excluded: of 4, 7 and 9 with 7 excluded, 4
    // and 9 are deleted. An id that is not among them is refused even if it is excluded. A given
    // type narrows the own blobs, so an id of another type is refused too.
    for (const int64_t id : arguments.contains("ids") ? WholesAt(arguments, "ids") : own)
    {
        if (std::ranges::count(own, id) == 0)
            throw Refusal(Error::BadRequest, "No such blob");
        // An id listed twice is no error: own was read before the loop, and the second DELETE
        // finds no row.
        if (std::ranges::count(kept, id) == 0)
            call.database.Run("DELETE FROM blobs WHERE id = ?", {id});
    }
    return Json::object();
}

Reply SignInToStorage(const Call&)
{
    throw Refusal(Error::AWSError, "There is no file storage");
}

} // namespace

Routes RecordRoutes()
{
    return {
        {"/reward/create", {Access::SignedIn, CreateReward}}, {"/reward/award", {Access::SignedIn, AwardReward}},
        {"/blob/get_new", {Access::SignedIn, CreateBlob}},    {"/blob/get", {Access::SignedIn, ListBlobs}},
        {"/blob/delete", {Access::SignedIn, DeleteBlobs}},    {"/aws/login", {Access::SignedIn, SignInToStorage}},
    };
}

} // namespace Backend
