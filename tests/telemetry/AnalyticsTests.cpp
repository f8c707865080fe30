#include "telemetry/Analytics.h"

#include "base/Errors.h"
#include "engine/Probe.h"
#include "engine/assets/Folders.h"
#include "engine/data/ObjectJson.h"
#include "engine/time/Time.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"
#include "telemetry/providers/AnalyticsFile.h"
#include "telemetry/providers/CloudAnalyticsProvider.h"
#include "telemetry/providers/KrellAnalyticsProvider.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// "Name: key=value, key=value"
std::string Describe(const std::string& name, const AnalyticEvent::Values& values)
{
    // Each pair follows a single space, so Load with a LoadTime of 12 reads "Load: LoadTime=12";
    // without values only "Load:" is left.
    std::string text = name + ":";
    for (const auto& [key, value] : values)
        text += " " + key + "=" + AnalyticEvent::ToText(value);
    return text;
}

/// Remembers what it hears.
class ToldProvider : public AnalyticsProvider
{
    ENGINE_TYPE_PLAIN(ToldProvider, AnalyticsProvider)

public:
    void ResumeSession() override { Hear("resume"); }
    void PauseSession() override { Hear("pause"); }
    void Send(const AnalyticEvent& event) override { Hear(Describe(event.Name, event.Attributes)); }
    void MonetisationEvent(const Purchase&) override {}
    void SetUserID(const std::string& id) override { Hear(id); }
    void StartTimer(const std::string& name) override { Hear(name); }

    std::vector<std::string> heard;
    // While this is set, whatever is told throws.
    bool isBroken = false;

private:
    void Hear(std::string what)
    {
        // Throws before it remembers, so a broken provider's list stays as it was.
        if (isBroken)
            throw base::Error("nobody there");
        heard.push_back(std::move(what));
    }
};

/// The engine's analytics, answering as told.
class ScriptedService : public AnalyticsService
{
public:
    explicit ScriptedService(Result answer) : m_answer(answer) {}
    Result CustomEvent(const std::string& name, const AnalyticEvent::Values& parameters) override
    {
        s_heard.push_back(Describe(name, parameters));
        return m_answer;
    }
    Result Transaction(const std::string& product, const base::Decimal& amount, const std::string& currency,
                       const std::string& receipt, const std::string& signature) override
    {
        s_heard.push_back(product + " " + amount.ToString() + " " + currency + " " + receipt + " " + signature);
        return m_answer;
    }
    // Static, as the service itself is given away to SetCurrent. It outlives each service, so
    // HeardOf clears it first.
    static inline std::vector<std::string> s_heard;

private:
    Result m_answer;
};

class AnalyticsTest : public engine::test::EngineTest
{
protected:
    // The current service is shared by the whole process and would otherwise stay for the next
    // test.
    ~AnalyticsTest() override { AnalyticsService::SetCurrent(nullptr); }

    // The component gets plain pointers to providers that the tests keep as locals.
    Analytics& Make(std::initializer_list<AnalyticsProvider*> providers)
    {
        auto* analytics = engine::SceneObject::Create("Analytics")->AddComponent<Analytics>();
        for (AnalyticsProvider* provider : providers)
            analytics->Providers.push_back(provider);
        return *analytics;
    }
    /// What the engine's service hears of one event within twenty seconds.
    std::vector<std::string> HeardOf(const AnalyticEvent& event, AnalyticsService::Result answer)
    {
        AnalyticsService::SetCurrent(std::make_unique<ScriptedService>(answer));
        ScriptedService::s_heard.clear();
        event.Send();
        // 100 frames of 0.2 seconds, enough for several further attempts if the provider makes
        // them.
        Step(100, 0.2f);
        return ScriptedService::s_heard;
    }
};

TEST_F(AnalyticsTest, LeavesOutWhatIsEmptyAndKeepsZero)
{
    AnalyticEvent event("Load");
    // An empty text adds nothing, while 0 and false are kept. A second value for a name replaces
    // the first at its old place, so Twice stays ahead of Off; an empty one leaves the old value
    // alone, so Off is still False.
    event.AddString("Nothing", "").AddInt("Zero", 0).AddString("Twice", "first").Add("Off", false);
    event.AddFloat("Half", 0.5f).AddString("Twice", "second").AddString("Off", "");
    EXPECT_EQ(Describe(event.Name, event.Attributes), "Load: Zero=0 Twice=second Off=False Half=0.5");
}

