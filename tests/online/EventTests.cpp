/*
 * Plays weekly live events against a backend that the fixture starts itself: scores go to its
 * leaderboard, prizes for finished events come back through the player's inbox, and refusals show
 * up as error codes. Begin starts the server and the menus and waits for the tracks; Play then
 * drives the event manager through one stage without loading a level. Requests are answered only
 * while the game steps, hence the Step and StepUntil calls between an action and its check. Two
 * clocks are in play, m_now for the backend and engine::Time for the device, and tests move them
 * together or apart.
 */
#include "online/OnlineGame.h"

#include "backend/Database.h"
#include "engine/web/LocalServer.h"
#include "game/GameParts.h"
#include "liveops/events/EventLeaderboard.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/shield/InputShield.h"

#include <fstream>

using namespace testing;
using Game::Events;

namespace
{

constexpr EventTrackType WeeklyTracks[] = {EventTrackType::Easy, EventTrackType::Medium, EventTrackType::Hard,
                                           EventTrackType::EasyMedium};

/// Live events with the real backend. Their journeys are played without their levels.
class LiveEventOnline : public OnlineGameTest
{
protected:
    // Both clocks start out equal. A test that changes m_now alone makes the device's clock wrong
    // from the backend's point of view.
    LiveEventOnline() { engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(static_cast<double>(m_now.load()))); }
    // Holds for each test here, also where the backend refuses a score or a prize: a refusal that
    // the game handles must leave nothing in m_errors.
    ~LiveEventOnline() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static bool AllRun()
    {
        return std::ranges::all_of(WeeklyTracks,
                                   [](EventTrackType track) { return !!Events().GetEvent(track).EventDefinition; });
    }
    void Begin()
    {
        StartServer();
        StartMenus();
        WaitForEvents();
    }
    void StartAgain(const std::function<void()>& inBetween = {})
    {
        Restart(inBetween);
        WaitForEvents();
    }
    void GoOnAt(const std::string& device)
    {
        ChangeDevice(device);
        WaitForEvents();
    }
    void WaitForEvents()
    {
        // Being online is not enough: the definitions of the four tracks have to be there as well,
        // or CurrentEvent and GetEvent would have nothing to give. Easy is selected afterwards, so
        // each start or change of device ends on that track, and a test about another one has to
        // switch again.
        ASSERT_TRUE(StepUntil([] { return Online().Ready() && AllRun(); }));
        Events().SwitchEventTrack(EventTrackType::Easy);
    }
    /// On the device, too.
    void WaitDays(int days)
    {
        m_now += days * Day;
        engine::Time::SetUtcNow(engine::Time::UtcNow().AddDays(days));
    }
    void AskBackend()
    {
        // Prizes of finished events are messages of the inbox, so reloading it is what makes the
        // game notice that an event is over.
        Online().PlayerInbox().TriggerReload(true);
        Step(20);
    }

    /// The first stage of a new journey, with so many points for its kills.
    static void Play(int killPoints, const std::function<void()>& meanwhile = {})
    {
        // The calls follow the order of a real run: mode, fresh journey, start, points,
        // completion, results. The points are set between RunStarted and RunCompleted, and
        // whatever the test passes as meanwhile happens while the run is still open. The tests
        // expect 500 on top of the kill points, so 200 become a score of 700.
        Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
        Events().EventProgress().RestartEvent();
        Events().EventProgress().StartJourney();
        Events().RunStarted();
        if (meanwhile)
            meanwhile();
        Profile().SetValue(ProfileKeys::EventRunPointsOtherKills, killPoints);
        Events().RunCompleted();
        Events().OnResultsScreenEnter();
    }
    /// On the board of the backend; 0 for a player without a score.
    std::pair<int64_t, int64_t> ScoreAndRank()
    {
        // The board is made for the current event, so the answer depends on the track that is
        // selected. The routine is stepped to its end before the player's own entry is read;
        // without an entry the pair stays 0, 0.
        const auto board = std::make_shared<EventLeaderboard>(Events().CurrentEvent()->m_limitedTimeEvent, 50);
        const engine::RoutineHandle read = Events().StartRoutine(board->RefreshLeaderboards());
        EXPECT_TRUE(StepUntil([&] { return !read.Running(); }));
        const auto* own = board->PlayersScore();
        return own ? std::pair(own->Score, own->Rank) : std::pair<int64_t, int64_t>();
    }
    void PressCollect()
    {
        WaitForScreen("EventEndedPopup");
        Click("EventEndedPopup/Content/Collect");
    }
    bool BeginToCollect()
    {
        // The reload comes first, so the answer rests on what the backend holds now. True means
        // that collecting has begun, not that anything was paid.
        AskBackend();
        return Events().ProcessFinishedEvent(Events().EventTrackPendingRewardMessage(EventTrackType::EasyMedium));
    }
};

