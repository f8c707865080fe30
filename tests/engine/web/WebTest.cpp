/*
 * Sends real requests to a LocalServer and checks what the client makes of the answers: status,
 * headers and body, the kinds of failure, waiting, the proxy, and local files. Requests run beside
 * the engine, so each test starts one and then steps frames through Wait until it is done. The
 * servers answer by the path asked for, which lets one server play several parts.
 */
#include "engine/Probe.h"
#include "engine/web/LocalServer.h"

#include "engine/web/Web.h"

#include <chrono>
#include <filesystem>
#include <fstream>

namespace engine::test
{

class WebTest : public EngineTest
{
protected:
    /// Frames until the request has ended; gives up after some seconds.
    bool Wait(const WebRequest& request)
    {
        // Measured by the steady clock, not in frames, since the answer comes in real time however
        // fast the frames go.
        const auto start = std::chrono::steady_clock::now();
        while (!request.Done() && std::chrono::steady_clock::now() - start < std::chrono::seconds(10))
        {
            Step();
            std::this_thread::yield();
        }
        return request.Done();
    }
};

TEST_F(WebTest, PostCarriesHeadersAndBytesAndReadsTheAnswer)
{
    std::string seen;
    const LocalServer server([&](const std::string& request) {
        // Written on the server's thread before the answer goes out, so the test may read it once
        // the request is done.
        seen = request;
        return std::string("HTTP/1.1 200 OK\r\nX-Token: abc\r\nContent-Length: 5\r\n\r\nhello");
    });
    // The length is given because the body has a zero byte in its middle; without it the text
    // would end after "a".
    const auto request = Web::Post(server.Address("/user"), {{"X-Key", "value"}}, std::string("a\0b", 3));
    EXPECT_FALSE(request->Done());
    ASSERT_TRUE(Wait(*request));
    EXPECT_FALSE(request->Failed()) << request->Error();
    EXPECT_EQ(request->Status(), 200);
    EXPECT_EQ(request->Body(), "hello");
    // Asked for in small letters though the server sent "X-Token": the case of a header's name
    // does not matter.
    EXPECT_EQ(request->Header("x-token"), "abc");
    EXPECT_EQ(seen.rfind("POST /user HTTP/1.1\r\n", 0), 0u);
    EXPECT_NE(seen.find("X-Key: value\r\n"), std::string::npos);
    // Seven bytes: the four that end the head and the three of the body, with nothing after them.
    EXPECT_TRUE(seen.ends_with(std::string("\r\n\r\na\0b", 7)));
}

TEST_F(WebTest, FailuresAreToldApartAndNothingHangs)
{
    const LocalServer server([](const std::string& request) -> std::string {
        if (request.starts_with("GET /broken"))
            return "HTTP/1.1 503 Busy\r\nContent-Length: 4\r\n\r\nbusy";
        return request.starts_with("GET /stalled") ? "stall" : "";
    });
    const auto broken = Web::Get(server.Address("/broken"));
    ASSERT_TRUE(Wait(*broken));
    EXPECT_TRUE(broken->Failed());
    // A failed request still tells the status and the body, if there was an answer; status 0 below
    // means that there was none.
    EXPECT_EQ(broken->Status(), 503);
    EXPECT_EQ(broken->Body(), "busy");

    const auto closed = Web::Get(server.Address("/closed"));
    ASSERT_TRUE(Wait(*closed));
    EXPECT_TRUE(closed->Failed());
    EXPECT_EQ(closed->Status(), 0);

    const auto stalled = Web::Get(server.Address("/stalled"));
    Step(50);
    EXPECT_FALSE(stalled->Done());
    // Ends the request at once, with no further step needed.
    stalled->Abort();
    EXPECT_TRUE(stalled->Done() && stalled->Failed());

    // The last argument is the time allowed, in seconds: far below the ten that Wait would give
    // it.
    const auto timed = Web::Get(server.Address("/stalled"), {}, 0.05f);
    ASSERT_TRUE(Wait(*timed));
    EXPECT_TRUE(timed->Failed());

    const auto nobody = Web::Get("http://127.0.0.1:1/");
    ASSERT_TRUE(Wait(*nobody));
    EXPECT_TRUE(nobody->Failed());
    // A line break in a value would start a header of its own, so it is refused by an exception
    // before anything is sent.
    EXPECT_THROW(Web::Get(server.Address(), {{"X-Key", "a\r\nX-Other: b"}}), base::ArgumentError);
}

TEST_F(WebTest, AnAnswerThatNeverComesIsWaitedForOnce)
{
    const LocalServer server([](const std::string& request) -> std::string {
        return request.starts_with("GET /stalled") ? "stall" : "HTTP/1.1 200 OK\r\n\r\n";
    });
    const auto start = std::chrono::steady_clock::now();
    const auto stalled = Web::Get(server.Address("/stalled"));
    Web::WaitForAnswers(0.5f);
    // If each of these 50 steps waited half a second for the stalled answer, they would take 25 s
    // and miss the limit of 5 s below.
    Step(50);
    const auto prompt = Web::Get(server.Address("/prompt"));
    // A single step must be enough for the prompt answer, though the stalled request is still
    // open.
    Step();
    Web::WaitForAnswers(0.0f);
    EXPECT_TRUE(prompt->Done());
    EXPECT_FALSE(stalled->Done());
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST_F(WebTest, TheWayToThisMachineNeedsNoProxyAndEndlessAnswersEnd)
{
    const LocalServer server([](const std::string& request) {
        // One byte more than a reply to a post may have. No length is announced, so the client can
        // find out only while reading.
        const size_t size = request.starts_with("POST /endless") ? Web::MaxPostReply + 1 : 5;
        return "HTTP/1.1 200 OK\r\n\r\n" + std::string(size, 'x');
    });
    // No proxy is expected at this port, so an answer from the near server shows that the way to
    // it went past the proxy. The variable holds for the whole process and is taken back once the
    // requests are done.
    setenv("http_proxy", "http://127.0.0.1:1", 1);
    const auto near = Web::Post(server.Address(), {}, "");
    const auto far = Web::Post("http://192.0.2.1/", {}, "");
    const auto endless = Web::Post(server.Address("/endless"), {}, "");
    ASSERT_TRUE(Wait(*near) && Wait(*far) && Wait(*endless));
    unsetenv("http_proxy");
    EXPECT_EQ(near->Body(), "xxxxx");
    EXPECT_TRUE(far->Failed());
    EXPECT_TRUE(endless->Failed());
    EXPECT_LE(endless->Body().size(), Web::MaxPostReply);
}

TEST_F(WebTest, LocalFilesAreReadButNeverPostedTo)
{
    const std::filesystem::path file = std::filesystem::path(testing::TempDir()) / "web_test.txt";
    // The stream is a temporary, so the file is written and closed before the request is made.
    std::ofstream(file) << "{}";
    const auto request = Web::Get("file://" + file.string());
    ASSERT_TRUE(Wait(*request));
    EXPECT_EQ(request->Body(), "{}");
    const auto posted = Web::Post("file://" + file.string(), {}, "x");
    ASSERT_TRUE(Wait(*posted));
    // Posting to a file does not throw; the request ends as failed.
    EXPECT_TRUE(posted->Failed());
    std::filesystem::remove(file);
    // The last letter is two bytes in UTF-8, and each is escaped by itself. A space becomes "%20",
    // not "+".
    EXPECT_EQ(Web::Escape("a b&ü"), "a%20b%26%C3%BC");
}

} // namespace engine::test
