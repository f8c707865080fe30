#include "backend/Gateway.h"

#include "backend/Crypto.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <chrono>
#include <cstring>
#include <ctime>
#include <iostream>

namespace Backend
{
namespace
{

namespace fs = std::filesystem;

/// "1.10.2" as its numbers, as far as it has any.
std::array<unsigned, 4> VersionNumbers(std::string_view version)
{
    std::array<unsigned, 4> numbers{};
    const char* at = version.data();
    const char* end = at + version.size();
    for (unsigned& number : numbers)
    {
        at = std::from_chars(at, end, number).ptr;
        if (at == end || *at++ != '.')
            break;
    }
    return numbers;
}

bool IsQuoted(std::string_view raw, const std::string& expected)
{
    return EqualInConstantTime(raw, Json(expected).dump());
}

/// All but a player's save: that is large, stays as it came, and nobody looks into it.
Json ReadArguments(const std::map<std::string_view, std::string_view>& members)
{
    Json arguments = Json::object();
    for (const auto& [name, value] : members)
        if (name != "state" || !value.starts_with('{'))
            arguments[std::string(name)] = Json::parse(value);
    return arguments;
}

/// What others see is without the banned and without scores that nobody believes, for as long as this program runs:
/// whoever is banned no more is back with all they had.
void LeaveOut(Database& database, const std::vector<int64_t>& bannedUsers)
{
    database.Run("PRAGMA temp_store = MEMORY");
    database.Run("CREATE TEMP TABLE banned (user INTEGER PRIMARY KEY)");
    database.Run(R"(
        CREATE TEMP VIEW standings AS SELECT scores.* FROM scores JOIN events ON id = event
        WHERE score <= highest_score AND user NOT IN (SELECT user FROM banned))");
    database.Run("CREATE TEMP VIEW letters AS SELECT * FROM messages WHERE sender NOT IN (SELECT user FROM banned)");
    for (const int64_t user : bannedUsers)
        database.Run("INSERT OR IGNORE INTO banned VALUES (?)", {user});
}

/// A turn's work. Who comes next should not have to wait for long, and commits should not become many.
constexpr std::chrono::milliseconds LongestTurn{20};

constexpr const char* DatabaseEndings[] = {"", "-wal", "-shm"};

constexpr const char* DamagedEnding = ".damaged"; // then a number, if there are more

/// Earlier versions let everybody on the machine read it, and SQLite gives its helpers the same rights. What was set
/// aside holds as much as the one in use.
void HideFromOthers(const std::string& database)
{
    std::error_code ignored;
    const auto hide = [&](const fs::path& file) {
        fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
    };
    for (const char* ending : DatabaseEndings)
        hide(database + ending);
    const fs::path whole = fs::absolute(database);
    const std::string damaged = whole.filename().string() + DamagedEnding;
    for (fs::directory_iterator at(whole.parent_path(), ignored), end; at != end; at.increment(ignored))
        if (at->path().filename().string().starts_with(damaged))
            hide(at->path());
}

/// Under a name that nothing has. Returns it.
std::string SetAside(const std::string& database)
{
    const std::string damaged = database + DamagedEnding;
    std::string name = damaged;
    const auto isTaken = [&](const char* ending) { return fs::exists(name + ending); };
    for (int number = 2; std::ranges::any_of(DatabaseEndings, isTaken); ++number)
        name = damaged + std::to_string(number);
    for (const char* ending : DatabaseEndings)
        if (fs::exists(database + ending))
            fs::rename(database + ending, name + ending);
    return name;
}

} // namespace

Gateway::Gateway(Settings settings) : m_settings(std::move(settings)), m_live(m_settings.live, m_settings.bundles)
{
    if (m_settings.key.empty() || m_settings.secret.empty())
        throw std::runtime_error("The backend needs a key and a secret");
    if (m_settings.database.empty())
        throw std::runtime_error("The backend needs a file for its database");
    if (!m_settings.clock)
        m_settings.clock = [] { return int64_t{std::time(nullptr)}; };
    if (!m_settings.log)
        m_settings.log = [](const std::string& line) { std::cerr << line << '\n'; };
    for (const auto routes :
         {AccountRoutes, ConfigRoutes, EventRoutes, InboxRoutes, PollRoutes, RecordRoutes, SaveRoutes})
        m_routes.merge(routes());
    OpenDatabase();
    LeaveOut(*m_database, m_live.bannedUsers);
}

void Gateway::OpenDatabase()
{
    HideFromOthers(m_settings.database);
    if (!m_settings.embedded)
    {
        m_database.emplace(m_settings.database);
        return;
    }
    try
    {
        m_database.emplace(m_settings.database);
        m_database->CheckForDamage();
    }
    catch (const DatabaseFailure& failure)
    {
        if (failure.mayPass)
            throw;
        m_database.reset();
        const std::string name = SetAside(m_settings.database);
        m_settings.log(std::string(failure.what()) + "; it is set aside as " + name + " and begun anew");
        m_database.emplace(m_settings.database);
    }
}

std::string Gateway::Post(std::string_view path, std::string_view body, std::string_view language,
                          std::string_view host)
{
    try
    {
        return Answer({{path, Open(body), language, host}}).front();
    }
    catch (const Refusal& refusal)
    {
        return ErrorText(refusal.code, refusal.what());
    }
}

std::vector<std::string> Gateway::Answer(const std::vector<Question>& questions)
{
    std::vector<std::string> answers;
    try
    {
        m_database->Run("BEGIN IMMEDIATE");
        if (const int64_t now = m_settings.clock(); m_day != now / DaySeconds)
            BeginDay(now);
        const auto end = std::chrono::steady_clock::now() + LongestTurn;
        for (const Question& question : questions)
        {
            answers.push_back(AnswerOne(question));
            if (std::chrono::steady_clock::now() >= end)
                break;
        }
        m_database->Run("COMMIT");
    }
    catch (const std::exception& failure)
    {
        m_database->RollBack();
        m_day.reset();
        m_settings.log(std::string("Nothing could be stored: ") + failure.what());
        answers.assign(questions.size(), ErrorText(Error::InternalError, "The backend failed"));
    }
    return answers;
}

std::string Gateway::AnswerOne(const Question& question)
{
    const auto refuse = [this](Error code, const std::string& reason) {
        m_database->Run("ROLLBACK TO question");
        return ErrorText(code, reason);
    };
    m_database->Run("SAVEPOINT question");
    std::string answer;
    try
    {
        answer = Serve(question).text;
    }
    catch (const Refusal& refusal)
    {
        answer = refuse(refusal.code, refusal.what());
    }
    catch (const std::exception& failure)
    {
        m_settings.log(std::string("A request failed: ") + failure.what());
        answer = refuse(Error::InternalError, "The backend failed");
    }
    m_database->Run("RELEASE question");
    return answer;
}

const std::string* Gateway::Bundle(std::string_view path) const
{
    for (const auto& [resource, bytes] : m_live.bundles)
        if (path == "/bundles/" + resource + std::string(BundleEnding))
            return &bytes;
    return nullptr;
}

std::string_view Gateway::Open(std::string_view body) const
{
    // The JSON reader would take a zero byte for the end.
    if (body.size() > MaxBodyBytes || body.find('\0') != std::string_view::npos || !Json::accept(body))
        throw Refusal(Error::BadRequest, "Not JSON of at most 80 KiB");
    auto envelope = RawMembers(body);
    const std::string_view message = envelope["msg"];
    if (!message.starts_with('{') || !IsQuoted(envelope["key"], m_settings.key) ||
        !IsQuoted(envelope["hash"], Signature(m_settings.secret, message)) || envelope.size() != 3)
        throw Refusal(Error::BadRequest, "Not a message with a good key and hash");
    return message;
}

Reply Gateway::Serve(const Question& question)
{
    const auto members = RawMembers(question.message);
    const Json arguments = ReadArguments(members);
    if (VersionNumbers(TextAt(arguments, "app_version")) < VersionNumbers(m_live.minimumVersion))
        throw Refusal(Error::OldAppVersion, "This version of the game is too old");
    const auto route = m_routes.find(question.path);
    if (route == m_routes.end())
        throw Refusal(Error::BadRequest, "No such path");

    Call call{m_settings, m_live,    *m_database,       m_settings.clock(),
              members,    arguments, question.language, AddressFor(question.host)};
    if (route->second.access == Access::SignedIn)
        call.user = UserOfSession(call);
    return route->second.serve(call);
}

/// Without a setting, players stay where they have found the backend. Beyond this machine that is always encrypted, if
/// only as far as a proxy.
std::string Gateway::AddressFor(std::string_view host) const
{
    if (!m_settings.address.empty())
        return m_settings.address;
    const std::string own = m_settings.host + ":" + std::to_string(m_settings.port);
    const auto isOdd = [](unsigned char c) { return !std::isalnum(c) && !std::strchr("-.:", c); };
    if (host.empty() || std::ranges::any_of(host, isOdd))
        host = own;
    const bool isLocal = host.starts_with("127.") || host.starts_with("localhost");
    return (isLocal && m_settings.certificate.empty() ? "http://" : "https://") + std::string(host);
}

/// What ended goes a month after it, counted to the last day before this one on which somebody played: a game that
/// starts once with a date far ahead would lose the scores of the running week.
void Gateway::BeginDay(int64_t now)
{
    const int64_t today = now / DaySeconds;
    Database& database = *m_database;
    const int64_t dayBefore = database.Number("SELECT coalesce(max(day), 0) FROM sessions WHERE day < ?", {today});
    const int64_t longAgo = (dayBefore - KeptDays) * DaySeconds;
    database.Run("DELETE FROM sessions WHERE day < ?", {today - KeptDays});
    database.Run("DELETE FROM scores WHERE event IN (SELECT id FROM events WHERE ends < ?)", {longAgo});
    database.Run("DELETE FROM events WHERE ends < ?", {longAgo});
    database.Run("DELETE FROM messages WHERE expires < ?", {longAgo});
    database.Run("DELETE FROM votes WHERE poll < ?", {longAgo / DaySeconds - WeekDays});
    database.Run("DELETE FROM rewards WHERE awarded < ?", {longAgo});
    ScheduleEvents(database, m_live, now);
    m_day = today;
}

std::string ErrorText(Error code, const std::string& reason)
{
    return Json{{"error", {{"code", static_cast<int>(code)}, {"message", reason}}}}.dump();
}

} // namespace Backend
