// How long somebody waits for a shared backend while strangers do their worst: 95 connections from one address send the
// costliest requests that there are, one kind after the other, and another address asks for the time and saves.

#include "BackendClient.h"
#include "Stopwatch.h"
#include "Target.h"

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "backend/Gateway.h"
#include "backend/Server.h"
#include "support/Folders.h"

#include <atomic>
#include <cstdio>
#include <ctime>
#include <thread>

namespace
{

using Backend::Database;

constexpr int Strangers = 95;
constexpr int64_t Accounts = 100; // on one board
constexpr std::chrono::seconds Siege{3};
constexpr std::chrono::milliseconds Pause{20};
constexpr in_addr_t NextDoor = INADDR_LOOPBACK + 1;
constexpr size_t Envelope = 500; // bytes around what fills a request

struct Request
{
    const char* name;
    const char* path;
    std::string arguments;
    bool isSigned = true;
};

std::string Repeated(std::string_view text, size_t bytes)
{
    std::string all;
    while (all.size() + text.size() <= bytes)
        all += text;
    return all;
}

/// "[1,2,3]"
std::string ListOf(int count, const std::function<std::string(int)>& element)
{
    std::string list;
    for (int index = 0; index < count; ++index)
        list += (index == 0 ? "" : ",") + element(index);
    return list;
}

int64_t RunningEvent()
{
    return Backend::Slot::RunningAt(std::time(nullptr), Backend::FirstWeeklyTrack).Id();
}

/// A full board, whose players have filled what others see of them.
void AddPlayers(const std::filesystem::path& file)
{
    Database database(file);
    const int64_t event = RunningEvent(), today = std::time(nullptr) / Backend::DaySeconds;
    const std::string text = Repeated("\"", Backend::MaxPublicTextBytes); // each takes two bytes in an answer
    for (int64_t player = 1; player <= Accounts; ++player)
    {
        const std::string name = std::to_string(player);
        database.Run("INSERT INTO users (id, alias, public_state) VALUES (?, ?, ?)", {player, name, text});
        database.Run("INSERT INTO sessions VALUES (?, ?, ?)", {Backend::Sha256("session" + name), player, today});
        database.Run("INSERT INTO scores VALUES (?, ?, 1, ?, ?, ?)", {event, player, player, player, text});
    }
}

std::vector<Request> CostlyRequests()
{
    const size_t room = Backend::MaxBodyBytes - Envelope;
    const std::string event = std::to_string(RunningEvent());
    const int64_t firstDay = std::time(nullptr) / Backend::DaySeconds - 10;
    const auto sameEvent = [&](int) { return event; };
    const auto otherEvent = [&](int index) { return std::to_string(firstDay * 8 + index); };
    const auto hash = [&](int index) { return '"' + std::string(index, '0') + event + "\":\"\""; };
    const auto rank = [](int index) { return std::to_string(index % 100 + 1); };
    return {
        {"one event 200 times", "/event/v1/ids/get", "\"ids\":[" + ListOf(200, sameEvent) + "]"},
        {"all events", "/event/v1/ids/get", "\"ids\":[" + ListOf(200, otherEvent) + "]"},
        {"hashes of one event", "/event/v1/hashes/valid", "\"hashes\":{" + ListOf(200, hash) + "}"},
        {"empty lists", "/time", "\"a\":[" + Repeated("[],", room) + "0]"},
        {"the same, unsigned", "/time", "\"a\":[" + Repeated("[],", room) + "0]", false},
        {"a full board", "/leaderboards/get",
         R"("leaderboards":{"name":"event_)" + event + R"(","type":"ranks","with_states":true,"score_metadata":true,)" +
             "\"ranks\":[" + ListOf(200, rank) + "]}"},
        {"large saves", "/user/state/update",
         R"("state":{"version":"","data":{"a":")" + std::string(Backend::MaxSaveBytes - 10, 'x') + "\"}}"},
        {"new accounts", "/user/login/create", R"("login":{"type":"guid"})"},
        {"the configuration", "/app_config/get", "\"a\":0"},
    };
}

/// Milliseconds that somebody waited at most.
double SlowestAnswer(const Backend::Server& server, const Backend::Settings& settings, const Request& request)
{
    double slowest = 0;
    std::atomic<int> count = 0;
    const auto end = std::chrono::steady_clock::now() + Siege;
    std::vector<std::jthread> strangers;
    for (int index = 0; index < Strangers; ++index)
        strangers.emplace_back([&, index] {
            BackendClient client(server.Port(), settings.key, request.isSigned ? settings.secret : "");
            const std::string session = R"("session_id":"session)" + std::to_string(index + 2) + "\",";
            for (; std::chrono::steady_clock::now() < end; ++count)
                client.Post(request.path, session + request.arguments);
        });

    std::string version;
    while (std::chrono::steady_clock::now() < end)
    {
        std::this_thread::sleep_for(Pause);
        const auto ask = [&](const char* path, const std::string& arguments) {
            std::string answer;
            slowest = std::max(slowest, Milliseconds([&] {
                                   BackendClient client(server.Port(), settings.key, settings.secret, NextDoor);
                                   answer = client.Post(path, R"("session_id":"session1",)" + arguments).value();
                               }));
            return answer;
        };
        ask("/time", "\"a\":0");
        const std::string saved = ask("/user/state/update", R"("state":{"version":")" + version + R"(","data":{"a":")" +
                                                                std::string(3000, 'x') + "\"}}");
        constexpr std::string_view before = R"("version":")";
        version = saved.substr(saved.find(before) + before.size(), 32);
    }
    strangers.clear();
    std::printf("%-20s %6.0f requests a second; somebody else waits %5.0f ms at most\n", request.name,
                count / std::chrono::duration<double>(Siege).count(), slowest);
    return slowest;
}

} // namespace

int main()
{
    Backend::Settings settings = Backend::Settings::Embedded(ScratchFolder() / "backend.db", SourceRoot() / "live");
    settings.embedded = false;
    AddPlayers(settings.database);
    const Backend::Server server(settings);
    Worst slowest;
    for (const Request& request : CostlyRequests())
        slowest.Add(request.name, SlowestAnswer(server, settings, request));
    slowest.Tell("an answer while strangers do their worst", 1000, "ms");
}
