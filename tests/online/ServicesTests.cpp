/*
 * Calls the client's services directly against a running backend, without the whole game, and
 * checks their answers. The fixture turns on logging of answers, starts server and client and
 * signs in a player; its destructor then searches the log for secrets and checks that no errors
 * were gathered. Await turns most requests into plain results, while a few tests step frames by
 * hand. Events depend on the order of calls: the client's clock and the inbox come before the
 * events, and the events before scores, boards and rewards. Bundles are served by a small local
 * server of the fixture.
 */
#include "online/BackendFixture.h"

#include "core/log/KrellLogger.h"
#include "core/log/Log.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/web/LocalServer.h"
#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/services/AWSServicesService.h"
#include "online/orbalt/services/BlobService.h"
#include "online/orbalt/services/DeprecatedMessagingService.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/PollService.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/PublicUserStateService.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "online/orbalt/services/RewardService.h"
#include "online/orbalt/services/TimeService.h"

namespace Brenzo::Orbalt
{

using namespace testing;
using namespace Services;
using Core::JsonMap;

class ServicesTest : public BackendTest
{
protected:
    ServicesTest()
    {
        LogAnswers();
        // Whoever says their own name is believed.
        m_settings.checkToken = [](const std::string&, const std::string& token) { return std::optional(token); };
        StartServer();
        StartClient();
        SignIn();
    }
    ~ServicesTest() override
    {
        // Proves that answers were logged at all; without it the search for secrets below would
        // pass on an empty log.
        EXPECT_THAT(m_log, HasSubstr("JSON Response"));
        for (const std::string& secret : m_secrets)
            EXPECT_THAT(m_log, Not(HasSubstr(secret)));
        EXPECT_THAT(m_errors, IsEmpty());
    }

    static constexpr int WeeklyEvent = static_cast<int>(Monday * 8 + 3);

