#include "backend/Server.h"

#include "backend/Deadlines.h"
#include "backend/Entrance.h"
#include "backend/Gateway.h"

#include <algorithm>
#include <arpa/inet.h>
#include <condition_variable>
#include <malloc.h>
#include <microhttpd.h>
#include <mutex>
#include <ranges>
#include <sys/resource.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <unordered_map>
#include <utility>

namespace Backend
{

namespace
{

/// A request, and what has become of it.
struct Exchange
{
    MHD_Connection* connection;
    in_addr_t address; // whose it is
    std::string path;
    std::string language;
    std::string host;
    std::string body;
    std::string_view message; // in the body
    std::string answer;
};

/// The first of each address, then the second of each, and so on.
void TakeTurns(std::vector<Exchange*>& waiting)
{
    std::unordered_map<in_addr_t, int> counts;
    std::multimap<int, Exchange*> rounds;
    for (Exchange* exchange : waiting)
        rounds.emplace(counts[exchange->address]++, exchange);
    std::ranges::copy(rounds | std::views::values, waiting.begin());
}

} // namespace

/// Where requests wait for the database. What arrives while it is busy shares its next turn, as far as that has time:
/// many from one address hold up their own, and nobody else.
struct Desk
{
    explicit Desk(Settings settings) : deadlines(settings.requestTime), gateway(std::move(settings)) {}

    /// False when the desk has closed.
    bool Add(Exchange& exchange)
    {
        const std::lock_guard lock(mutex);
        if (thread.get_stop_token().stop_requested())
            return false;
        MHD_suspend_connection(exchange.connection);
        waiting.push_back(&exchange);
        arrival.notify_one();
        return true;
    }

    void AnswerUntil(const std::stop_token& end)
    {
        for (std::unique_lock lock(mutex); arrival.wait(lock, end, [this] { return !waiting.empty(); }); lock.lock())
        {
            std::vector<Exchange*> turn = std::exchange(waiting, {});
            lock.unlock();
            TakeTurns(turn);
            std::vector<Gateway::Question> questions;
            for (const Exchange* exchange : turn)
                questions.push_back({exchange->path, exchange->message, exchange->language, exchange->host});
            std::vector<std::string> answers = gateway.Answer(questions);
            const auto left = turn.begin() + std::ssize(answers);
            {
                const std::lock_guard relock(mutex);
                waiting.insert(waiting.begin(), left, turn.end()); // in this order, or the first would always win
            }
            for (size_t index = 0; index < answers.size(); ++index)
            {
                turn[index]->answer = std::move(answers[index]);
                MHD_resume_connection(turn[index]->connection);
            }
        }
    }

    /// Once nobody waits any more.
    void Close()
    {
        {
            const std::lock_guard lock(mutex);
            thread.request_stop();
        }
        thread.join();
    }