TEST_F(LiveEventOnline, EachTrackHasOneOnAnyDayWhateverTheDevicesClockSays)
{
    Begin();
    for (const int day : {0, 2, 6})
    {
        m_now = (Monday + day) * Day + 10;
        // On day 0 the device is 18 days behind the backend, on day 2 they agree, and on day 6 it
        // is 36 days ahead.
        const auto device = static_cast<double>(m_now.load() + (day - 2) * 9 * Day);
        StartAgain([device] { engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(device)); });
        for (const EventTrackType track : WeeklyTracks)
        {
            const EventDefinition& event = *Events().GetEvent(track).EventDefinition;
            // The start belongs to the event and the end does not, so two events in a row never
            // both claim the same second.
            EXPECT_LE(event.m_limitedTimeEvent->StartTimeRaw, m_now) << day;
            EXPECT_GT(event.m_limitedTimeEvent->EndTimeRaw, m_now) << day;
            EXPECT_FALSE(event.m_difficultyTiers.empty());
        }
        EXPECT_TRUE(Events().CheckConnectivity(false, false));
        bool wereLoaded = false;
        // StartAgain has already loaded the events, so this listens only from here on and proves
        // that a reload by itself announces them again.
        const engine::Subscription screen = Events().OnEventLoaded.Add([&] { wereLoaded = true; });
        AskBackend();
        EXPECT_TRUE(wereLoaded);
    }
}

TEST_F(LiveEventOnline, ThePrizeForARankIsCollectedOnce)
{
    Begin();
    Play(200);
    Step(20);
    EXPECT_THAT(ScoreAndRank(), Pair(700, 1));
    GoOnAt("second");
    Play(300);
    Step(20);
    EXPECT_THAT(ScoreAndRank(), Pair(800, 1));
    GoOnAt("first");
    // The first device is its own player with its own score: 700 is still there, but the 800 of
    // the second has pushed it to rank 2. The 100 gold below are the prize for that rank.
    EXPECT_THAT(ScoreAndRank(), Pair(700, 2));
    EXPECT_FALSE(BeginToCollect());

    WaitDays(7);
    const int before = Gold();
    ASSERT_TRUE(BeginToCollect());
    // Input stays locked while the backend is asked. Gold must not change until the player presses
    // Collect, which is why it is compared both before and after.
    EXPECT_TRUE(Utils::IsInputShieldLocked());
    ASSERT_TRUE(StepUntil([] { return !Utils::IsInputShieldLocked(); }));
    EXPECT_EQ(Gold(), before);
    PressCollect();
    Step(50);
    EXPECT_EQ(Gold(), before + 100);
    EXPECT_FALSE(BeginToCollect());
    StartAgain();
    EXPECT_FALSE(BeginToCollect());
    EXPECT_EQ(Gold(), before + 100);
}

TEST_F(LiveEventOnline, AGameThatEndsWhileItPaysDoesNotPayAgain)
{
    Begin();
    Play(200);
    Step(20);
    WaitDays(7);
    const int before = Gold();
    ASSERT_TRUE(BeginToCollect());
    ASSERT_TRUE(StepUntil([] { return !Utils::IsInputShieldLocked(); }));
    // The port has to be read before the server is gone. It is kept so that the server started
    // below can be found at the same place.
    m_backend.port = m_server->Port();
    m_server.reset(); // which will not hear that it was collected
    PressCollect();
    Step(2);
    EXPECT_EQ(Gold(), before + 100);
    StartAgain([this] { StartServer(); });
    // The backend still offers the prize, since it never heard of the collecting, so the game
    // begins once more. This time it only settles the matter: the offer disappears and the gold
    // stays at before + 100.
    ASSERT_TRUE(BeginToCollect());
    Step(20);
    EXPECT_FALSE(BeginToCollect());
    EXPECT_EQ(Gold(), before + 100);
}

TEST_F(LiveEventOnline, APrizeThatCannotBeCollectedSaysWhy)
{
    Begin();
    Play(200);
    Step(20);
    WaitDays(7);
    const int before = Gold();
    AskBackend();
    const auto message = Events().EventTrackPendingRewardMessage(EventTrackType::Easy);
    ASSERT_TRUE(message);
    // A copy is marked as read, so the backend knows of it while the game's own message still
    // looks collectable. ProcessFinishedEvent therefore starts as usual and is refused by the
    // backend only afterwards.
    const auto onAnotherDevice = std::make_shared<Brenzo::Orbalt::Services::Message>(*message);
    onAnotherDevice->MarkMessageRead(Brenzo::Orbalt::Services::Message::MarkedRead());
    Step(20);

    ASSERT_TRUE(Events().ProcessFinishedEvent(message));
    WaitForScreen("PopupGeneralMessage");
    EXPECT_THAT(TextsOf("PopupGeneralMessage"), Contains(HasSubstr("30011")));
    EXPECT_FALSE(Utils::IsInputShieldLocked());
    EXPECT_FALSE(Events().HasFinishedEvents());
    EXPECT_EQ(Gold(), before);
    Click("PopupGeneralMessage/Buttons/First");
    WaitForScreen("StageSelect");
}