    /// The same bundle under every address.
    engine::test::LocalServer m_bundles{[](const std::string&) {
        const std::vector<std::byte> bundle = engine::BundleWriter("news", {}).Finish();
        // The length is given with the pointer because a bundle is binary and may hold zero bytes,
        // at which a plain C string would end.
        return "HTTP/1.1 200 OK\r\n\r\n" + std::string(reinterpret_cast<const char*>(bundle.data()), bundle.size());
    }};

private:
    /// Also after a test with the whole game, which keeps quiet about them.
    static void LogAnswers()
    {
        using namespace Core::Logging;
        const auto config =
            std::make_shared<KrellLogConfig>("Core", true, LogLevel::NoVerbose, engine::Colour(), false);
        Log::CreateOrGetCategoryWithLogger<KrellLogger>(config);
        config->GiveWay(); // to that of the next game
    }
};

TEST_F(ServicesTest, PlayersSignInByEveryWay)
{
    auto& users = Service<UserService>();
    const int64_t id = users.CurrentUser()->OrbaltID;
    std::vector<UserPtr> told;
    const auto changed = users.LoginChanged.Add([&](const UserPtr& user) { told.push_back(user); });

    EXPECT_TRUE(users.CurrentUser()->IsAnonymous());
    EXPECT_EQ(Await(users.ChangeCurrentUserAlias("Ann")).User->Alias, "Ann");
    EXPECT_TRUE(Await(users.UpdateCurrentFriends()).Success);
    // Adding a service keeps the account, so the id stays as it was; the upgrade below makes the
    // new service the primary one.
    EXPECT_EQ(Await(users.AttachService({}, "google", "ann@google")).User->OrbaltID, id);
    EXPECT_EQ(Await(users.UpgradeUser({}, "facebook", "ann@facebook")).User->PrimaryAuthService()->Type, "facebook");
    EXPECT_EQ(Await(users.CreateAuthenticatedUser({}, "google", "bo")).User->PrimaryAuthService()->ID, "bo");
    // None of the calls so far has changed who is current, not even the making of a second user,
    // so the listener has heard nothing.
    EXPECT_THAT(told, IsEmpty());

    for (const bool version1 : {true, false})
    {
        const std::string name = version1 ? "cat" : "dan";
        const UserPtr made = Await(users.CreateCorvaneUser({}, name, name, version1)).User;
        const UserPtr seen = Await(users.LoginCorvane({}, name, name, false, version1)).User;
        EXPECT_EQ(seen->OrbaltID, made->OrbaltID);
        // Logging in hands back the user without making them current; the switch in the next line
        // does that and tells the listener.
        EXPECT_EQ(users.CurrentUser()->OrbaltID, id);
        users.SwitchToLoggedInUser(seen);
        EXPECT_EQ(told.back(), seen);
        // Goes back to the first account by the service attached above, which the second round's
        // comparison with id needs.
        users.SetCurrentUser(Await(users.Login({}, "google", "ann@google", false)).User);
    }
    users.Logout();
    EXPECT_EQ(told.back(), nullptr);
}

TEST_F(ServicesTest, TheSaveGoesThereAndBackAndKnowsItsOwn)
{
    using State = PrivateUserStateService::SyncState;
    auto& saves = Service<PrivateUserStateService>();
    EXPECT_EQ(Await(saves.Synchronise({})).SyncState, State::UpToDate); // nobody has saved yet

    // Too large for a double, which holds every whole number only up to two to the power of 53.
    // Were it read as one, it and the neighbour set further down would become the same number.
    saves.SetUserStateData("svt", int64_t{639012345678901234});
    saves.SetUserStateData("ratio", 0.1f);
    EXPECT_TRUE(Await(saves.Synchronise({})).Success);
    const std::string version = saves.LocalDataKey();

    // The backend took a write, and the client never heard of it.
    saves.SetUserStateData("gold", 7);
    Await(saves.Synchronise({}));
    // Sets the client back to the version before its last write. The backend is ahead, but its
    // data are the client's own, so no conflict arises and the client takes the newer version.
    saves.GenerateProfileConflict(version);
    EXPECT_EQ(Await(saves.Synchronise({})).SyncState, State::UpToDate);
    EXPECT_NE(saves.LocalDataKey(), version);

    saves.SetUserStateData("svt", int64_t{639012345678901235});
    saves.SetUserStateData("gold", 8);
    // An unknown version together with changed data is a true conflict: the backend still has gold
    // 7, the client 8. Choosing the client sends its data, as the read below shows.
    saves.GenerateProfileConflict("another");
    EXPECT_EQ(Await(saves.Synchronise({})).SyncState, State::ConflictedServer);
    EXPECT_EQ(*saves.ServerData()->At("gold").As<int64_t>(), 7);
    EXPECT_TRUE(Await(saves.Resolve(PrivateUserStateService::ResolveChoice::Client, {})).Success);

    const JsonMap read = Await(saves.Synchronise({}, true)).LocalData;
    EXPECT_EQ(*read.At("svt").As<int64_t>(), 639012345678901235);
    EXPECT_EQ(*read.At("gold").As<int64_t>(), 8);
    EXPECT_TRUE(saves.AllDataRevisionsSynced());
}

TEST_F(ServicesTest, PublicTextsClockAndConfigurationAnswer)
{
    auto& texts = Service<PublicUserStateService>();
    Await(texts.SetCurrentUserState("12 runs"));
    EXPECT_EQ(Await(texts.FetchCurrentUserState()).at(0)->State, "12 runs");

    auto& clock = Service<TimeService>();
    // The backend's clock goes an hour ahead of the device's, so the offset must be 3600 seconds,
    // give or take one for the time the request takes.
    m_now += 3600;
    clock.Synchronise(false);
    Step(3);
    EXPECT_EQ(clock.ServerTimeReliability, TimeService::Reliability::TimeReliable);
    EXPECT_NEAR(static_cast<double>(clock.LocalToServerOffsetRaw), 3600.0, 1.0);

    auto& config = Service<RemoteConfigService>();
    EXPECT_TRUE(Await(config.RequestLatestConfig(true)));
    EXPECT_EQ(config.GetResource("DailyRotationOverride")->GetResourceValue("Ordering", ""), "-1");
    config.LoadOfflineResources();
    EXPECT_EQ(config.GetResource("SpotlightOverride")->State(), RemoteConfigResource::ResourceState::LoadedOffline);
    EXPECT_TRUE(Await(config.DownloadConfigPayloads()));
}

TEST_F(ServicesTest, TheConfigurationIsThereOnceBundlesAreThatOthersBeganToLoad)
{
    // Stored before LoadOfflineResources, which reads it. The address points to the local bundle
    // server.
    Core::Storage::KeyValueStorage::SetValue(RemoteConfigService::c_offlineResourcesKey,
                                             R"([{"resource_name": "News", "resource_version": "1", "payload": {
            "guid": "News", "alias": "News", "hash": "1", "id": 1, "version": 1, "crc": 0, "url": ")" +
                                                 m_bundles.Address("/news") + "\"}}]");
    auto& config = Service<RemoteConfigService>();
    config.LoadOfflineResources();
    // Begins the load apart from DownloadConfigPayloads, with a callback of its own. The later
    // call must then count a payload that is already on its way, or its wait would not end.
    config.GetResource("News")->DownloadPayload(false, [](const RemoteConfigResource&, const Download&) {});
    EXPECT_TRUE(Await(config.DownloadConfigPayloads()));
    EXPECT_EQ(config.GetResource("News")->Payload->Bundle()->Name(), "news");
}

TEST_F(ServicesTest, OfABundleTheLatestVersionAloneIsKept)
{
    for (const int version : {1, 2})
    {
        PayloadDescription news;
        news.Alias = "News";
        news.URL = m_bundles.Address("/news.bundle");
        news.Version = version;
        const Download download = CoreObjectManager::Downloader->DownloadPayload(news, [](const Download&) {});
        while (!download->Done())
            Step();
        download->Bundle()->Unload(true);
        // The cache key is the version with -0 after it: 1-0 in the first round, 2-0 in the
        // second, whose arrival removes the first.
        EXPECT_TRUE(engine::BundleCache::Has("News", std::to_string(version) + "-0"));
    }
    EXPECT_FALSE(engine::BundleCache::Has("News", "1-0"));
}

TEST_F(ServicesTest, BundlesComeOnlyFromWhereTheBackendMayLead)
{
    // The connection now names another server than the one the bundles come from, so both forms of
    // address are to be refused.
    m_connection.ServerURL = "https://backend.test";
    for (const std::string ending : {"", ".bundle"})
    {
        PayloadDescription news;
        news.Alias = "Unsafe";
        news.URL = m_bundles.Address("/news" + ending);
        bool isOver = false;
        const Download download =
            CoreObjectManager::Downloader->DownloadPayload(news, [&](const Download&) { isOver = true; });
        for (int frame = 0; frame < 100 && !isOver; ++frame)
            Step();
        EXPECT_TRUE(isOver) << "or the configuration would wait for ever";
        EXPECT_FALSE(download->Bundle());
        EXPECT_NE(download->Error(), "");
    }
}

TEST_F(ServicesTest, EventsAreFoundPlayedAndPaid)
{
    Service<TimeService>().Synchronise(true);
    auto& inbox = Service<MessagingService>();
    EXPECT_TRUE(Await(inbox.RefreshMessages()));
    auto& events = Service<LimitedTimeEventService>();
    EXPECT_EQ(Await(events.RefreshInboxEvents(false))->size(), 18u);
    EXPECT_EQ(Await(events.RefreshInboxEvents(false))->size(), 18u); // by their hashes

    const LimitedTimeEvent& event = *events.CurrentEvents().At(WeeklyEvent);
    const auto submitted = Await(events.SubmitScoreForEvent(event, 500, "meta", {}));
    EXPECT_FALSE(submitted.Error);
    EXPECT_EQ(submitted.Submissions.at(0).HighestScore, 500);

    auto& boards = Service<LeaderboardService>();
    const std::string board = event.Leaderboards->at(0).Name;
    // Below the 500 already submitted, so it is no new best, and the read below still finds the
    // text of the first score.
    EXPECT_FALSE(Await(boards.PostScore(400, board)).Submissions.at(0).IsHighScore);
    const auto read =
        Await(boards.RequestLeaderboard(LeaderboardService::ScoreRequestType::TopScores, board, 10, false, true, true));
    EXPECT_EQ(read.Scores.at(0).ScoreMetaData, "meta");
    EXPECT_EQ(read.UserPartition, 1);
    EXPECT_FALSE(read.IsExpired);
    EXPECT_EQ(Await(boards.RequestLeaderboardRanks({1, 2}, board, true, false)).Scores.size(), 1u);

    // Takes the backend past the end of the event, when ranks are final and the reward can be
    // asked for.
    m_now += 8 * Day;
    EXPECT_EQ(Await(events.GetRankedRewardData(event)).Reward->Items().at(0).Data, R"({"PremiumCurrency":100})");
    EXPECT_TRUE(Await(inbox.RefreshMessages()));
    ASSERT_EQ(inbox.UserMessages().size(), 1u);
    EXPECT_TRUE(Await(inbox.UserMessages().front()->MarkMessageRead(Message::MarkedRead())));
    EXPECT_TRUE(Await(inbox.RefreshMessages()));
    EXPECT_THAT(inbox.UserMessages(), IsEmpty());

    // The client goes by its own idea of the backend's time, so it must hear of the eight days
    // before the purge.
    Service<TimeService>().Synchronise(true);
    Step(3);
    events.PurgeAllExpiredEvents(0);
    EXPECT_FALSE(events.CurrentEvents().Contains(WeeklyEvent));
}

TEST_F(ServicesTest, BoardsHoldAHundredPlayersEach)
{
    Service<TimeService>().Synchronise(true);
    EXPECT_TRUE(Await(Service<MessagingService>().RefreshMessages()));
    auto& events = Service<LimitedTimeEventService>();
    Await(events.RefreshInboxEvents(false));
    const LimitedTimeEvent& event = *events.CurrentEvents().At(WeeklyEvent);
    const std::string board = event.Leaderboards->at(0).Name;
    const auto read = [&] {
        // Asks for 200, more than a board holds, so the board's size and not the request limits
        // the answer.
        return Await(Service<LeaderboardService>().RequestLeaderboard(LeaderboardService::ScoreRequestType::TopScores,
                                                                      board, 200))
            .Scores;
    };
    std::vector<UserPtr> players = {Service<UserService>().CurrentUser()};
    while (players.size() < 250)
    {
        SignIn();
        players.push_back(Service<UserService>().CurrentUser());
    }
    for (const UserPtr& player : players)
    {
        // Scores are sent in the order of signing in, which fills the boards in that order:
        // players 0 to 99, 100 to 199, 200 to 249.
        Service<UserService>().SetCurrentUser(player);
        Await(events.SubmitScoreForEvent(event, 10, "", {}));
    }
    // Player 249 sees the last board with 50, players 150 and 99 see full ones. 99 comes last
    // because the checks after the loop go on as that player.
    for (const auto& [player, size] : {std::pair(249, 50u), {150, 100u}, {99, 100u}})
    {
        Service<UserService>().SetCurrentUser(players.at(static_cast<size_t>(player)));
        EXPECT_EQ(read().size(), size);
    }
    EXPECT_EQ(read().back().UserID, players[99]->OrbaltID) << "the earlier wins a tie";
    // A lower score leaves the 10 in place; 11 then lifts the player from last to first.
    Await(events.SubmitScoreForEvent(event, 9, "", {}));
    EXPECT_EQ(read().back().Score, 10);
    Await(events.SubmitScoreForEvent(event, 11, "", {}));
    EXPECT_EQ(read().front().UserID, players[99]->OrbaltID);
}

TEST_F(ServicesTest, MessagesRewardsAndBlobsAreKept)
{
    const int64_t me = Service<UserService>().CurrentUser()->OrbaltID;
    auto& inbox = Service<MessagingService>();
    auto& oldInbox = Service<Deprecated::V1::MessagingService>();
    EXPECT_TRUE(Await(inbox.SendUserMessageWithPush(me, {{"text", "Hello"}}, 10, 60, {"A", "B", "C"}, {})));
    EXPECT_TRUE(Await(oldInbox.SendUserMessage(me, {{"text", "Hello again"}}, 10, 1)));
    EXPECT_TRUE(Await(oldInbox.RefreshMessages()));
    const MessagePtr last = oldInbox.Messages().back();
    EXPECT_EQ(*last->Data->At("text").As<std::string>(), "Hello again");
    EXPECT_TRUE(Await(last->MarkMessageRead(Message::MarkedRead())));

    auto& rewards = Service<RewardService>();
    const std::string guid = Await(rewards.CreateReward(me, 3, 1, "gold"));
    EXPECT_EQ(Await(rewards.ClaimReward(guid)).Reward->Items().at(0).Quantity, 3);

    auto& blobs = Service<BlobService>();
    const auto blob = Await(blobs.GetNewBlob("replay", {}));
    EXPECT_EQ(Await(blobs.GetBlobs("replay"))->at(0).ID, blob->ID);
    EXPECT_TRUE(Await(blobs.DeleteBlobs("replay", std::vector{blob->ID}, std::nullopt)));
    EXPECT_THAT(*Await(blobs.GetBlobs("")), IsEmpty());

    // Not awaited as the others: the request itself is kept, so that its error can be read after a
    // few frames.
    const auto refused = Service<AWSServicesService>().LoginToCognito();
    Step(3);
    EXPECT_EQ(refused->Request()->Status->OrbaltError, Error::AWSError);
}

TEST_F(ServicesTest, AVoteCountsAndStands)
{
    auto& polls = Service<PollService>();
    const auto all = Await(polls.GetAll());
    ASSERT_EQ(all.size(), 1u);
    const int event = all[0].Event.Id;
    EXPECT_EQ(all[0].Event.EndTime, base::DateTime(2027, 1, 11));
    // Responses count from 1 and results from 0, so response 2 raises the second number.
    EXPECT_THAT(Await(polls.Vote(event, {{"question", 1}, {"response", 2}})).at(0).Results, ElementsAre(0, 1, 0));
    // A second vote by the same player changes nothing, not even when the response differs.
    EXPECT_THAT(Await(polls.Vote(event, {{"question", 1}, {"response", 3}})).at(0).Results, ElementsAre(0, 1, 0));
    EXPECT_THAT(Await(polls.GetResult(event)).at(0).Results, ElementsAre(0, 1, 0));
    EXPECT_THAT(Await(polls.GetUserResponse(event, 0)).at(0).Results, ElementsAre(0, 1, 0));
}

} // namespace Brenzo::Orbalt
