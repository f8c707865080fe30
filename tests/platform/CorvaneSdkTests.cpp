/*
 * Runs the game's side of the platform library against a fake phone library, and against a desktop
 * where no library exists. On the phone, calls go out by method name and are recorded; answers
 * come back through a listener and complete what was pending, while events from the library wait
 * for the next frame. The tests share one global SDK instance, which each fixture sets up with
 * Initialize and removes again. The last tests cover the queue between threads and the making of
 * the API parts on first use.
 */
#include "engine/Engine.h"
#include "platform/FakePlatform.h"
#include "platform/corvane/ErrorCodes.h"
#include "platform/corvane/Initialization.h"
#include "platform/corvane/ResponseManager.h"
#include "platform/profiles/BrenzoCorvaneBridge.h"
#include "platform/profiles/MultiProfileCorvane.h"
#include "support/Fields.h"
#include "support/SteppedGame.h"
#include "text/Localisation.h"

#include <gmock/gmock.h>

#include <thread>

using namespace Corvane::Games;
using Android::Value;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

// A player as the library would hand it over: an object whose fields are read by these names.
std::shared_ptr<FakeObject> Player(const std::string& id, const std::string& name)
{
    return std::make_shared<FakeObject>(std::map<std::string, Value>{{"playerId", id}, {"handle", name}});
}

/// The platform's library on a phone, and the game's side of it.
class PlatformOnAPhone : public testing::Test, public SteppedGame, public FakePlatform
{
protected:
    // The bases are constructed first, so the fake library is in place when Initialize looks for
    // it. The calls made while starting up are forgotten, so that a test sees only its own.
    PlatformOnAPhone()
    {
        Initialization::Initialize();
        library->calls.clear();
    }
    // The instance is global and would otherwise live on into the next test.
    ~PlatformOnAPhone() override { CorvaneGamesSdk::SetInstance(nullptr); }

    // Valid only while an instance is set; tests that remove it must not call this afterwards.
    static PlatformSdk& Sdk() { return *CorvaneGamesSdk::Instance(); }
};

TEST_F(PlatformOnAPhone, SupportsWhatItsLibraryHas)
{
    EXPECT_EQ(Sdk().SdkVersion(), "7.1");
    EXPECT_TRUE(Sdk().IsAccessFeatureSupported() && Sdk().IsProfilesFeatureSupported() &&
                Sdk().IsBlobStoreFeatureSupported() && Sdk().IsStatsFeatureSupported() &&
                Sdk().IsLeaderboardsFeatureSupported() && Sdk().IsAchievementsFeatureSupported() &&
                Sdk().IsNotificationsFeatureSupported() && Sdk().IsDeepLinksFeatureSupported() &&
                Sdk().IsCrashReportingFeatureSupported() && Sdk().IsTelemetryFeatureSupported() &&
                Sdk().IsSocialFeatureSupported());
    // Asking twice must give the same part, as listeners added to one would be lost with another.
    EXPECT_EQ(&Sdk().StatsApi(), &Sdk().StatsApi());
}