TEST_F(AnalyticsTest, OneThatFailsKeepsNobodyElseFromHearing)
{
    ToldProvider broken, told;
    // The broken one comes first in the list, so its error is thrown before the other has its
    // turn.
    broken.isBroken = true;
    Analytics& analytics = Make({&broken, &told});
    Analytics::SetUserId("7");
    Analytics::StartTimer("Load_Menu");
    Analytics::Event("Load").AddInt("LoadTime", 12).Send();
    EXPECT_THAT(told.heard, ElementsAre("7", "Load_Menu", "Load: LoadTime=12"));

    broken.isBroken = false;
    m_engine.SetFocus(false);
    m_engine.SetFocus(true);
    Step();
    // It heard nothing while it was broken, so the loss and return of the focus are all it has.
    EXPECT_THAT(broken.heard, ElementsAre("pause", "resume"));
    engine::DestroyNow(analytics.GetObject());
}

TEST_F(AnalyticsTest, ACallBeforeTheStartMakesNoEmptyOne)
{
    // None of these static calls may throw or create the component that they lack.
    Analytics::SetUserId("7");
    Analytics::Event("Load").Send();
    Analytics::StartTimer("Load_Menu");
    Analytics::StopAllTimers();
    EXPECT_THAT(engine::FindComponents<Analytics>(), IsEmpty());
}

TEST_F(AnalyticsTest, TheEnginesServiceIsAskedAgainOnlyWhileItIsNotReady)
{
    KrellAnalyticsProvider provider;
    Make({&provider});
    const AnalyticEvent event = Analytics::Event("Buy").AddString("Receipt", "secret").AddInt("Price", 3);
    using Result = AnalyticsService::Result;
    // The receipt is part of the event but does not reach the service.
    EXPECT_THAT(HeardOf(event, Result::Ok), ElementsAre("Buy: Price=3"));
    // Being refused for too many requests is final: one attempt. A service that isn't ready is
    // asked six times in the same twenty seconds.
    EXPECT_EQ(HeardOf(event, Result::TooManyRequests).size(), 1u);
    EXPECT_EQ(HeardOf(event, Result::NotInitialized).size(), 6u);

    provider.MonetisationEvent({.type = "gold",
                                .price = 1.99f,
                                .currencyCode = "EUR",
                                .formattedPrice = "",
                                .quantity = 1,
                                .transactionData = {{"Receipt", "r"}, {"Signature", "s"}},
                                .processType = "",
                                .userID = ""});
    // Only the last entry counts, since the six attempts from before are still in the list. The
    // price of 1.99f has to arrive as the decimal 1.99, without the float's further digits.
    EXPECT_EQ(ScriptedService::s_heard.back(), "gold 1.99 EUR r s");
}

/// What a client of the cloud's service hears.
class ToldClient : public CloudAnalyticsClient
{
public:
    void ResumeSession() override {}
    void PauseSession() override {}
    void RecordEvent(const CustomEvent& event) override { s_event = event; }
    void RecordEvent(const PurchaseEvent& event) override { s_purchase = event; }
    static inline CustomEvent s_event;
    static inline PurchaseEvent s_purchase;
};

