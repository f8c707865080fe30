/*
 * Checks how the client copes with odd, late or missing replies, first over a real local
 * connection and then on the helpers alone. A TransportTest sets m_answer, sends a request or
 * calls a service, and steps frames until the reply has been handled. The scripted server answers
 * handshakes itself, so the client can become ready, and returns m_answer to everything else while
 * keeping the bodies it received. The plain tests at the end need no server: they check address
 * changes, dates and number conversion.
 */
#include "engine/web/LocalServer.h"
#include "online/BackendFixture.h"

#include "core/json/JSON.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "online/orbalt/services/TimeService.h"

namespace Brenzo::Orbalt
{

using namespace testing;
using Core::JsonMap;

/// Against a server that shakes hands and then answers as each test likes.
class TransportTest : public BackendTest
{
protected:
    TransportTest()
    {
        // The address has to be set before the client starts, as that is where it will shake
        // hands.
        m_connection.ServerURL = m_strange.Address("");
        StartClient();
    }

    RequestPtr Send(const std::string& path = "/path")
    {
        const auto request = std::make_shared<Request>(path);
        // The scripted server never signs anybody in, so a request that needed a session would
        // have nothing to go on.
        request->RequiresSession = false;
        m_manager->SendRequest(request);
        return request;
    }

    std::string Answer(const std::string& request)
    {
        // Handshakes are answered before anything is recorded, so Bodies holds only what the tests
        // sent, not the connection's own traffic.
        if (request.starts_with("POST /handshake"))
            return Ok(R"({"address":")" + (m_address.empty() ? m_connection.ServerURL : m_address) + "\"}");
        const std::scoped_lock lock(m_hearing);
        m_bodies.push_back(request.substr(request.find("\r\n\r\n") + 4));
        return m_answer;
    }
    std::vector<std::string> Bodies()
    {
        // Returns a copy made under the lock, so a test can inspect it while the server thread
        // goes on adding.
        const std::scoped_lock lock(m_hearing);
        return m_bodies;
    }
    static std::string Ok(const std::string& body) { return "HTTP/1.1 200 OK\r\n\r\n" + body; }

    std::mutex m_hearing; // the server has a thread of its own
    std::vector<std::string> m_bodies;
    std::string m_answer;
    std::string m_address; // that it names; its own when empty
    // Declared last so that it is built after the members Answer uses and destroyed before them.
    // Moved further up, its thread could call Answer on members that are not there.
    engine::test::LocalServer m_strange{[this](const std::string& request) { return Answer(request); }};
};

