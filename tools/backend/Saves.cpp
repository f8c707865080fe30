#include "backend/Crypto.h"
#include "backend/Services.h"

// A save is kept and returned byte for byte: its numbers stay exact, and the client can recognise its own.
namespace Backend
{
namespace
{

constexpr size_t MaxSaveBytes = 512 * 1024;

std::optional<Database::Row> StoredSave(const Call& call)
{
    return call.database.First("SELECT version, data FROM saves WHERE user = ?", {call.user});
}

Reply SaveReply(const std::string& member, const Database::Row& save)
{
    return Reply("{\"" + member + R"(":{"version":")" + save.Text(0) + R"(","data":)" + save.Text(1) + "}}");
}

Reply LoadSave(const Call& call)
{
    if (const auto save = StoredSave(call))
        return SaveReply("state", *save);
    return Json{{"state", Json::object()}};
}

Reply StoreSave(const Call& call)
{
    const std::string basedOn = TextOrEmptyAt(ObjectAt(call.arguments, "state"), "version");
    const std::string_view state = RawMembers(call.text)["state"];
    const std::string_view data = state.empty() ? state : RawMembers(state)["data"];
    if (!data.starts_with('{'))
        throw Refusal(Error::UserStateNoData, "The state has no data");
    if (data.size() > MaxSaveBytes)
        throw Refusal(Error::UserStateTooBig, "The state is larger than 512 KiB");

    if (const auto save = StoredSave(call); save && save->Text(0) != basedOn)
        return SaveReply("conflict", *save);
    const std::string version = RandomToken();
    call.database.Run("INSERT OR REPLACE INTO saves VALUES (?, ?, ?)", {call.user, version, std::string(data)});
    return Json{{"state", {{"version", version}}}};
}

Reply SetPublicState(const Call& call)
{
    call.database.Run("UPDATE users SET public_state = ? WHERE id = ?", {TextAt(call.arguments, "state"), call.user});
    return Json::object();
}

Reply GetPublicStates(const Call& call)
{
    Json states = Json::array();
    for (const int64_t user : WholesAt(call.arguments, "users"))
        if (const auto row =
                call.database.First("SELECT public_state FROM users WHERE id = ? AND public_state NOT NULL", {user}))
            states.push_back({{"id", user}, {"state", row->Text(0)}});
    return Json{{"states", states}};
}

} // namespace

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
