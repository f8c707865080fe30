// What a shared backend with many players can take, beside what SQLite takes without one.

#include "BackendClient.h"
#include "Stopwatch.h"
#include "Target.h"

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "backend/Server.h"
#include "support/Folders.h"

#include <cstdio>
#include <ctime>
#include <nlohmann/json.hpp>
#include <random>
#include <thread>

using Backend::Database;
using Clock = std::chrono::steady_clock;

namespace
{

constexpr int Players = 100'000;
constexpr int PlayersOnABoard = 100;
constexpr int Connections = 16;
constexpr size_t SaveBytes = 20'000;
constexpr std::chrono::milliseconds Round{500};
constexpr int Rounds = 15;
constexpr std::chrono::seconds HalfLoad{5};

std::string SessionOf(int player)
{
    return "session" + std::to_string(player);
}

std::string MakeSave()
{
    std::string save = "{";
    for (int entry = 100'000; save.size() < SaveBytes; ++entry)
        save += "\"entry" + std::to_string(entry) + "\":" + std::to_string(entry * 7) + ",";
    save.back() = '}';
    return save;
}

int64_t RunningEvent()
{
    return Backend::Slot::RunningAt(std::time(nullptr), Backend::FirstWeeklyTrack).Id();
}

/// Each has an account, a session, a save and a place on a board.
void AddPlayers(const std::filesystem::path& file, const std::string& save)
{
    Database database(file);
    const int64_t event = RunningEvent(), today = std::time(nullptr) / Backend::DaySeconds;
    database.Run("PRAGMA synchronous = OFF");
    for (int player = 1; player <= Players; ++player)
    {
        if (player % 1000 == 1)
            database.Run("BEGIN");
        const std::string name = std::to_string(player);
        database.Run("INSERT INTO users (id, alias) VALUES (?, ?)", {int64_t{player}, "Survivor" + name});
        database.Run("INSERT INTO logins VALUES ('guid', ?, ?, ?, 1)", {name, int64_t{player}, Backend::Sha256(name)});
        database.Run("INSERT INTO sessions VALUES (?, ?, ?)",
                     {Backend::Sha256(SessionOf(player)), int64_t{player}, today});
        database.Run("INSERT INTO saves VALUES (?, 'first', ?)", {int64_t{player}, save});
        database.Run("INSERT INTO scores VALUES (?, ?, ?, ?, ?, '')",
                     {event, int64_t{player}, int64_t{player / PlayersOnABoard + 1}, int64_t{player * 31 % 5000},
                      int64_t{player}});
        if (player % 1000 == 0)
            database.Run("COMMIT");
    }
}

/// Commits a second, one save each.
double MeasureSqlite(Database& database, const std::string& save)
{
    std::mt19937 random(1);
    int count = 0;
    const auto start = Clock::now();
    for (; Clock::now() < start + Round; ++count)
    {
        database.Run("BEGIN IMMEDIATE");
        database.Run("INSERT OR REPLACE INTO saves VALUES (?, ?, ?)",
                     {static_cast<int64_t>(random() % Players + 1), std::to_string(count), save});
        database.Run("COMMIT");
    }
    return count / std::chrono::duration<double>(Clock::now() - start).count();
}

/// Players who take turns on one connection.
class Group
{
public:
    Group(const Backend::Server& server, const Backend::Settings& settings, int index, const std::string& save)
        : m_save(save), m_index(index), m_random(static_cast<unsigned>(index)),
          m_client(server.Port(), settings.key, settings.secret)
    {}

    void Save()
    {
        const int player = NextPlayer();
        std::string& version = m_versions.try_emplace(player, "first").first->second;
        const auto reply =
            Ask(player, "/user/state/update", R"("state":{"version":")" + version + R"(","data":)" + m_save + "}");
        version = reply.at("state").at("version");
    }
    void ReadBoard()
    {
        static const std::string board = "event_" + std::to_string(RunningEvent());
        Ask(NextPlayer(), "/leaderboards/get",
            R"("leaderboards":{"name":")" + board + R"(","type":"all_top","max_results":50})")
            .at("leaderboard")
            .at(49);
    }

private:
    /// Those of different groups are different.
    int NextPlayer() { return static_cast<int>(m_random() % (Players / Connections)) * Connections + m_index + 1; }
    nlohmann::json Ask(int player, const std::string& path, const std::string& arguments)
    {
        return nlohmann::json::parse(
            m_client.Post(path, R"("session_id":")" + SessionOf(player) + "\"," + arguments).value());
    }

    const std::string& m_save;
    int m_index;
    std::mt19937 m_random;
    std::map<int, std::string> m_versions;
    BackendClient m_client;
};

using Groups = std::vector<std::unique_ptr<Group>>;
using Action = void (Group::*)();

/// Requests a second when every group sends the next as soon as it has an answer.
double MeasureRate(const Groups& groups, Action action)
{
    std::atomic<int> count = 0;
    const auto start = Clock::now();
    {
        std::vector<std::jthread> threads;
        for (const auto& group : groups)
            threads.emplace_back([&] {
                for (; Clock::now() < start + Round; ++count)
                    (*group.*action)();
            });
    }
    return count / std::chrono::duration<double>(Clock::now() - start).count();
}

/// Milliseconds from when each of so many requests a second was due to its answer.
std::vector<double> MeasureWaits(const Groups& groups, Action action, double rate)
{
    std::vector<double> waits;
    std::mutex mutex;
    {
        std::vector<std::jthread> threads;
        const std::chrono::duration<double> pause(static_cast<double>(groups.size()) / rate);
        const auto start = Clock::now();
        for (size_t index = 0; index < groups.size(); ++index)
            threads.emplace_back([&, index] {
                std::mt19937 random(static_cast<unsigned>(index));
                std::exponential_distribution<double> next(1.0 / pause.count());
                std::vector<double> own;
                for (auto due = start; due < start + HalfLoad;)
                {
                    due += std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(next(random)));
                    std::this_thread::sleep_until(due);
                    (*groups[index].*action)();
                    own.push_back(std::chrono::duration<double, std::milli>(Clock::now() - due).count());
                }
                const std::lock_guard lock(mutex);
                waits.insert(waits.end(), own.begin(), own.end());
            });
    }
    return waits;
}