TEST_F(PlatformOnAPhone, CallsItsLibraryByName)
{
    using Call = FakeObject::Call;
    const struct
    {
        // Makes one request through the public interface.
        std::function<void()> ask;
        // The method and arguments the library must receive for it. Enums travel as numbers, such
        // as TopLeft as 3 and KeepRemote as 1. Blobs travel as Base64, so the bytes 1, 2, 255, 4
        // become "AQL/BA==", without their "noon"; a blob without bytes goes as null. Telemetry
        // repeats the event's name inside its JSON, but a custom event's text is passed on as it
        // is, even when it is no JSON.
        Call call;
    } cases[] = {
        {[] { Sdk().AccessApi().ShowCorvaneAccessButton(Location::TopLeft); },
         {"showCorvaneAccessButton", {phone.activity, 3}}},
        {[] { Sdk().AccessApi().HideCorvaneAccessButton(); }, {"hideCorvaneAccessButton", {phone.activity}}},
        {[] { Sdk().AccessApi().ShowCorvaneAccessUIIfNecessary(); }, {"showCorvaneAccessUIIfNecessary", {}}},
        {[] { Sdk().AccessApi().RequestPlayerAccess(); }, {"requestPlayerAccess", {}}},
        {[] { Sdk().AccessApi().GetPlayerAuthorizationCode(); }, {"getPlayerAuthorizationCode", {}}},
        {[] { Sdk().ProfilesApi().GetProfiles({"a", "b"}); }, {"getProfiles", {Android::Texts{"a", "b"}}}},
        {[] { Sdk().ProfilesApi().SetPreferredLanguage("fr"); }, {"setPreferredLanguage", {"fr"}}},
        {[] { Sdk().ProfilesApi().ResetPreferredLanguage(); }, {"resetPreferredLanguage", {}}},
        {[] { Sdk().SocialApi().GetFriends(); }, {"getFriends", {}}},
        {[] { Sdk().SocialApi().GetBlocks(); }, {"getBlocks", {}}},
        {[] { Sdk().SocialApi().GetPresenceInfo({"a"}); }, {"getPresenceInfo", {Android::Texts{"a"}}}},
        {[] { Sdk().SocialApi().PresentSocialActionSheet("a"); }, {"presentSocialActionSheet", {"a"}}},
        {[] { Sdk().SocialApi().PresentBlockPlayerActionSheet("a"); }, {"presentBlockPlayerActionSheet", {"a"}}},
        {[] { Sdk().SocialApi().PresentReportPlayerActionSheet("a"); }, {"presentReportPlayerActionSheet", {"a"}}},
        {[] { Sdk().SocialApi().RemoveFriend("a"); }, {"removeFriend", {"a"}}},
        {[] { Sdk().StatsApi().SubmitStatRecordNow({"kills", 7}); }, {"submitStatNow", {"kills", 7}}},
        {[] { Sdk().StatsApi().SubmitStatRecord({"kills", 7}); }, {"submitStat", {"kills", 7}}},
        {[] { Sdk().StatsApi().GetAggregatedStat("kills"); }, {"getAggregatedStat", {"kills"}}},
        {[] { Sdk().LeaderboardsApi().GetTopLeaderboardEntries("N", 10, LeaderboardOption::Current); },
         {"getTopEntries", {"N", 10, 0}}},
        {[] {
             // The library wants the cursor before the count, the other way round from this
             // interface: "N", 10, "C" goes out as "N", "C", 10.
             Sdk().LeaderboardsApi().GetMoreLeaderboardEntries("N", 10, "C", FetchDirection::After,
                                                               LeaderboardOption::Previous);
         },
         {"getMoreEntries", {"N", "C", 10, 1, 1}}},
        {[] { Sdk().LeaderboardsApi().GetPlayerCentricLeaderboardEntries("N", 5, LeaderboardOption::Previous); },
         {"getEntriesAroundCurrentPlayer", {"N", 5, 1}}},
        {[] { Sdk().LeaderboardsApi().GetPlayerLeaderboardEntry("N", LeaderboardOption::Current); },
         {"getCurrentPlayerEntry", {"N", 0}}},
        {[] { Sdk().LeaderboardsApi().GetLeaderboardInfo("N", LeaderboardOption::Current); },
         {"getLeaderboardInfo", {"N", 0}}},
        {[] { Sdk().AchievementsApi().UnlockAchievement("First"); }, {"unlockAchievement", {"First"}}},
        {[] { Sdk().AchievementsApi().GetAchievements(); }, {"getAchievements", {}}},
        {[] { Sdk().AchievementsApi().ShowAchievementsPanel(); }, {"showAchievementsPanel", {}}},
        {[] { Sdk().BlobStoreApi().GetPlayerBlobs(); }, {"getBlobs", {}}},
        {[] { Sdk().BlobStoreApi().WritePlayerBlob("save", {Bytes{1, 2, 255, 4}, "noon"}); },
         {"writeBlob", {"save", "AQL/BA=="}}},
        {[] { Sdk().BlobStoreApi().WritePlayerBlob("save", {}); }, {"writeBlob", {"save", Value()}}},
        {[] { Sdk().BlobStoreApi().ReadPlayerBlob("save"); }, {"readBlob", {"save"}}},
        {[] { Sdk().BlobStoreApi().DeletePlayerBlob("save"); }, {"deleteBlob", {"save"}}},
        {[] { Sdk().BlobStoreApi().ResolveConflict("save", ConflictResolution::KeepRemote); },
         {"resolveConflict", {"save", 1}}},
        {[] { Sdk().NotificationsApi().RegisterNotificationToken("secret"); }, {"registerMessagingToken", {"secret"}}},
        {[] { Sdk().NotificationsApi().HandleNotificationEvent(NotificationEvent::Scheduled, "{}"); },
         {"notifyMessagingEvent", {5, "{}"}}},
        {[] { Sdk().DeepLinksApi().HandleDeepLink("mile://hub", false); }, {"handleDeepLink", {"mile://hub", false}}},
        {[] { Sdk().TelemetryApi().LogEvent(FirstTimeUserExperienceStepComplete(3, "Run")); },
         {"sendCLEvent",
          {"game.inGame.FTUEStepComplete",
           R"({"stepNumber":3,"stepName":"Run","name":"game.inGame.FTUEStepComplete"})"}}},
        {[] { Sdk().TelemetryApi().LogEvent(Custom("own", "no JSON")); }, {"sendCLEvent", {"own", "no JSON"}}},
        {[] { Sdk().PublishToEventSink("a", "b"); }, {"logToEventSink", {"a", "b"}}},
        {[] { Sdk().DoTestLogin("a@b", "c"); }, {"doTestLogin", {"a@b", "c"}}},
    };
    for (const auto& [ask, call] : cases)
    {
        // Gives the method an empty answer, so that the call itself succeeds and nothing more is
        // needed from the library.
        library->Answer(call.method, {});
        library->calls.clear();
        ask();
        // Exactly one call may be seen, so a request that also asks for something else fails here
        // too.
        EXPECT_THAT(library->calls, ElementsAre(call)) << call.method;
    }
    // The notification token above was "secret", which makes any trace of it in the log easy to
    // find.
    EXPECT_THAT(m_lines, testing::Not(testing::Contains(testing::HasSubstr("secret")))) << "a token was logged";
}

