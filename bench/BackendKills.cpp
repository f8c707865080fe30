// Kills the backend over and over while players save, and looks whether it has lost what it confirmed.
//
//     bench_BackendKills [kills]

#include "BackendClient.h"

#include "support/Folders.h"

#include <sys/wait.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <random>
#include <thread>

namespace
{

constexpr int Players = 8;
constexpr char Key[] = "bench", Secret[] = "bench";

/// The program as a process of its own.
class Program
{
public:
    // Returns only once the backend has printed something, for read() blocks until then. The port
    // is what follows the last colon of that line: ":40123" gives 40123.
    Program()
    {
        int output[2];
        if (pipe(output) != 0 || (m_process = fork()) < 0)
            throw std::runtime_error("no process can be started");
        if (m_process == 0)
        {
            dup2(output[1], STDOUT_FILENO);
            const std::string program = BuildRoot() / "tools/backend/cold-mile-backend";
            const std::string database = ScratchFolder() / "backend.db", live = SourceRoot() / "live";
            execl(program.c_str(), program.c_str(), "--database", database.c_str(), "--live", live.c_str(), nullptr);
            // Reached only when execl fails. _exit skips the destructors and exit handlers copied
            // from the parent, whose read() then ends with 0 and becomes the exception below.
            _exit(127);
        }
        // If the parent kept this end open, a child that died silently would leave read() waiting
        // forever.
        close(output[1]);
        char line[200] = {}; // "Serving at http://127.0.0.1:40123"
        const ssize_t size = read(output[0], line, sizeof line - 1);
        close(output[0]);
        if (size <= 0)
            throw std::runtime_error("the backend has not started");
        port = static_cast<uint16_t>(std::atoi(std::strrchr(line, ':') + 1));
    }
    Program(const Program&) = delete;
    ~Program()
    {
        // SIGKILL can't be caught, so the backend gets no moment to flush or close anything.
        // Waiting for its end keeps the next Program from opening the same database file beside
        // it.
        kill(m_process, SIGKILL);
        waitpid(m_process, nullptr, 0);
    }

    uint16_t port = 0;

private:
    pid_t m_process = 0;
};

/// Saves a number that grows.
class Player
{
public:
    void SignIn(uint16_t port)
    {
        BackendClient client(port, Key, Secret);
        const auto ask = [&](const char* path, const std::string& arguments) {
            return nlohmann::json::parse(client.Post(path, arguments).value());
        };
        const auto user = ask("/user/login/create", R"("login":{"type":"guid"})").at("user");
        const std::string token = user.at("services").at(0).at("token");
        m_session = ask("/user/login/login", R"("login":{"type":"guid","token":")" + token + "\"}")
                        .at("login")
                        .at("session_id");
    }

    void SaveUntilTheEnd(uint16_t port)
    {
        BackendClient client(port, Key, Secret);
        // m_sent grows before the request and m_confirmed after the reply, so a kill between them
        // leaves m_sent one ahead. The loop ends at the first request without a reply.
        while (const auto reply = client.Post("/user/state/update",
                                              Arguments(R"("state":{"version":")" + m_version +
                                                        R"(","data":{"number":)" + std::to_string(++m_sent) + "}}")))
        {
            m_version = nlohmann::json::parse(*reply).at("state").at("version");
            m_confirmed = m_sent;
            ++confirmations;
        }
    }

    /// The last number that was confirmed must be there, or the one whose confirmation was cut off.
    bool HasLost(uint16_t port)
    {
        BackendClient client(port, Key, Secret);
        const auto state =
            nlohmann::json::parse(client.Post("/user/state/load", Arguments(R"("state":"")")).value()).at("state");
        // Nothing stored is a loss only for a player who had a save confirmed.
        if (!state.contains("version"))
            return m_confirmed != 0;
        m_version = state.at("version");
        // What is stored becomes the new base and is compared with the old one. With 7 confirmed
        // and 8 sent, a stored 7 or 8 passes; a 6 counts as lost once, and later rounds go on from
        // 6.
        const int confirmed = std::exchange(m_confirmed, state.at("data").at("number").get<int>());
        return m_confirmed != confirmed && m_confirmed != m_sent;
    }

    int confirmations = 0;

private:
    std::string Arguments(const std::string& more) const { return R"("session_id":")" + m_session + "\"," + more; }

    std::string m_session;
    std::string m_version;
    int m_sent = 0;
    int m_confirmed = 0;
};

} // namespace

int main(int count, char** arguments)
{
    const int kills = count > 1 ? std::atoi(arguments[1]) : 1000;
    setenv("COLD_MILE_APP_KEY", Key, 1);
    setenv("COLD_MILE_APP_SECRET", Secret, 1);
    std::vector<Player> players(Players);
    {
        // Killed as soon as everybody has signed in. The sessions are used until the end, so they
        // have to outlast the kills too.
        const Program program;
        for (Player& player : players)
            player.SignIn(program.port);
    }
    std::mt19937 random(1);
    int losses = 0;
    for (int round = 0; round < kills; ++round)
    {
        // Declared outside the block of program, so the kill comes first and the joins after it.
        // The other way round, the joins would wait for threads that nothing stops.
        std::vector<std::jthread> threads;
        {
            const Program program;
            for (Player& player : players)
                losses += player.HasLost(program.port);
            for (Player& player : players)
                threads.emplace_back([&] { player.SaveUntilTheEnd(program.port); });
            // Between 0 and 59,999 microseconds, from a fixed seed, so the kills fall at varied
            // moments of the saving.
            std::this_thread::sleep_for(std::chrono::microseconds(random() % 60'000));
        }
    }
    const Program program;
    int saves = 0;
    for (Player& player : players)
    {
        losses += player.HasLost(program.port);
        saves += player.confirmations;
    }
    std::printf("%d kills, %d saves confirmed, %d lost\n", kills, saves, losses);
    return losses == 0 ? 0 : 1;
}
