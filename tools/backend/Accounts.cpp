/*
 * Keeps player accounts, the logins that lead to them and their sessions, and answers the requests
 * listed in AccountRoutes(). A request's token is first turned into a checked Login; OwnerOf()
 * then finds its user, and depending on the request an account is opened, a login bound or a
 * session started. Refusals are thrown as Refusal with the error code of the calling request.
 * Login tokens and session ids go into the database only as hashes, so the plain text can be
 * returned only while the request that holds it is being answered.
 */
#include "backend/Crypto.h"
#include "backend/Names.h"
#include "backend/Services.h"

namespace Backend
{
namespace
{

// OwnerOf() has this same word written into its SQL, so the two must change together.
constexpr char AnonymousKind[] = "guid";

/// A login whose token has been found good.
struct Login
{
    std::string kind;
    std::string name;
    std::string token;
};

// The name is derived from the token, so the same token always leads to the same login. The
// "name:" prefix makes it differ from the stored token hash, which is taken from the bare token.
Login AnonymousLogin(const std::string& token)
{
    return {AnonymousKind, Sha256("name:" + token).substr(0, 32), token};
}

Login CheckedLogin(const Call& call, const std::string& kind, const std::string& token, Error error)
{
    if (kind == AnonymousKind)
    {
        // Exactly 32 lowercase hexadecimal digits; capitals or another length are refused.
        if (token.size() == 32 && token.find_first_not_of("0123456789abcdef") == std::string::npos)
            return AnonymousLogin(token);
    }
    else if (call.settings.checkToken)
    {
        // The name comes from the checker, not from the caller. Without a checker, or when it
        // gives no name, control falls through to the refusal below.
        if (const auto name = call.settings.checkToken(kind, token))
            return {kind, *name, token};
    }
    throw Refusal(error, "The token is not accepted");
}

Login GivenLogin(const Call& call, Error error)
{
    const Json& login = ObjectAt(call.arguments, "login");
    return CheckedLogin(call, TextAt(login, "type"), TextAt(login, "token"), error);
}

Login PlatformLogin(const Call& call, Error error)
{
    const Json& payload = ObjectAt(call.arguments, "payload");
    const Login login = CheckedLogin(call, "corvane", TextAt(payload, "gamerAccessToken"), error);
    // A good token is not enough: the profile the caller claims must be the one the token belongs
    // to.
    if (login.name != TextAt(payload, "gamerProfileId"))
        throw Refusal(error, "The token is not accepted");
    return login;
}

std::optional<int64_t> OwnerOf(const Call& call, const Login& login)
{
    // Other kinds change their tokens, and their checker has spoken.
    const auto row = call.database.First(
        "SELECT user FROM logins WHERE kind = ? AND name = ? AND (kind != 'guid' OR token_hash = ?)",
        {login.kind, login.name, Sha256(login.token)});
    return row ? std::optional(row->Number(0)) : std::nullopt;
}

void AddLogin(const Call& call, int64_t user, const Login& login, bool primary)
{
    // The values go in by position, so they must follow the order of the table's columns. A row
    // that clashes on a unique key is replaced.
    call.database.Run("INSERT OR REPLACE INTO logins VALUES (?, ?, ?, ?, ?)",
                      {login.kind, login.name, user, Sha256(login.token), int64_t{primary}});
}

/// Follows from the login, so that whoever comes back after the database was lost has the same again: live content
/// names players by it, to ban them or to write to them. The game keeps it in 31 bits.
int64_t FreeNumber(const Call& call, const Login& login)
{
    // Eight hexadecimal digits give 32 bits; the remainder plus one brings them into 1 to
    // MaxInt32, so 0 is never handed out.
    int64_t number = std::stoll(Sha256(login.kind + ":" + login.name).substr(0, 8), nullptr, 16) % MaxInt32 + 1;
    // A number already taken moves on to the next, and MaxInt32 wraps round to 1.
    while (call.database.First("SELECT 1 FROM users WHERE id = ?", {number}))
        number = number % MaxInt32 + 1;
    return number;
}

/// Until they choose one.
std::string FirstAlias(int64_t user)
{
    // Takes the last four digits without leading zeros: 1234567 becomes Survivor4567 and 10007
    // becomes Survivor7. Several users can share one.
    return "Survivor" + std::to_string(user % 10'000);
}

int64_t OpenAccount(const Call& call, const Login& login)
{
    const int64_t user = FreeNumber(call, login);
    call.database.Run("INSERT INTO users (id, alias) VALUES (?, ?)", {user, FirstAlias(user)});
    // The login that opens an account is its primary one until Upgrade() names another.
    AddLogin(call, user, login, true);
    return user;
}

/// Only the token that the caller has shown can be given back: no other is known.
Json UserRecord(const Call& call, int64_t user, const Login& shown)
{
    // An explicit array, so that a user without logins gets an empty list and not null.
    Json services = Json::array();
    for (const auto& row : call.database.Run("SELECT kind, name, is_primary FROM logins WHERE user = ?", {user}))
    {
        Json service{{"type", row.Text(0)}, {"id", row.Text(1)}};
        // Kind and name are compared together, since two kinds may use the same name.
        if (row.Text(0) == shown.kind && row.Text(1) == shown.name)
            service["token"] = shown.token;
        if (row.Number(2) != 0)
            service["primary"] = true;
        services.push_back(service);
    }
    return {
        {"id", user}, {"name", "user" + std::to_string(user)}, {"alias", AliasOf(call, user)}, {"services", services}};
}

Json OpenSession(const Call& call, int64_t user, const Login& login)
{
    // The plain session id leaves in this reply only; UserOfSession() hashes what it is given to
    // find the row again.
    const std::string session = RandomToken();
    call.database.Run("INSERT INTO sessions VALUES (?, ?, ?)", {Sha256(session), user, call.Today()});
    return {{"user", UserRecord(call, user, login)}, {"session_id", session}};
}

// Creating twice with the same login returns the account that is already there. No session is
// opened here, that takes a sign-in.
Reply CreateWith(const Call& call, const Login& login)
{
    const auto owner = OwnerOf(call, login);
    return Json{{"user", UserRecord(call, owner ? *owner : OpenAccount(call, login), login)}};
}

Reply SignInWith(const Call& call, const Login& login)
{
    auto owner = OwnerOf(call, login);
    // A database that was lost, or restored from an earlier day, must not lock out whom it does not know.
    if (!owner && login.kind == AnonymousKind)
        owner = OpenAccount(call, login);
    // Only anonymous logins get a new account on signing in; the other kinds must have been
    // created or bound before.
    if (!owner)
        throw Refusal(Error::LoginFailed, "No such account");
    return Json{{"login", OpenSession(call, *owner, login)}};
}

Login Bind(const Call& call, Error error)
{
    const Login login = GivenLogin(call, error);
    const auto owner = OwnerOf(call, login);
    // A login that belongs to someone else is refused, while one that is already the caller's
    // passes and is not added a second time.
    if (login.kind == AnonymousKind || (owner && *owner != call.user))
        throw Refusal(error, "This login cannot be added to the account");
    if (!owner)
        AddLogin(call, call.user, login, false);
    return login;
}

Reply Create(const Call& call)
{
    // An anonymous player's token is made here and whatever they sent is ignored. They learn it
    // from the user record in the reply, and it must have the form CheckedLogin() accepts, or they
    // could not sign in with it.
    const bool anonymous = TextAt(ObjectAt(call.arguments, "login"), "type") == AnonymousKind;
    return CreateWith(call, anonymous ? AnonymousLogin(RandomToken()) : GivenLogin(call, Error::CreateAccountFailed));
}

Reply SignIn(const Call& call)
{
    return SignInWith(call, GivenLogin(call, Error::LoginFailed));
}

Reply CreateOnPlatform(const Call& call)
{
    return CreateWith(call, PlatformLogin(call, Error::CreateAccountFailed));
}

Reply SignInOnPlatform(const Call& call)
{
    return SignInWith(call, PlatformLogin(call, Error::LoginFailed));
}

Reply Upgrade(const Call& call)
{
    // Bind() comes first, so that the login has a row for the update to mark.
    const Login login = Bind(call, Error::UpgradeAccountFailed);
    // The comparison yields 1 for this login and 0 for the user's others, so one statement both
    // sets the new primary and clears the old.
    call.database.Run("UPDATE logins SET is_primary = (kind = ? AND name = ?) WHERE user = ?",
                      {login.kind, login.name, call.user});
    return Json{{"login", OpenSession(call, call.user, login)}};
}

Reply Attach(const Call& call)
{
    // Bind() is evaluated before OpenSession() runs, so a refused login opens no session. Unlike
    // Upgrade(), this leaves the primary login as it was.
    return Json{{"bind", OpenSession(call, call.user, Bind(call, Error::BindFailed))}};
}

Reply SetAlias(const Call& call)
{
    const std::string alias = TextAt(call.arguments, "alias");
    // Checked before the update, so a refused alias leaves the old one in place.
    if (!IsGoodName(alias))
        throw Refusal(Error::InvalidArgsTypes,
                      "An alias has 1 to 20 characters, none of them markup or unseen, and is not the game's");
    call.database.Run("UPDATE users SET alias = ? WHERE id = ?", {alias, call.user});
    return Json{{"alias", alias}};
}

Reply ListFriends(const Call&)
{
    return Json{{"friends", Json::array()}};
}

Reply DropDevice(const Call&)
{
    // Nothing is stored; the caller just gets an empty object as its answer.
    return Json::object();
}

} // namespace

int64_t UserOfSession(const Call& call)
{
    const std::string hash = Sha256(TextOrEmptyAt(call.arguments, "session_id"));
    const auto session = call.database.First("SELECT user, day FROM sessions WHERE hash = ?", {hash});
    if (!session)
        throw Refusal(Error::InvalidSession, "No such session");
    // The day is written only when it has changed, so a session costs at most one write a day
    // however many requests it makes.
    if (session->Number(1) != call.Today())
        call.database.Run("UPDATE sessions SET day = ? WHERE hash = ?", {call.Today(), hash});
    return session->Number(0);
}

std::string AliasOf(const Call& call, int64_t user)
{
    // The user must exist: value() throws when no row is found.
    return ShownAlias(call.database.First("SELECT alias FROM users WHERE id = ?", {user}).value().Text(0), user);
}

std::string ShownAlias(const std::string& alias, int64_t user)
{
    // The rule is applied again on reading, so a stored alias that does not pass it is replaced in
    // what is shown, while its row stays untouched.
    return IsGoodName(alias) ? alias : FirstAlias(user);
}

void RequireGoodStanding(const Call& call)
{
    if (call.database.First("SELECT 1 FROM banned WHERE user = ?", {call.user}))
        throw Refusal(Error::UserBanned, "This player is banned");
}

Routes AccountRoutes()
{
    // Handlers that read call.user, such as Upgrade, Attach and SetAlias, are listed as SignedIn;
    // a new one that reads it needs the same. Both versions of the platform paths share their
    // handlers.
    return {
        {"/user/login/create", {Access::Anyone, Create}},
        {"/user/login/login", {Access::Anyone, SignIn}},
        {"/user/v1/create", {Access::Anyone, CreateOnPlatform}},
        {"/user/v2/create", {Access::Anyone, CreateOnPlatform}},
        {"/user/v1/login", {Access::Anyone, SignInOnPlatform}},
        {"/user/v2/login", {Access::Anyone, SignInOnPlatform}},
        {"/user/login/upgrade", {Access::SignedIn, Upgrade}},
        {"/user/login/attach", {Access::SignedIn, Attach}},
        {"/user/login/friendslist", {Access::SignedIn, ListFriends}},
        {"/user/alias", {Access::SignedIn, SetAlias}},
        {"/device/set", {Access::SignedIn, DropDevice}},
        {"/device/register/apn", {Access::SignedIn, DropDevice}},
    };
}

} // namespace Backend