TEST_F(AnalyticsTest, TheCloudHearsNothingUntilItHasAnAddress)
{
    // Make is a replaceable function shared by all providers; the usual one is kept and put back
    // at the end. The replacement also checks the settings that it is given.
    const auto usual = std::exchange(CloudAnalyticsClient::Make, [](const CloudAnalyticsClient::Settings& settings) {
        EXPECT_EQ(settings.address, "https://example.org/events");
        EXPECT_EQ(settings.identityRegion, "us-east-1");
        return std::make_unique<ToldClient>();
    });
    const auto send = [this](CloudAnalyticsProvider& provider) {
        Make({&provider});
        Analytics::Event("Long")
            .AddString("Fits", std::string(255, 'a'))
            .AddString("Detail", std::string(256, 'b'))
            .Add("Won", true)
            .Add("Id", int64_t{5'000'000'000})
            .AddFloat("Speed", 0.5f)
            .Send();
    };
    CloudAnalyticsProvider silent;
    send(silent);
    // Holds because no other test records into ToldClient.
    EXPECT_THAT(ToldClient::s_event.type, IsEmpty());

    CloudAnalyticsProvider told;
    engine::OverwriteFromJson(R"({"ServiceAddress": "https://example.org/events"})", told);
    send(told);
    // Each attribute is shortened to its length and last letter. 255 letters fit into one; 256 are
    // split into Detail0 with 255 and Detail1 with 1. Won is text with four letters that ends in
    // e, while the numbers travel as metrics.
    std::string heard;
    for (const auto& [name, text] : ToldClient::s_event.attributes)
        heard += name + "=" + std::to_string(text.size()) + text.back() + " ";
    for (const auto& [name, number] : ToldClient::s_event.metrics)
        heard += name + "=" + base::ToText(number) + " ";
    EXPECT_EQ(heard, "Fits=255a Detail0=255b Detail1=1b Won=4e Id=5000000000 Speed=0.5 ");
    CloudAnalyticsClient::Make = usual;
}

TEST_F(AnalyticsTest, AnAddressGetsWhatItMissed)
{
    std::vector<std::string> requests;
    const engine::test::LocalServer server{[&requests](const std::string& request) {
        requests.push_back(request);
        // The request is already in the list here, so a size of 1 means the first: that one is
        // turned away, later ones are accepted.
        return std::string(requests.size() == 1 ? "HTTP/1.1 503 Busy" : "HTTP/1.1 200 OK") +
               "\r\nContent-Length: 0\r\n\r\n";
    }};
    engine::Web::WaitForAnswers(5.0f);
    CloudAnalyticsProvider provider;
    engine::OverwriteFromJson(R"({"ServiceAddress": ")" + server.Address("/events") + "\"}", provider);
    Make({&provider});
    for (const char* name : {"First", "Second"})
    {
        Analytics::Event(name).AddInt("Level", 2).Send();
        // The pause makes the provider send what it has, so two rounds give two requests. The
        // second must carry First again, ahead of Second, because the first was refused.
        Analytics::PauseSession();
        Step(5);
    }
    engine::Web::WaitForAnswers(0.0f);
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_THAT(requests[0], testing::StartsWith("POST /events"));
    EXPECT_THAT(requests[1], testing::ContainsRegex("Level.:2.*First.*Second"));

    CloudAnalyticsProvider open;
    engine::OverwriteFromJson(R"({"ServiceAddress": "http://example.org/"})", open);
    // Plain http to another host is refused when an event is sent, not when the address is read.
    EXPECT_THROW(open.Send(AnalyticEvent("Load")), base::ArgumentError);
}

// The file

class AnalyticsFileTest : public engine::test::EngineTest
{
protected:
    AnalyticsFileTest() : m_folder(engine::CacheFolder())
    {
        // Emptied before and after each test, as the tests look at everything in the folder.
        std::filesystem::remove_all(m_folder);
        std::filesystem::create_directories(m_folder);
    }
    ~AnalyticsFileTest() override { std::filesystem::remove_all(m_folder); }

    AnalyticsService::Result Write(const std::string& text = "Pistol01")
    {
        // The Id is too large for 32 bits, so a narrowed number would show in the file.
        return m_file.CustomEvent("Load", {{"Weapon", text}, {"Id", int64_t{5'000'000'000}}, {"Won", true}});
    }

    const std::filesystem::path m_folder;
    AnalyticsFile m_file;
};

TEST_F(AnalyticsFileTest, KeepsALineForEachEvent)
{
    // A fixed time with a single-digit second, to see that it is written as 09.
    engine::Time::SetUtcNow(base::DateTime(2026, 10, 31, 23, 5, 9));
    EXPECT_EQ(Write("a \"b\""), AnalyticsService::Result::Ok);
    std::string line;
    std::getline(std::ifstream(m_folder / AnalyticsFile::FileName), line);
    // The quotes inside the text are escaped, while the number and the truth value stand without
    // quotes.
    EXPECT_EQ(line, R"({"time":"2026-10-31T23:05:09Z","event":"Load",)"
                    R"("parameters":{"Weapon":"a \"b\"","Id":5000000000,"Won":true}})");
}

TEST_F(AnalyticsFileTest, NeverTakesMoreThanTwoFullFiles)
{
    const std::string large(100'000, 'x');
    // Together at least 3.5 million bytes, and each write has to succeed although old lines must
    // make way.
    for (int i = 0; i < 35; ++i)
        ASSERT_EQ(Write(large), AnalyticsService::Result::Ok);
    // One event that is too large by itself is turned down, and leaves no further file behind.
    EXPECT_EQ(Write(std::string(2'000'000, 'x')), AnalyticsService::Result::SizeLimitReached);
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(m_folder))
    {
        names.push_back(file.path().filename());
        EXPECT_LE(static_cast<int64_t>(file.file_size()), AnalyticsFile::MostBytes);
    }
    EXPECT_THAT(names, testing::UnorderedElementsAre(AnalyticsFile::FileName, AnalyticsFile::PreviousFileName));
}

TEST_F(AnalyticsFileTest, ADiskThatRefusesCostsTheEventsAlone)
{
    // On Linux this device opens like a file, but each write to it fails for lack of space. With
    // buffered output that may show only on flushing.
    std::filesystem::create_symlink("/dev/full", m_folder / AnalyticsFile::FileName);
    EXPECT_EQ(Write(), AnalyticsService::Result::AnalyticsDisabled);

    std::filesystem::remove_all(m_folder);
    // Now the file can't even be opened, since its parent is no folder. The temporary stream
    // closes at the end of this line, so the obstacle is in place before the write.
    std::ofstream(m_folder) << "a file where the folder should be";
    EXPECT_EQ(Write(), AnalyticsService::Result::AnalyticsDisabled);
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
