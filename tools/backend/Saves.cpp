/*
 * Stores a player's save, and the public state that anyone may read. Each stored save gets a fresh
 * random version, and an update has to name the version it replaces; otherwise nothing is written
 * and the stored save comes back as a conflict. The save's data is handled as raw text on its way
 * in and out.
 */
#include "backend/Crypto.h"
#include "backend/Services.h"

// A save is kept and returned byte for byte: its numbers stay exact, and the client can recognise its own.
namespace Backend
{
namespace
{

// Joined by hand, because a Json would write the data anew. The version goes in unescaped, so it
// must hold no quote or backslash.
Reply SaveReply(const std::string& member, const Database::Row& save)
{
    return Reply("{\"" + member + R"(":{"version":")" + save.Text(0) + R"(","data":)" + save.Text(1) + "}}");
}

/// With the member's name for it, if there is one.
std::optional<Reply> StoredSave(const Call& call, const std::string& member)
{
    const auto save = call.database.First("SELECT version, data FROM saves WHERE user = ?", {call.user});
    return save ? std::optional(SaveReply(member, *save)) : std::nullopt;
}

Reply LoadSave(const Call& call)
{
    return StoredSave(call, "state").value_or(Json{{"state", Json::object()}});
}

Reply StoreSave(const Call& call)
{
    const auto given = call.members.find("state");
    if (given == call.members.end() || !given->second.starts_with('{'))
        throw Refusal(Error::InvalidArgsTypes, "There is no state");
    auto state = RawMembers(given->second);
    const std::string_view data = state["data"];
    if (!data.starts_with('{'))
        throw Refusal(Error::UserStateNoData, "The state has no data");
    if (data.size() > MaxSaveBytes)
        throw Refusal(Error::UserStateTooBig, "The state is larger than 64 KiB");

    const auto stored = call.database.First("SELECT version FROM saves WHERE user = ?", {call.user});
    // The version sent is still raw JSON with its quotes, so dump() quotes the stored one before
    // they are compared: ab12 becomes "ab12". Without a stored save any version will do.
    if (stored && state["version"] != Json(stored->Text(0)).dump())
        return StoredSave(call, "conflict").value();
    const std::string version = RandomToken();
    call.database.Run("INSERT OR REPLACE INTO saves VALUES (?, ?, ?)", {call.user, version, std::string(data)});
    return Json{{"state", {{"version", version}}}};
}

Reply SetPublicState(const Call& call)
{
    call.database.Run("UPDATE users SET public_state = ? WHERE id = ?",
                      {PublicText(TextAt(call.arguments, "state")), call.user});
    return Json::object();
}

Reply GetPublicStates(const Call& call)
{
    Json states = Json::array();
    // Users who are unknown or have no public state are left out, so the reply can be shorter than
    // the list asked for.
    for (const int64_t user : WholesAt(call.arguments, "users"))
        if (const auto row =
                call.database.First("SELECT public_state FROM users WHERE id = ? AND public_state NOT NULL", {user});
            row && IsPublicText(row->Text(0)))
            states.push_back({{"id", user}, {"state", row->Text(0)}});
    return Json{{"states", states}};
}

} // namespace

// Update and resolve share StoreSave: a client settles a conflict by sending a state with the
// version that the conflict named.
Routes SaveRoutes()
{
    return {
        {"/user/state/load", {Access::SignedIn, LoadSave}},
        {"/user/state/update", {Access::SignedIn, StoreSave}},
        {"/user/state/resolve", {Access::SignedIn, StoreSave}},
        {"/public/user/state/update", {Access::SignedIn, SetPublicState}},
        {"/public/user/state/get", {Access::Anyone, GetPublicStates}},
    };
}

} // namespace Backend
