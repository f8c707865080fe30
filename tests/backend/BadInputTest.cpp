#include "backend/BackendTest.h"
#include "backend/Server.h"
#include "support/Certificate.h"

#include <arpa/inet.h>
#include <ctime>
#include <deque>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

namespace Backend
{
namespace
{

class Connection
{
public:
    explicit Connection(const Server& server, in_addr_t from = INADDR_LOOPBACK)
    {
        const timeval patience{60, 0};
        setsockopt(m_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        setsockopt(m_socket, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
        const sockaddr_in own{AF_INET, 0, {htonl(from)}, {}};
        EXPECT_EQ(bind(m_socket, reinterpret_cast<const sockaddr*>(&own), sizeof own), 0);
        const sockaddr_in place{AF_INET, htons(server.Port()), {htonl(INADDR_LOOPBACK)}, {}};
        EXPECT_EQ(connect(m_socket, reinterpret_cast<const sockaddr*>(&place), sizeof place), 0);
    }
    Connection(const Connection&) = delete;
    ~Connection() { close(m_socket); }

    bool Send(const std::string& bytes)
    {
        return send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == std::ssize(bytes);
    }

    std::string Ask(const std::string& request, const std::string& headers = "", const std::string& body = "")
    {
        Send(request + " HTTP/1.1\r\nHost: test\r\nConnection: close\r\n" + headers + "\r\n" + body);
        std::string reply;
        char piece[4096];
        for (ssize_t size; (size = recv(m_socket, piece, sizeof piece, 0)) > 0;)
            reply.append(piece, size);
        return reply;
    }

    bool HasAnswer() const
    {
        char letter;
        return recv(m_socket, &letter, 1, MSG_PEEK | MSG_DONTWAIT) == 1;
    }

private:
    int m_socket = socket(AF_INET, SOCK_STREAM, 0);
};

std::string LengthOf(const std::string& body)
{
    return "Content-Length: " + std::to_string(body.size()) + "\r\n";
}

std::string Replaced(std::string text, const std::string& from, const std::string& to)
{
    return text.replace(text.find(from), from.size(), to);
}

} // namespace

TEST_F(BackendTest, BadEnvelopesAreRefusedAndStoreNothing)
{
    const std::string message = R"({"login": {"type":"guid"},"app_version":"1.0","nonce":"ab"})";
    const std::string good = Envelope(message), hash = Signature(m_settings.secret, message);
    const std::map<std::string, std::string> bodies = {
        {"wrong hash", Replaced(good, hash, std::string(40, '0'))},
        {"no hash", Replaced(good, R"(,"hash":")" + hash + '"', "")},
        {"wrong key", Replaced(good, m_settings.key, "other")},
        {"no key", Replaced(good, R"(,"key":")" + m_settings.key + '"', "")},
        {"changed byte", Replaced(good, "\"ab\"", "\"ac\"")},
        {"msg before", R"({"msg":{},)" + good.substr(1)},
        {"msg after", Replaced(good, ",\"key\"", R"(,"msg":{},"key")")},
        {"escaped msg", Replaced(good, ",\"key\"", R"(,"\u006dsg":{},"key")")},
        {"empty", ""},
        {"no JSON", "hello"},
        {"no object", "[]"},
        {"cut", good.substr(0, good.size() - 1)},
        {"zero byte", good + '\0' + "x"},
        {"bad UTF-8", Envelope(Replaced(message, "\"ab\"", "\"\xc3\x28\""))},
        {"deep", Envelope(Replaced(message, "\"ab\"", std::string(10'000, '[') + std::string(10'000, ']')))},
    };
    for (const auto& [name, body] : bodies)
        EXPECT_EQ(Code(Json::parse(m_gateway->Post("/user/login/create", body))), 1003) << name;
    EXPECT_TRUE(Json::parse(m_gateway->Post("/user/login/create", good)).contains("user"));
}

TEST_F(BackendTest, TheServerOutlastsHostileConnections)
{
    using testing::HasSubstr;
    rlimit files{}; // both ends of every connection are in this process
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);

    UseFile();
    m_settings.bundles = m_folder;
    const std::string bundle = "Localisation" + std::string(BundleEnding);
    std::ofstream(m_folder / bundle) << "packed";
    EditLive("config.json", R"({"resources":{"Localisation":{"Version":"1"}}})");
    const Server server(m_settings);
    std::deque<Connection> idle;
    for (int count = 0; count < 1200; ++count)
        idle.emplace_back(server);

    EXPECT_THAT(Connection(server).Ask("POST /time", "Content-Length: 100000000\r\n"), HasSubstr("1003"));

    Connection chunked(server);
    chunked.Send("POST /time HTTP/1.1\r\nHost: test\r\nTransfer-Encoding: chunked\r\n\r\n");
    const std::string megabyte = "100000\r\n" + std::string(0x100000, ' ') + "\r\n";
    int sent = 0;
    while (sent < 100 && chunked.Send(megabyte))
        ++sent;
    EXPECT_LT(sent, 100);

    // Nothing is ever unpacked, so a bomb is just a body that is no JSON.
    const std::string gzip = "\x1f\x8b\x08" + std::string(1000, '\0');
    EXPECT_THAT(Connection(server).Ask("POST /time", "Content-Encoding: gzip\r\n" + LengthOf(gzip), gzip),
                HasSubstr("1003"));

    for (const std::string path : {"../backend.db", "%2e%2e/backend.db", "backend.db", ""})
        EXPECT_THAT(Connection(server).Ask("GET /bundles/" + path), HasSubstr(" 404 ")) << path;
    EXPECT_THAT(Connection(server).Ask("GET /bundles/" + bundle), testing::EndsWith("packed"));

    const std::string good = Envelope(R"({"app_version":"1.0"})");
    EXPECT_THAT(Connection(server).Ask("POST /handshake", LengthOf(good), good), HasSubstr("https://test"))
        << "where it was asked";
}

TEST_F(BackendTest, WhoeverTakesTooLongLosesTheirPlace)
{
    m_settings.requestTime = std::chrono::seconds(1);
    m_settings.connectionsPerAddress = 2;
    const Server server(m_settings);
    Connection slow(server), silent(server);
    EXPECT_EQ(Connection(server).Ask("GET /"), "") << "both places are taken";
    int letters = 0;
    while (letters < 100 && slow.Send("P"))
    {
        ++letters;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    EXPECT_LT(letters, 100);
    EXPECT_THAT(Connection(server).Ask("GET /"), testing::HasSubstr(" 404 "));
}

TEST_F(BackendTest, WhoeverConnectsOverAndOverIsTurnedAwayForAMoment)
{
    m_settings.connectionsPerAddress = 100;
    const Server server(m_settings);
    const auto isServed = [&](in_addr_t from) { return !Connection(server, from).Ask("GET /").empty(); };
    int served = 0;
    while (served < 10'000 && isServed(INADDR_LOOPBACK))
        ++served;
    EXPECT_GE(served, 100) << "many may share an address";
    EXPECT_LT(served, 10'000);
    EXPECT_TRUE(isServed(INADDR_LOOPBACK + 1));
    std::this_thread::sleep_for(std::chrono::seconds(3));
    EXPECT_TRUE(isServed(INADDR_LOOPBACK));
}

TEST_F(BackendTest, AHandshakeLeftHalfwayKeepsNobodyBusy)
{
    m_settings.certificate = m_folder / "certificate.pem";
    m_settings.privateKey = m_folder / "key.pem";
    MakeCertificate(m_settings.certificate, m_settings.privateKey);
    const Server server(m_settings);
    Connection silent(server);
    silent.Send("\x16\x03\x01");
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    const std::clock_t before = std::clock();
    std::this_thread::sleep_for(std::chrono::seconds(1));
    EXPECT_LT(std::clock() - before, CLOCKS_PER_SEC / 10) << "of the processor's time";
}

TEST_F(BackendTest, NobodyWaitsForAllThatSomebodyElseHasAsked)
{
    const Server server(m_settings);
    std::string lists = "[0";
    while (lists.size() < 75'000)
        lists += ",[]";
    const std::string costly = Envelope(R"({"app_version":"1.0","a":)" + lists + "]}");
    std::deque<Connection> strangers;
    for (int count = 0; count < 95; ++count)
        strangers.emplace_back(server).Send("POST /time HTTP/1.1\r\nHost: test\r\n" + LengthOf(costly) + "\r\n" +
                                            costly);
    const std::string plain = Envelope(R"({"app_version":"1.0"})");
    EXPECT_THAT(Connection(server, INADDR_LOOPBACK + 1).Ask("POST /time", LengthOf(plain), plain),
                testing::HasSubstr("utc"));
    EXPECT_GT(std::ranges::count(strangers, false, &Connection::HasAnswer), 50) << "whose turn comes later";
}

TEST_F(BackendTest, ARefusalToStartGivesItsReason)
{
    const auto expectRefusal = [](const Settings& settings, const std::string& reason) {
        EXPECT_THAT([&] { Server server(settings); },
                    testing::ThrowsMessage<std::exception>(testing::HasSubstr(reason)));
    };
    Settings settings = m_settings;
    settings.host = "192.0.2.1";
    expectRefusal(settings, "needs a certificate");
    settings.certificate = settings.privateKey = m_settings.live / "config.json";
    settings.address = "http://192.0.2.1";
    expectRefusal(settings, "https");
    settings.host = m_settings.host;
    expectRefusal(settings, "not usable");
    settings = m_settings;
    settings.secret.clear();
    expectRefusal(settings, "secret");

    // In the reverse of the order in which they are read.
    EditLive("calendar.json", R"({"tracks":{"4":["gone"]}})");
    expectRefusal(m_settings, "calendar.json: there is no events/gone.json");
    std::ofstream(m_settings.live / "messages/cut.json") << "{";
    expectRefusal(m_settings, "cut.json");
    EditLive("events/mean.json", R"({"data":{},"prizes":[{"to_rank":99,"gold":1}]})");
    expectRefusal(m_settings, "mean.json: the prizes must cover");
}

TEST_F(BackendTest, TheProgramAnswersCurlAndOpenssl)
{
    std::string command = "bash";
    for (const auto& path : {SourceRoot() / "tests/backend/by_hand.sh", BuildRoot() / "tools/backend/cold-mile-backend",
                             m_settings.live, m_folder})
        command += " '" + path.string() + "'";
    EXPECT_EQ(std::system(command.c_str()), 0);
}

} // namespace Backend