void PrintWaits(const std::string& what, double rate, const std::vector<double>& waits)
{
    std::printf("%-8s %6.0f a second: half of the answers within %.1f ms, 99 %% within %.1f ms, all within %.1f ms\n",
                what.c_str(), rate, Quantile(waits, 0.5), Quantile(waits, 0.99), Quantile(waits, 1.0));
    TellTarget("99 % of the answers about " + what, Quantile(waits, 0.99), 50, "ms");
}

} // namespace

int main()
{
    Backend::Settings settings = Backend::Settings::Embedded(ScratchFolder() / "backend.db", SourceRoot() / "live");
    settings.embedded = false;
    const std::string save = MakeSave();
    AddPlayers(settings.database, save);
    const std::filesystem::path copy = ScratchFolder() / "copy.db";
    std::filesystem::copy_file(settings.database, copy);
    sync(); // or what comes next would pay for it
    Database database(copy);
    const Backend::Server server(settings);
    Groups groups;
    for (int index = 0; index < Connections; ++index)
        groups.push_back(std::make_unique<Group>(server, settings, index, save));

    // In turns, as the disk is faster at one moment than at another.
    std::vector<double> alone, writes, shares, reads;
    for (int round = 0; round < Rounds; ++round)
    {
        alone.push_back(MeasureSqlite(database, save));
        writes.push_back(MeasureRate(groups, &Group::Save));
        shares.push_back(100.0 * writes.back() / alone.back());
        reads.push_back(MeasureRate(groups, &Group::ReadBoard));
    }
    const double saves = Quantile(writes, 0.5), boards = Quantile(reads, 0.5);
    std::printf("SQLite alone stores %.0f saves a second, the backend %.0f (%.0f %%; %.0f to %.0f)\n",
                Quantile(alone, 0.5), saves, Quantile(shares, 0.5), Quantile(shares, 0.25), Quantile(shares, 0.75));
    TellTarget("saves beside what SQLite alone stores", Quantile(shares, 0.5), AtLeast(75), "%");
    TellTarget("boards that the backend reads", boards, AtLeast(2000), "/s");
    PrintWaits("saves", saves / 2, MeasureWaits(groups, &Group::Save, saves / 2));
    PrintWaits("boards", boards / 2, MeasureWaits(groups, &Group::ReadBoard, boards / 2));
}