TEST_F(LiveEventOnline, AScoreArrivesThoughTheConnectionWasLost)
{
    Begin();
    GoOffline(true);
    Play(100);
    Step(20);
    GoOffline(false);
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    Step(50);
    EXPECT_THAT(ScoreAndRank(), Pair(600, 1)) << "before it was sent";

    Play(200);
    // No Step between Play and the restart, so the score can only arrive if the game remembers it
    // and sends it again.
    StartAgain(); // before anybody answered
    Step(50);
    EXPECT_THAT(ScoreAndRank(), Pair(700, 1)) << "while it was sent";
    EXPECT_EQ(Events().EventProgress().LastScoreSubmissionError(), 0);
}

TEST_F(LiveEventOnline, AScoreWhoseAnswerIsLostCountsOnce)
{
    std::atomic<bool> loses = false;
    std::atomic<int> scores = 0;
    // Stands between game and backend and passes each request on. The backend has already dealt
    // with a score when it is counted, and only then is the answer dropped, so the game must send
    // again what is in fact stored. The single row in the table shows that the second sending
    // added nothing.
    const engine::test::LocalServer wire([&](const std::string& request) {
        const std::string answer = engine::test::AnswerOf(m_server->Port(), request);
        const bool isScore = request.starts_with("POST /event/submit_score");
        scores += isScore;
        return isScore && loses ? "" : answer;
    });
    m_backend.address = wire.Address("");
    Begin();
    loses = true;
    Play(200);
    ASSERT_TRUE(StepUntil([&] { return scores > 0; }));
    Step(50);
    loses = false;
    StartAgain();
    Step(50);
    EXPECT_THAT(ScoreAndRank(), Pair(700, 1));
    EXPECT_EQ(Backend::Database(m_backend.database).Number("SELECT COUNT(*) FROM scores"), 1);
}

TEST_F(LiveEventOnline, AScoreArrivesThoughAnotherTrackHasBegunAnew)
{
    // Ten seconds into the last day of the week, so the one day added during the restart leads
    // into the next Monday. Only the backend's clock is moved.
    m_now = (Monday + 6) * Day + 10;
    Begin();
    Events().SwitchEventTrack(EventTrackType::Hard);
    GoOffline(true);
    Play(200);
    StartAgain([this] {
        engine::Device::SetInternet(engine::Reachability::Local);
        m_now += Day;
    });
    // The restart has selected Easy, while the score was made on Hard and ScoreAndRank reads the
    // current track.
    Events().SwitchEventTrack(EventTrackType::Hard);
    Step(50);
    EXPECT_THAT(ScoreAndRank(), Pair(700, 1));
}

TEST_F(LiveEventOnline, ARunThatOutlastsItsEventIsNotRanked)
{
    Begin();
    const int event = Events().CurrentEvent()->ID();
    // The week passes between RunStarted and RunCompleted, so the run begins in one event and is
    // handed in after its end.
    Play(100, [this] { WaitDays(7); });
    ASSERT_TRUE(StepUntil([] { return Events().m_scoreSubmissionErrorPopupNeeded; }));
    EXPECT_EQ(Events().EventProgress().LastScoreSubmissionError(), 150000);
    AskBackend();
    EXPECT_NE(Events().CurrentEvent()->ID(), event);
    EXPECT_FALSE(Events().EventProgress().JourneyInProgress());
    EXPECT_EQ(Events().EventProgress().BestJourneyPoints(), 0);
    EXPECT_FALSE(Events().HasFinishedEvents());
}

TEST_F(LiveEventOnline, ABarredPlayerIsTold)
{
    Begin();
    BanPlayer();
    StartAgain([this] { StartServer(); });
    Play(100);
    ASSERT_TRUE(StepUntil([] { return Events().m_scoreSubmissionErrorPopupNeeded; }));
    EXPECT_EQ(Events().EventProgress().LastScoreSubmissionError(), 5005);
}

TEST_F(LiveEventOnline, APrizeThatNobodyCameForIsGoneWithoutAnError)
{
    Begin();
    Play(100);
    Step(20);
    // Long after the end of the event, unlike the 7 days of the tests above, the prize is no
    // longer offered at all.
    WaitDays(18);
    StartAgain();
    EXPECT_FALSE(BeginToCollect());
    EXPECT_FALSE(Events().HasFinishedEvents());
}

} // namespace
