// How long somebody waits for a shared backend while strangers do their worst: 95 connections from one address begin
// what they leave at once, or send the costliest requests that there are, one kind after the other, and another address
// asks for the time and saves. All over TLS.

#include "BackendClient.h"
#include "Stopwatch.h"
#include "Target.h"

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "backend/Gateway.h"
#include "backend/Server.h"
#include "support/Certificate.h"
#include "support/Folders.h"

#include <atomic>
#include <csignal>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <functional>
#include <thread>

namespace
{

using Backend::Database;

constexpr int Strangers = 95;
constexpr int64_t Accounts = 100; // on one board
constexpr std::chrono::seconds Siege{3};
constexpr std::chrono::milliseconds Respite{Strangers}; // so a thousand connections a second at most
constexpr std::chrono::milliseconds Pause{50};
constexpr in_addr_t NextDoor = INADDR_LOOPBACK + 1;
constexpr size_t Envelope = 500; // bytes around what fills a request
constexpr size_t BundleBytes = 5'000'000;
const std::string BundlePath = "/bundles/Localisation" + std::string(Backend::BundleEnding);

struct Mischief
{
    const char* name;
    std::function<bool(BackendClient& client, int stranger)> act; // whether the stranger stays connected
    bool isSecure = true;
    bool isSigned = true;
};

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

void AddCertificate(Backend::Settings& settings)
{
    settings.certificate = ScratchFolder() / "certificate.pem";
    settings.privateKey = ScratchFolder() / "key.pem";
    MakeCertificate(settings.certificate, settings.privateKey);
}

void AddBundle(Backend::Settings& settings)
{
    settings.bundles = ScratchFolder();
    std::ofstream(settings.bundles / std::filesystem::path(BundlePath).filename()) << std::string(BundleBytes, 'x');
    settings.live = ScratchFolder() / "live";
    std::filesystem::copy(SourceRoot() / "live", settings.live, std::filesystem::copy_options::recursive);
    Backend::Json config = Backend::Json::parse(Backend::ReadWholeFile(settings.live / "config.json"));
    config["resources"]["Localisation"]["Version"] = "1";
    std::ofstream(settings.live / "config.json") << config;
}

/// With which a client asks for the server's signature.
std::string FirstWordsOfTls()
{
    SSL_CTX* const context = SSL_CTX_new(TLS_client_method());
    SSL* const tls = SSL_new(context);
    BIO* const words = BIO_new(BIO_s_mem());
    SSL_set_bio(tls, BIO_new(BIO_s_mem()), words);
    SSL_connect(tls);
    std::string text(BIO_pending(words), ' ');
    BIO_read(words, text.data(), static_cast<int>(text.size()));
    SSL_free(tls);
    SSL_CTX_free(context);
    return text;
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

std::vector<Mischief> AllMischief()
{
    const auto sending = [](const std::string& bytes) {
        return [=](BackendClient& client, int) {
            client.Send(bytes);
            return false;
        };
    };
    const auto dribble = [](BackendClient& client, int) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // or our own threads would leave the server no time
        return client.Send("a");
    };
    std::vector<Mischief> all = {
        {"handshakes begun", sending(FirstWordsOfTls()), false},
        {"bundles left unread", sending("GET " + BundlePath + " HTTP/1.1\r\nHost: bench\r\n\r\n")},
        {"single letters", dribble},
    };
    for (const Request& request : CostlyRequests())
        all.push_back({request.name,
                       [request](BackendClient& client, int stranger) {
                           const std::string session =
                               R"("session_id":"session)" + std::to_string(stranger + 2) + "\",";
                           return client.Post(request.path, session + request.arguments).has_value();
                       },
                       true, request.isSigned});
    return all;
}

/// Milliseconds that somebody waited at most, who connects anew for each save.
double SlowestAnswer(const Backend::Server& server, const Backend::Settings& settings, const Mischief& mischief)
{
    std::vector<double> waits;
    std::atomic<int> count = 0;
    int refusals = 0;
    const auto end = std::chrono::steady_clock::now() + Siege;
    std::vector<std::jthread> strangers;
    for (int index = 0; index < Strangers; ++index)
        strangers.emplace_back([&, index] {
            std::optional<BackendClient> client;
            for (; std::chrono::steady_clock::now() < end; ++count)
            {
                if (!client)
                    client.emplace(server.Port(), settings.key, mischief.isSigned ? settings.secret : "",
                                   INADDR_LOOPBACK, mischief.isSecure);
                if (mischief.act(*client, index))
                    continue;
                client.reset();
                std::this_thread::sleep_for(Respite);
            }
        });

    std::string version;
    while (std::chrono::steady_clock::now() < end)
    {
        std::this_thread::sleep_for(Pause);
        std::optional<std::string> saved;
        waits.push_back(Milliseconds([&] {
            BackendClient client(server.Port(), settings.key, settings.secret, NextDoor, true);
            client.Post("/time", "\"a\":0");
            saved = client.Post("/user/state/update", R"("session_id":"session1","state":{"version":")" + version +
                                                          R"(","data":{"a":")" + std::string(3000, 'x') + "\"}}");
        }));
        constexpr std::string_view before = R"("version":")";
        if (saved)
            version = saved->substr(saved->find(before) + before.size(), 32);
        else
            ++refusals;
    }
    strangers.clear();
    std::printf("%-20s %6.0f times a second; somebody else waits %4.0f ms, %5.0f ms at most, and in vain %d times\n",
                mischief.name, count / std::chrono::duration<double>(Siege).count(), Quantile(waits, 0.5),
                Quantile(waits, 1.0), refusals);
    return Quantile(waits, 1.0);
}

} // namespace

int main(int count, char** arguments)
{
    std::signal(SIGPIPE, SIG_IGN);
    Backend::Settings settings = Backend::Settings::Embedded(ScratchFolder() / "backend.db", SourceRoot() / "live");
    settings.embedded = false;
    settings.connectionsPerAddress = 100; // as beyond this machine
    AddCertificate(settings);
    AddBundle(settings);
    AddPlayers(settings.database);
    const Backend::Server server(settings);
    Worst slowest;
    const std::string_view word = count > 1 ? arguments[1] : "";
    for (const Mischief& mischief : AllMischief())
    {
        if (std::string_view(mischief.name).find(word) == std::string_view::npos)
            continue;
        slowest.Add(mischief.name, SlowestAnswer(server, settings, mischief));
        std::this_thread::sleep_for(std::chrono::seconds(2)); // what they have left behind is no matter of the next
    }
    slowest.Tell("an answer while strangers do their worst", 1000, "ms");
}