TEST_F(PlatformOnAPhone, ReadsAnswersOfOtherThreads)
{
    // The method returns at once with nothing; the real answer comes later through Reply, so the
    // request stays pending until then.
    library->Answer("getPresenceInfo", {});
    const auto presences = Sdk().SocialApi().GetPresenceInfo({"a", "b", "c"});
    EXPECT_FALSE(presences->IsComplete());
    auto online = std::make_shared<FakeObject>();
    // Enums of the library are Java objects, read by their ordinal; 0 is Online.
    online->Answer("ordinal", 0);
    const auto presence =
        std::make_shared<FakeObject>(std::map<std::string, Value>{{"playerId", "a"}, {"status", online}});
    // Joining at once means the answer has been delivered before the checks. Unlike an event, an
    // answer completes its request without a Step.
    std::thread([&] {
        library->Reply(Success(
            FakeMap({{"a", std::make_shared<FakeObject>(std::map<std::string, Value>{{"presence", presence}})},
                     {"b", std::make_shared<FakeObject>(std::map<std::string, Value>{{"error", Failure(-7001, {})}})},
                     {"c", std::make_shared<FakeObject>()}})));
    }).join();
    ASSERT_TRUE(presences->IsComplete());
    const PresenceInfoResults& players = presences->Result().Data;
    // Three players were asked for, but "c" came back with neither presence nor error and is left
    // out.
    ASSERT_EQ(players.size(), 2u);
    EXPECT_EQ(players.at("a").PresenceInfo->Status, PresenceStatus::Online);
    // The library's own code -7001 must arrive as the one the game knows.
    EXPECT_EQ(players.at("b").Error->code, ErrorCodes::Social::presenceInfoNotFound);

    library->Answer("getFriends", {});
    const auto friends = Sdk().SocialApi().GetFriends();
    // The null between the two players is skipped, so Bea moves up to index 1.
    library->Reply(Success(FakeList({Player("a", "Ann"), Value(), Player("b", "Bea")})));
    ASSERT_EQ(friends->Result().Data.size(), 2u);
    EXPECT_EQ(friends->Result().Data[1].Handle, "Bea");

    library->Answer("getTopEntries", {});
    const auto board = Sdk().LeaderboardsApi().GetTopLeaderboardEntries("N", 10, LeaderboardOption::Current);
    // The score is larger than 32 bits can hold (2,147,483,647 at most), so it must stay 64 bits
    // wide all the way.
    const auto page = std::make_shared<FakeObject>(std::map<std::string, Value>{
        {"startCursor", "from"},
        {"leaderboardEntries", FakeList({std::make_shared<FakeObject>(std::map<std::string, Value>{
                                   {"position", 1}, {"rank", 2}, {"score", int64_t{5'000'000'000}}})})}});
    // Whether there are more pages is asked through methods, while the cursor and the entries are
    // fields.
    page->Answer("getHasPreviousPage", false);
    page->Answer("getHasNextPage", true);
    library->Reply(Success(page));
    EXPECT_TRUE(board->Result().Data.HasMoreAfterEnd);
    EXPECT_EQ(board->Result().Data.LeaderboardEntries.at(0).Score, 5'000'000'000);

    library->Answer("readBlob", {});
    const auto blob = Sdk().BlobStoreApi().ReadPlayerBlob("save");
    // One stored copy of a blob in the library's form: Base64 text and the time of its last sync.
    const auto copy = [](const char* bytes) {
        return std::make_shared<FakeObject>(
            std::map<std::string, Value>{{"base64String", bytes}, {"serverSyncTimestamp", "noon"}});
    };
    // The answer holds both a blob and a conflict. Then only the conflict is passed on, lest the
    // game take the blob for settled. "AQI=" is the bytes 1 and 2, and the remote side, which is
    // absent, stays empty.
    library->Reply(Success(std::make_shared<FakeObject>(std::map<std::string, Value>{
        {"blobContainer", copy("AAAA")},
        {"conflict", std::make_shared<FakeObject>(std::map<std::string, Value>{{"local", copy("AQI=")}})}})));
    EXPECT_FALSE(blob->Result().Data.BlobContainer) << "the conflict counts";
    EXPECT_EQ(blob->Result().Data.Conflict->Local->Blob, (Bytes{1, 2}));
    EXPECT_FALSE(blob->Result().Data.Conflict->Remote);
}

TEST_F(PlatformOnAPhone, AnswersThatAreBadOrLateHarmNothing)
{
    library->Answer("getPlayerAuthorizationCode", {});
    library->Answer("readBlob", {});
    const auto refused = Sdk().AccessApi().GetPlayerAuthorizationCode();
    // An answer with both error and data counts as a failure.
    library->Reply(std::make_shared<FakeObject>(
        std::map<std::string, Value>{{"error", Failure(-7, "no network")}, {"data", Named("code")}}));
    // A second answer to the same request must not replace the first; the error is still there
    // afterwards.
    library->Reply(Success(Named("late")));
    EXPECT_EQ(refused->Result().Error, (CorvaneError{-7, "no network"}));
    // The code -7 leads to the key of a text about the network.
    EXPECT_EQ(ErrorCodeStrings::GetErrorString(refused->Result()), "ErrorCommonNetwork");

    // From the outside in: no answer at all, a success without data, a number where an object
    // belongs, an object without the needed fields, and a blob whose text isn't Base64.
    const Value unreadable[] = {Value(), Success(Value()), Success(42), Success(std::make_shared<FakeObject>()),
                                Success(std::make_shared<FakeObject>(std::map<std::string, Value>{
                                    {"blobContainer", std::make_shared<FakeObject>(std::map<std::string, Value>{
                                                          {"base64String", "no Base64"}})}}))};
    for (const Value& answer : unreadable)
    {
        const auto blob = Sdk().BlobStoreApi().ReadPlayerBlob("save");
        library->Reply(answer);
        ASSERT_TRUE(blob->IsComplete()) << "whoever asked would wait for ever";
        // Whatever can't be read still completes the request, with an internal error in place of
        // data.
        EXPECT_EQ(blob->Result().Error->code, ErrorCodes::Common::Internal);
    }
    m_errors.clear();

    // The library may hold its listener longer than the SDK lives. This copy keeps it, so that it
    // can be called after the instance is gone.
    const Android::ProxyPtr asker = library->listener;
    CorvaneGamesSdk::SetInstance(nullptr);
    // There is nothing to compare here: the test is that both calls return without touching the
    // SDK that was removed.
    asker->Invoke("onResult", {Success(Named("nobody asks any more"))});
    events->Invoke("onCvEvent", {"{}"});
    m_errors.clear();
}

TEST_F(PlatformOnAPhone, TellsOfItsEventsInOrder)
{
    std::vector<std::string> heard;
    IAccessApi& access = Sdk().AccessApi();
    access.OnCorvaneUIShown.Add([&] { heard.emplace_back("shown"); });
    access.OnCorvaneUIHidden.Add([&] { heard.emplace_back("hidden"); });
    // Either side can be empty: Previous when nobody was signed in, Current when nobody is now.
    access.OnPlayerAccessChanged.Add([&](const PlayerAccessEvent& change) {
        heard.push_back((change.Previous ? change.Previous->PlayerId : "nobody") + " to " +
                        (change.Current ? change.Current->PlayerId : "nobody"));
    });
    // Sends an event from a thread of its own and waits for that thread, so events arrive in the
    // order of the calls. The message is put inside a JSON string as it is, which is why callers
    // write its quotes already escaped.
    const auto tell = [this](const std::string& id, const std::string& message = "") {
        std::thread([&] {
            events->Invoke("onCvEvent", {R"({"eventId":")" + id + R"(","eventMsg":")" + message + "\"}"});
        }).join();
    };
    tell("onCorvaneUiVisible");
    // An empty playerId means nobody, just as a missing player does in the "{}" further down.
    tell("onUserStateChange", R"({\"current\":{\"playerId\":\"a\"},\"previous\":{\"playerId\":\"\"}})");
    tell("onUserStateChange", R"({\"current\":{\"playerId\":\"b\"},\"previous\":{\"playerId\":\"a\"}})");
    tell("onUserStateChange", "{}");
    EXPECT_THAT(heard, IsEmpty()) << "that was another thread";
    // Listeners run on the game's thread, when the frame takes up what was left for it.
    Step();
    EXPECT_THAT(heard, ElementsAre("shown", "nobody to a", "a to b", "nobody to nobody"));

    heard.clear();
    // Text that can't be parsed is logged as one error and reaches no listener.
    events->Invoke("onCvEvent", {"no JSON"});
    EXPECT_EQ(m_errors.size(), 1u);
    tell("onCorvaneUiHidden");
    // An event of unknown name ends the deliveries of that frame. The first Step therefore brings
    // one "hidden", and the one queued behind the unknown event comes with the next Step instead
    // of being lost.
    tell("onSomethingNew");
    tell("onCorvaneUiHidden");
    Step();
    EXPECT_THAT(heard, ElementsAre("hidden"));
    Step();
    EXPECT_THAT(heard, ElementsAre("hidden", "hidden"));

    heard.clear();
    ISocialApi& social = Sdk().SocialApi();
    social.OnFriendAdded.Add([&](const Corvane::Games::Profile& player) { heard.push_back(player.Handle); });
    social.OnPresenceUpdated.Add([&](const PresenceInfo& player) {
        heard.push_back(player.PlayerID + (player.Status == PresenceStatus::Online ? " is here" : " is away"));
    });
    // A friend without a playerId is dropped, so "nobody" is never heard. The status "busy"
    // arrives as something other than Online, which the listener above calls away.
    for (const char* message :
         {R"({"eventId":"onFriendAdded","eventMsg":"{\"handle\":\"nobody\"}"})",
          R"({"eventId":"onFriendAdded","eventMsg":"{\"playerId\":\"a\",\"handle\":\"Ann\"}"})",
          R"({"eventId":"onPresenceUpdated","eventMsg":"{\"playerId\":\"a\",\"status\":\"online\"}"})",
          R"({"eventId":"onPresenceUpdated","eventMsg":"{\"playerId\":\"a\",\"status\":\"busy\"}"})"})
        events->Invoke("onSocialEvent", {message});
    // Even events sent from the game's own thread wait for the frame.
    Step();
    EXPECT_THAT(heard, ElementsAre("Ann", "a is here", "a is away"));
}

TEST_F(PlatformOnAPhone, ReportsOfCrashesSayWhoPlays)
{
    // Outlives each client, which only refers to it, so what was reported can still be read after
    // the SDK is gone.
    struct Reports
    {
        CrashAttributes attributes;
        std::string address, symbols;
    } reports;
    struct Client : CrashReportClient
    {
        explicit Client(Reports& reports) : reports(reports) {}
        void SetAttributes(const CrashAttributes& changed) override
        {
            // Merges, as later calls bring only what has changed; attributes not mentioned keep
            // their value.
            for (const auto& [key, value] : changed)
                reports.attributes[key] = value;
        }
        void Send(const std::string&) override {}
        void AddBreadcrumb(const std::string&) override {}
        void SetSymbolicationId(const std::string& id) override { reports.symbols = id; }

        Reports& reports;
    };
    // Starts the record afresh with the attributes known at creation, then hands out a client that
    // writes into it.
    CrashReportClient::Make = [&](const CrashReportClient::Settings& settings, const CrashAttributes& attributes) {
        reports = {attributes, settings.submissionAddress, {}};
        return std::make_unique<Client>(reports);
    };
    CrashReportClient::SubmissionBaseAddress = "https://crashes.test/corvane/";
    // The fixture has already initialised once without this factory, so it takes a second time for
    // the client to be made.
    Initialization::Initialize();
    // The factory is static and refers to locals of this test, so it must not stay behind for
    // others.
    CrashReportClient::Make = nullptr;

    EXPECT_EQ(reports.address, "https://crashes.test/corvane/game/json");
    EXPECT_EQ(reports.symbols, "symbols");
    EXPECT_EQ(reports.attributes[AttributeKeys::ApplicationForeground], "True");
    // Values are optional; a model that isn't known reads as empty, not as some placeholder text.
    EXPECT_EQ(reports.attributes[AttributeKeys::DeviceModel], std::nullopt);
    // A change of configuration reaches the crash reports at once, without a Step. The SDK's
    // version, which this change doesn't mention, must still be there.
    library->listener->Invoke("onConfigChanged", {std::make_shared<FakeObject>(std::map<std::string, Value>{
                                                     {"playerId", "p2"}, {"applicationIsInForeground", false}})});
    EXPECT_EQ(reports.attributes[AttributeKeys::PlayerID], "p2");
    EXPECT_EQ(reports.attributes[AttributeKeys::NativeSdkVersion], "7.1");
    Sdk().CrashReportingApi().AddAttribute("stage", "3");
    EXPECT_EQ(reports.attributes["stage"], "3");

    // The listener lives on in the library, but with the instance gone a change of player must go
    // nowhere: "p3" is not taken over.
    CorvaneGamesSdk::SetInstance(nullptr);
    library->listener->Invoke("onConfigChanged", {std::make_shared<FakeObject>(std::map<std::string, Value>{
                                                     {"playerId", "p3"}, {"applicationIsInForeground", true}})});
    EXPECT_EQ(reports.attributes[AttributeKeys::PlayerID], "p2") << "the library keeps its listeners";
}

TEST_F(PlatformOnAPhone, CanTellOfEventsWhileItIsAskedTo)
{
    std::vector<std::string> heard;
    // Lets the library call back while it is still being registered with, first on the same thread
    // and then on another that is waited for. If the registering code held a lock that its event
    // handler needs too, this would never return.
    library->methods["registerCorvaneCallback"] = [this](const Android::Arguments&) {
        const std::string shown = R"({"eventId":"onCorvaneUiVisible","eventMsg":""})";
        library->listener->Invoke("onCvEvent", {shown});
        std::thread([&] { library->listener->Invoke("onCvEvent", {shown}); }).join();
        return Value();
    };
    Initialization::Initialize();
    // The constructor has cleared the earlier calls, so only those of the second Initialize are
    // counted.
    EXPECT_EQ(std::ranges::count(library->calls, "init", &FakeObject::Call::method), 1) << "one library is enough";
    // Added after both events were sent, yet it hears them, because they wait for the next frame.
    Sdk().AccessApi().OnCorvaneUIShown.Add([&] { heard.emplace_back("shown"); });
    Step(2);
    EXPECT_THAT(heard, ElementsAre("shown", "shown"));
}

TEST_F(PlatformOnAPhone, WhoeverSignsInThereIsThePlayer)
{
    // Adds the Step without which the change would stay in the queue.
    const auto tellOfChange = [this](const std::string& current, const std::string& previous) {
        TellOfChange(current, previous);
        Step();
    };
    engine::SceneObject::Create("Bridge")->AddComponent<BrenzoCorvaneBridge>();
    engine::SceneObject* shield = engine::SceneObject::Create("Shield");
    auto& players = *engine::SceneObject::Create("Players")->AddComponent<MultiProfileCorvane>();
    // Starts hidden, so that the check below can tell that Initialise has shown it.
    SetField(players, "m_background", engine::Ref<engine::SceneObject>(shield));
    shield->SetActive(false);

    std::vector<std::string> heard;
    // The profile before is null at the first sign-in; the new one is there at each call.
    players.OnUserProfileChanged().Add(&players, [&](const UserProfilePtr& before, const UserProfilePtr& now) {
        heard.push_back((before ? before->GamerProfileId : "nobody") + " to " + now->GamerProfileId + ", " +
                        now->Language);
    });
    // The routine runs up to its first wait at once, so the shield is up before any frame has
    // passed.
    players.StartRoutine(players.Initialise());
    EXPECT_TRUE(shield->ActiveSelf()) << "the game waits until somebody signs in";
    EXPECT_FALSE(players.GetProfile());

    SignIn("a", "fr-FR", "secret");
    tellOfChange("a", "");
    // A language the game doesn't have, such as "xx", is reported as unsupported instead of
    // leaving the one of the player before.
    SignIn("b", "xx", "secret");
    tellOfChange("b", "a");
    // The same player again is no change, so only two entries are heard.
    tellOfChange("b", "b");
    EXPECT_THAT(heard, ElementsAre("nobody to a, french", "a to b, " + std::string(Localisation::UnsupportedLanguage)));
    // Each player's files are kept apart by the id in the path.
    EXPECT_EQ(players.GetProfile()->ProfileFilePath, "cv_b");

    // Hidden by hand, so that only the sign-out can bring it back.
    shield->SetActive(false);
    tellOfChange("", "b");
    EXPECT_TRUE(shield->ActiveSelf());
    EXPECT_THAT(m_lines, testing::Not(testing::Contains(testing::HasSubstr("secret")))) << "a token was logged";
}

/// A desktop, where nothing stands behind it.
class PlatformOnADesktop : public testing::Test, public SteppedGame
{
protected:
    // Without a fake library underneath, Initialize sets up the parts that do nothing.
    PlatformOnADesktop() { Initialization::Initialize(); }
    ~PlatformOnADesktop() override { CorvaneGamesSdk::SetInstance(nullptr); }

    // Runs frames until the answer is there, expects it to carry no error and gives its data.
    template <typename T>
    T Await(const PendingPtr<T>& pending)
    {
        EXPECT_TRUE(StepUntil([&] { return pending->IsComplete(); }));
        EXPECT_FALSE(pending->Result().Error);
        return pending->Result().Data;
    }
};

TEST_F(PlatformOnADesktop, AnswersWithoutDoingAnything)
{
    PlatformSdk& sdk = *CorvaneGamesSdk::Instance();
    EXPECT_EQ(sdk.SdkVersion(), "unversioned");
    EXPECT_FALSE(sdk.IsAccessFeatureSupported() || sdk.IsStatsFeatureSupported() || sdk.IsSocialFeatureSupported());
    // Though nothing stands behind it, the language is remembered, as the next line reads it back
    // from the profile.
    EXPECT_EQ(Await(sdk.ProfilesApi().SetPreferredLanguage("fr")), "fr");
    EXPECT_EQ(sdk.ProfilesApi().GetCurrentProfile().Data->PreferredLanguage, "fr");
    EXPECT_EQ(sdk.ProfilesApi().GetCurrentProfile().Data->GetLegacyGamerProfileID().Error->code, -9);
    EXPECT_EQ(Await(sdk.StatsApi().SubmitStatRecordNow({"kills", 7})).AggregatedStat->Value, 7);
    EXPECT_FALSE(Await(sdk.AchievementsApi().UnlockAchievement("First"))->IsLocked);
    // A blob that was never written comes as an empty container, not as an error or a missing one.
    EXPECT_EQ(Await(sdk.BlobStoreApi().ReadPlayerBlob("save")).BlobContainer->Blob, Bytes());
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PlatformOnADesktop, RunsWhatOtherThreadsLeaveForTheNextFrame)
{
    std::vector<int> done;
    std::thread([&] {
        // The first response adds another while it runs. Both are done within the same Step, in
        // order, so a response may leave more work without losing a frame.
        ResponseManager::AddNewResponseFromAnyThread([&] {
            done.push_back(1);
            ResponseManager::AddNewResponseFromAnyThread([&] { done.push_back(2); });
        });
        // An empty function may be queued too and must not stop the others.
        ResponseManager::AddNewResponseFromAnyThread({});
    }).join();
    EXPECT_THAT(done, IsEmpty());
    Step();
    EXPECT_THAT(done, ElementsAre(1, 2));
}

TEST(PlatformsParts, AreMadeOnceForAllThreads)
{
    // Counts how often the part is made. The first attempt fails, to show that a failure isn't
    // kept and the next request tries again.
    struct Counted : PlatformSdk
    {
        std::unique_ptr<IStatsApi> CreateStatsApi() override
        {
            if (++made == 1)
                throw std::runtime_error("not yet");
            // Holds the making up long enough for the other threads to ask while it is still going
            // on.
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            return std::make_unique<NoOpStatsApi>();
        }
        std::atomic<int> made = 0;
    } sdk;
    EXPECT_THROW(sdk.StatsApi(), std::runtime_error);
    IStatsApi* seen[4]{};
    std::vector<std::thread> threads;
    // Each thread writes to its own place in the array, so no lock is needed; the joins below make
    // the results visible here.
    for (IStatsApi*& api : seen)
        threads.emplace_back([&] { api = &sdk.StatsApi(); });
    for (std::thread& thread : threads)
        thread.join();
    // One attempt failed and one succeeded; four threads asking together add no more.
    EXPECT_EQ(sdk.made, 2);
    EXPECT_THAT(seen, testing::Each(seen[0]));
}

} // namespace