TEST_F(TransportTest, WhateverComesBackEndsTheRequestAndTheNextOneIsServed)
{
    // An empty body counts as data; an array or text that does not parse leaves none, yet neither
    // is an error. Codes may come as 30001 or 1101.0, and one without a name, such as 42, becomes
    // Unknown. A failed HTTP status outweighs the code in the body: 500 with 30001 gives Unknown,
    // not UserStateConflicted. The last reply is one byte over the limit and is an error although
    // its status is 200.
    const struct
    {
        std::string answer;
        Error error;
        int status;
        bool hasData;
    } cases[] = {
        {Ok(""), Error::None, 200, true},
        {Ok("{}"), Error::None, 200, true},
        {Ok("[1]"), Error::None, 200, false},
        {Ok("no JSON"), Error::None, 200, false},
        {Ok(R"({"a":"\uZZZZ"})"), Error::None, 200, false},
        {Ok(std::string(10'000, '[')), Error::None, 200, false},
        {Ok(R"({"error":{"code":30001,"message":"no"}})"), Error::UserStateConflicted, 200, true},
        {Ok(R"({"error":{"code":1101.0}})"), Error::ExpiredSession, 200, true},
        {Ok(R"({"error":{"code":42}})"), Error::Unknown, 200, true},
        {Ok(R"({"error":"broken"})"), Error::Unknown, 200, true},
        {"HTTP/1.1 500 Busy\r\n\r\n{\"error\":{\"code\":30001}}", Error::Unknown, 500, true},
        {"", Error::Unknown, 0, true}, // cut
        {Ok(std::string(engine::Web::MaxPostReply + 1, ' ')), Error::Unknown, 200, true},
    };
    for (const auto& test : cases)
    {
        m_answer = test.answer;
        const RequestPtr request = Send();
        Step(3);
        // Stops the test here if the request is still open, since the checks below read its
        // outcome. The text is cut to 99 characters because some replies run to thousands.
        ASSERT_TRUE(request->IsComplete()) << test.answer.substr(0, 99);
        EXPECT_EQ(request->Status->OrbaltError, test.error) << test.answer.substr(0, 99);
        EXPECT_EQ(request->Status->HttpStatusCode, test.status) << test.answer.substr(0, 99);
        EXPECT_EQ(request->ResponseData.has_value(), test.hasData) << test.answer.substr(0, 99);
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(TransportTest, ARequestIsSentThreeTimesAndThenGivenUp)
{
    m_answer = "stall";
    engine::Web::WaitForAnswers(0.0f);
    const RequestPtr request = Send();
    int completed = 0;
    request->SetCompleteCallback([&](const Request&) { ++completed; });
    // 47 rounds of four quarter-second steps make 47 seconds of game time, after which the request
    // must still be open. Ten more steps bring it to 49.5, by which time it must have given up.
    for (int second = 0; second < 47; ++second)
    {
        Step(4, 0.25f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // for the server to hear it
    }
    EXPECT_FALSE(request->IsComplete());
    Step(10, 0.25f);
    EXPECT_EQ(request->Status->OrbaltError, Error::OrbaltTimeOut);
    EXPECT_EQ(completed, 1);
    const std::vector<std::string> bodies = Bodies();
    ASSERT_EQ(bodies.size(), 3u);
    // A repeat is not a byte-for-byte copy of the first attempt.
    EXPECT_NE(bodies[0], bodies[1]);
}

TEST_F(TransportTest, NothingIsSentOffline)
{
    engine::Device::SetInternet(engine::Reachability::None);
    Core::NetworkState::Instance().OnNetworkConnectivityChanged("false");
    Step();
    const RequestPtr refused = Send();
    // No frame is stepped between sending and this check, so the refusal has to come at once, not
    // after a timeout.
    EXPECT_EQ(refused->Status->OrbaltError, Error::ServiceUnavailable);
    EXPECT_EQ(refused->Status->Description, "SERVER NOT READY!");
    EXPECT_THAT(Bodies(), IsEmpty());
    Core::NetworkState::Instance().OnNetworkConnectivityChanged("true");
    // Nothing is sent again by hand: the connection has to recover by itself within four frames.
    Step(4);
    EXPECT_TRUE(m_manager->IsReady());
}

TEST_F(TransportTest, WhoIsToldOfNoBetterPlaceStaysAndIsReady)
{
    const std::string address = m_connection.ServerURL;
    // From now on the handshake names a plain http address on another host, which the client must
    // not follow. Disconnecting forces a new handshake, and doing it twice in a row must do no
    // harm.
    m_address = "http://192.0.2.1";
    m_manager->ForceDisconnect();
    m_manager->ForceDisconnect();
    Step(4);
    EXPECT_TRUE(m_manager->IsReady());
    EXPECT_EQ(m_manager->GetServerURL(), address);
}

TEST_F(TransportTest, WhoAskedForAnErrorHearsOfIt)
{
    std::string heard;
    const auto listener = [&](const char* name) {
        // The name is captured by value because it is a parameter of the outer lambda and is gone
        // once that returns; heard outlives the handlers' use in this test.
        return MakeErrorHandler([&heard, name](const Request&) { heard += name; });
    };
    const HandleRequestError second = listener("b");
    m_manager->AddErrorHandler(Error::UserBanned, listener("a"));
    m_manager->AddErrorHandler(Error::UserBanned, second);
    // Handlers can also be registered for an HTTP status. This one hears both replies, as they
    // arrive with 200 despite the error in the body.
    m_manager->AddErrorHandler(200, listener("c"));
    m_answer = Ok(R"({"error":{"code":5005}})");
    Send();
    Step(3);
    m_manager->RemoveErrorHandler(Error::UserBanned, second);
    Send();
    Step(3);
    // The first reply calls a, b and then c: those for the error in the order they were added,
    // then the one for the status. With b removed the second gives a and c, so removal leaves the
    // other handler of the same error in place.
    EXPECT_EQ(heard, "abcac");
}

TEST_F(TransportTest, AClockThatIsNotToldKeepsItsLastWord)
{
    using Reliability = Services::TimeService::Reliability;
    auto& clock = Service<Services::TimeService>();
    // Sets the server 100 seconds ahead of the fixture's clock. The ".0" makes it a floating-point
    // number, which has to be accepted as well.
    m_answer = Ok(R"({"utc":)" + std::to_string(m_now + 100) + ".0}");
    clock.Synchronise(false);
    Step(3);
    EXPECT_EQ(clock.ServerTimeReliability, Reliability::TimeReliable);
    // No time at all, one that as seconds lies far beyond the year 9999, and one near the lowest
    // 64-bit value. Each must lower the reliability but leave the offset of 100 seconds as it was.
    for (const char* nothing : {"{}", R"({"utc":1798333200000})", R"({"utc":-9223372036854775807})"})
    {
        m_answer = Ok(nothing);
        clock.Synchronise(true);
        Step(3);
        EXPECT_EQ(clock.ServerTimeReliability, Reliability::TimeUnreliableDisconnected) << nothing;
        EXPECT_NEAR(static_cast<double>(clock.LocalToServerOffsetRaw), 100.0, 1.0) << nothing;
    }
}

TEST_F(TransportTest, HalfACharacterInAnAnswerKeepsNobodyFromStoringIt)
{
    auto& config = Service<Services::RemoteConfigService>();
    // The key starts with a lone low surrogate and its value with a lone high one, neither of
    // which can be written as UTF-8. Each becomes U+FFFD, while the proper pair d83d de00 becomes
    // the single character U+1F600.
    m_answer = Ok(R"({"resources":[{"resource_name":"News","resource_version":"1",
                      "key_values":{"\udc00 first":"\ud83d cut", "whole":"\ud83d\ude00"}}]})");
    EXPECT_TRUE(Await(config.RequestLatestConfig(true)));
    // Reads the configuration back from storage, so the checks below cover what was saved and not
    // just what was parsed.
    config.LoadOfflineResources();
    const auto news = config.GetResource("News");
    EXPECT_EQ(news->GetResourceValue("\uFFFD first", ""), "\uFFFD cut");
    EXPECT_EQ(news->GetResourceValue("whole", ""), "\U0001F600");
}

TEST(TheConnection, IsNeverLedWhereOthersCouldListen)
{
    // A move never gives up encryption: https goes only to https. A public host cannot send the
    // client to the local machine, even over https, while a local one may name another local port
    // or a public https address. Plain http is accepted only from local to local. A refused or
    // empty address leaves the old one standing.
    const struct
    {
        std::string askedAt, told, goesTo;
    } cases[] = {
        {"https://a.test", "https://b.test:8443", "https://b.test:8443"},
        {"https://a.test", "http://a.test", "https://a.test"},
        {"https://a.test", "http://127.0.0.1:8080", "https://a.test"},
        {"https://a.test", "https://localhost", "https://a.test"},
        {"https://a.test", "", "https://a.test"},
        {"https://127.0.0.1:1", "http://127.0.0.1:2", "https://127.0.0.1:1"},
        {"https://127.0.0.1:1", "https://127.0.0.1:2", "https://127.0.0.1:2"},
        {"http://127.0.0.1:1", "http://127.0.0.1:2", "http://127.0.0.1:2"},
        {"http://127.0.0.1:1", "https://a.test", "https://a.test"},
        {"http://127.0.0.1:1", "http://a.test", "http://127.0.0.1:1"},
    };
    for (const auto& test : cases)
    {
        ConnectionConfig connection;
        connection.ServerURL = test.askedAt;
        connection.MoveTo(test.told);
        EXPECT_EQ(connection.ServerURL, test.goesTo) << test.askedAt << " was told " << test.told;
    }
}

TEST(Replies, HoldNoMomentBeyondTheCalendar)
{
    EXPECT_EQ(Helpers::EpochTimeToUTCTime(86400), base::DateTime(1970, 1, 2));
    // Values outside the calendar are held at its ends instead of overflowing.
    EXPECT_EQ(Helpers::EpochTimeToUTCTime(INT64_MAX).Year(), 9999);
    EXPECT_EQ(Helpers::EpochTimeToUTCTime(INT64_MIN), base::DateTime::MinValue());
}

TEST(Replies, ConvertNumbersAndNothingElse)
{
    const auto* map = new JsonMap{{"half", 2.5}, {"odd", 3.5}, {"text", "3"}, {"one", 1}, {"big", 3e10}, {"null", {}}};
    const std::unique_ptr<const JsonMap> owner(map);
    using namespace Helpers;
    // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. Cutting off would give 3
    // for the second, rounding up 3 for the first.
    EXPECT_EQ(TryGetTypedValue<int32_t>(*map, "half"), 2);
    EXPECT_EQ(TryGetTypedValue<int32_t>(*map, "odd"), 4);
    EXPECT_EQ(TryGetTypedValue<double>(*map, "one"), 1.0);
    // Text is not parsed even if it holds digits, 3e10 is beyond the 32-bit limit of 2147483647,
    // and a null is treated like a key that is absent.
    for (const char* key : {"text", "big", "null", "none"})
        EXPECT_EQ(TryGetTypedValue<int32_t>(*map, key), std::nullopt) << key;
    // Compared with nullptr, not nullopt: for a bool the helper hands out a pointer, and the
    // number 1 does not pass for true.
    EXPECT_EQ(TryGetTypedValue<bool>(*map, "one"), nullptr);
}

} // namespace Brenzo::Orbalt