    Deadlines deadlines;
    Gateway gateway;
    std::mutex mutex;
    std::condition_variable_any arrival;
    std::vector<Exchange*> waiting;
    std::jthread thread{[this](const std::stop_token& end) { AnswerUntil(end); }};
};

namespace
{

constexpr unsigned IdleSeconds = 30;
constexpr unsigned MostConnections = 10'000; // of up to 100 KB each
constexpr unsigned SpareFiles = 100;         // for the database, and for a game around the server
constexpr unsigned ConnectionsPerAddress = 100;
constexpr int SpareMemory = 4 * 1024 * 1024; // bytes for each thread

bool IsLoopback(const sockaddr_in& place)
{
    return ntohl(place.sin_addr.s_addr) >> 24 == IN_LOOPBACKNET;
}

sockaddr_in AllowedPlace(const Settings& settings)
{
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(settings.port);
    if (inet_pton(AF_INET, settings.host.c_str(), &place.sin_addr) != 1)
        throw std::runtime_error(settings.host + " is no IPv4 address");
    if (IsLoopback(place))
        return place;
    if (settings.certificate.empty())
        throw std::runtime_error("Beyond loopback the backend needs a certificate");
    if (!settings.address.starts_with("https://"))
        throw std::runtime_error("Beyond loopback the backend needs its public https address");
    return place;
}

/// Some files must be left, or the next connection would take the one that the database needs.
unsigned ConnectionLimit()
{
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    return static_cast<unsigned>(std::clamp<rlim_t>(files.rlim_cur, 2 * SpareFiles, MostConnections) - SpareFiles);
}

MHD_Result Respond(Desk& desk, MHD_Connection* connection, unsigned status, const char* type, const std::string& bytes,
                   MHD_ResponseMemoryMode mode = MHD_RESPMEM_MUST_COPY)
{
    desk.deadlines.Renew(connection, bytes.size());
    MHD_Response* response = MHD_create_response_from_buffer(bytes.size(), const_cast<char*>(bytes.data()), mode);
    if (!response)
        return MHD_NO;
    MHD_add_response_header(response, MHD_HTTP_HEADER_CONTENT_TYPE, type);
    const MHD_Result result = MHD_queue_response(connection, status, response);
    MHD_destroy_response(response);
    return result;
}

MHD_Result RespondWithJson(Desk& desk, MHD_Connection* connection, const std::string& text)
{
    return Respond(desk, connection, MHD_HTTP_OK, "application/json", text);
}

MHD_Result RespondToGet(Desk& desk, MHD_Connection* connection, std::string_view method, std::string_view path)
{
    if (const std::string* bundle = method == MHD_HTTP_METHOD_GET ? desk.gateway.Bundle(path) : nullptr)
        return Respond(desk, connection, MHD_HTTP_OK, "application/octet-stream", *bundle, MHD_RESPMEM_PERSISTENT);
    return Respond(desk, connection, MHD_HTTP_NOT_FOUND, "text/plain", "Not found\n");
}

MHD_Result OnWholeRequest(Desk& desk, Exchange& exchange, std::string_view method)
{
    if (method != MHD_HTTP_METHOD_POST)
        return RespondToGet(desk, exchange.connection, method, exchange.path);
    try
    {
        exchange.message = desk.gateway.Open(exchange.body);
        return desk.Add(exchange) ? MHD_YES : MHD_NO;
    }
    catch (const Refusal& refusal)
    {
        return RespondWithJson(desk, exchange.connection, ErrorText(refusal.code, refusal.what()));
    }
}

std::string HeaderOf(MHD_Connection* connection, const char* name)
{
    const char* value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
    return value ? value : "";
}

in_addr_t AddressOf(MHD_Connection* connection)
{
    const auto* address = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr;
    return reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr;
}

/// The one that somebody would like best: the first of the list.
std::string LanguageOf(MHD_Connection* connection)
{
    const std::string list = HeaderOf(connection, MHD_HTTP_HEADER_ACCEPT_LANGUAGE);
    return list.substr(0, list.find_first_of(",;"));
}

/// Called for the headers, for each piece of the body, at its end, and once more when there is an answer.
MHD_Result OnRequest(void* server, MHD_Connection* connection, const char* path, const char* method, const char*,
                     const char* piece, size_t* pieceSize, void** state)
{
    Desk& desk = *static_cast<Desk*>(server);
    auto* exchange = static_cast<Exchange*>(*state);
    if (!exchange)
    {
        const std::string length = HeaderOf(connection, MHD_HTTP_HEADER_CONTENT_LENGTH);
        if (!length.empty() && ParseId(length) > int64_t{MaxBodyBytes})
            return RespondWithJson(desk, connection, ErrorText(Error::BadRequest, "The body is larger than 80 KiB"));
        *state = new Exchange{connection,
                              AddressOf(connection),
                              path,
                              LanguageOf(connection),
                              HeaderOf(connection, MHD_HTTP_HEADER_HOST),
                              {},
                              {},
                              {}};
        return MHD_YES;
    }
    if (!exchange->answer.empty())
        return RespondWithJson(desk, connection, exchange->answer);
    if (*pieceSize == 0)
        return OnWholeRequest(desk, *exchange, method);
    if (exchange->body.size() + *pieceSize > MaxBodyBytes)
        return MHD_NO; // no reply can be sent in the middle of a body: hang up
    exchange->body.append(piece, std::exchange(*pieceSize, 0));
    return MHD_YES;
}

void OnRequestEnded(void* desk, MHD_Connection* connection, void** state, MHD_RequestTerminationCode)
{
    static_cast<Desk*>(desk)->deadlines.Renew(connection);
    delete static_cast<Exchange*>(std::exchange(*state, nullptr));
}

void OnConnection(void* desk, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode change)
{
    Deadlines& deadlines = static_cast<Desk*>(desk)->deadlines;
    if (change == MHD_CONNECTION_NOTIFY_STARTED)
        deadlines.Renew(connection);
    else
        deadlines.Forget(connection);
}

} // namespace

Server::Server(Settings settings)
{
    // To take memory from the system for each request, and give it back, would take longer than the request.
    if (!settings.embedded)
        mallopt(M_TOP_PAD, SpareMemory);
    const bool secure = !settings.certificate.empty();
    const sockaddr_in place = AllowedPlace(settings);
    const unsigned perAddress = settings.connectionsPerAddress.value_or(IsLoopback(place) ? 0 : ConnectionsPerAddress);
    m_entrance = std::make_unique<Entrance>(place); // so that the very first request can be told the port
    m_port = settings.port = m_entrance->Port();
    m_address = settings.address;
    if (m_address.empty())
        m_address = (secure ? "https://" : "http://") + settings.host + ":" + std::to_string(m_port);

    std::vector<MHD_OptionItem> options;
    if (secure)
    {
        m_certificate = ReadWholeFile(settings.certificate);
        m_privateKey = ReadWholeFile(settings.privateKey);
        options = {{MHD_OPTION_HTTPS_MEM_CERT, 0, m_certificate.data()},
                   {MHD_OPTION_HTTPS_MEM_KEY, 0, m_privateKey.data()}};
    }
    options.push_back({MHD_OPTION_END, 0, nullptr});
    m_desk = std::make_unique<Desk>(std::move(settings));

    // With epoll, a TLS handshake that somebody leaves halfway would keep the thread busy for as long as it stands.
    const unsigned flags = MHD_USE_NO_LISTEN_SOCKET | MHD_ALLOW_SUSPEND_RESUME |
                           (secure ? MHD_USE_POLL_INTERNAL_THREAD | MHD_USE_TLS : MHD_USE_EPOLL_INTERNAL_THREAD);
    m_daemon = MHD_start_daemon(flags, 0, nullptr, nullptr, OnRequest, m_desk.get(), MHD_OPTION_CONNECTION_TIMEOUT,
                                IdleSeconds, MHD_OPTION_NOTIFY_COMPLETED, OnRequestEnded, m_desk.get(),
                                MHD_OPTION_NOTIFY_CONNECTION, OnConnection, m_desk.get(), MHD_OPTION_CONNECTION_LIMIT,
                                ConnectionLimit(), MHD_OPTION_PER_IP_CONNECTION_LIMIT, perAddress, MHD_OPTION_ARRAY,
                                options.data(), MHD_OPTION_END);
    if (!m_daemon)
        throw std::runtime_error(secure ? "The certificate or its key is not usable" : "The HTTP server did not start");
    m_entrance->Open(m_daemon, perAddress == 0 ? 0 : std::max(perAddress, ConnectionsPerAddress));
}

Server::~Server()
{
    m_entrance.reset();
    m_desk->Close();
    MHD_stop_daemon(m_daemon);
}

} // namespace Backend
