#include "backend/Live.h"
#include "engine/controls/Aim.h"
#include "engine/sound/Sound.h"
#include "game/GameModeManager.h"
#include "online/EventGame.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "profile/prizes/UnopenedCrates.h"
#include "support/PractisedPlayer.h"
#include "tutorial/NUFStep.h"
#include "ui/UIManager.h"
#include "ui/background/SoftFocus.h"
#include "ui/background/UIBackground.h"
#include "utils/Constants.h"

using Brenzo::Orbalt::Services::LimitedTimeEvent;
using engine::Key;
using Game::Events;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::StartsWith;

namespace
{

/// Their pages, by input alone.
class EventScreens : public EventGameTest
{};

TEST_F(EventScreens, LeadFromTheHubToThePrize)
{
    EnterForTheFirstTime();
    const engine::SceneObject* land = UI().UIBackground()->GetObject()->FindChild("Events/Decorations");
    EXPECT_TRUE(land->FindChild("Scarecrows")->ActiveInHierarchy());
    EXPECT_FALSE(land->FindChild("Mummers")->ActiveInHierarchy());
    PlayStage(3200);
    EXPECT_THAT(TextOf("EventStageResults/Content/Points/Total/Number"), StartsWith("3,700 "));
    Click("Continue");
    Click("Continue");
    WaitForScreen("EventStageSelect");
    ASSERT_TRUE(StepUntil([] { return CanClick("Reveal/Close"); }));
    Step(10);
    EXPECT_FALSE(CanClick("Frame/Weapons")) << "it takes the whole screen";
    Click("Reveal/Close");
    WaitForScreen("EventLeaderboardPopup");
    const auto showsRifle = [] { // which is drawn over whatever else there is
        const auto places = engine::FindAllByPath("Main/Stage/Stand/Weapons/Others");
        return std::ranges::any_of(places.at(0)->Children(), &engine::SceneObject::ActiveInHierarchy);
    };
    EXPECT_TRUE(showsRifle());
    WaitForScreen("GenericRewardPopup");
    EXPECT_FALSE(showsRifle());
    Step(80);
    EXPECT_THAT(TextsOf("GenericRewardPopup"), Contains("+30")) << "for two rungs";
    Click("GenericRewardPopup/Done");
    EXPECT_TRUE(showsRifle());
    engine::InputQueue::Add(engine::KeyEvent{Key::Escape, true});
    Step(2);
    EXPECT_TRUE(engine::FindByName("EventLeaderboardPopup")->ActiveInHierarchy()) << "it fades out";
    EXPECT_FALSE(showsRifle());
    engine::InputQueue::Add(engine::KeyEvent{Key::Escape, false});
    WaitForScreen("EventStageSelect");
    Online().User()->Alias = "<s=9999>Marit</s>"; // which another backend might allow
    Click("Info");
    WaitForScreen("EventLeaderboardPopup");
    Step(60);
    EXPECT_THAT(TextsOf("EventLeaderboardPopup"),
                IsSupersetOf({"#1", "Odile", "#2", "<lt/>s=9999>Marit<lt/>/s>", "YOU"}));
    Click("EventLeaderboardPopup/Content/Back");
    Click("EventStageSelect/Content/Back");
    WaitForScreen("EventSelect");

    WaitAWeek();
    const int before = Gold();
    Click("Hub/EventEasy");
    WaitForScreen("EventEndedPopup");
    EXPECT_THAT(TextsOf("EventEndedPopup"), IsSupersetOf({"Straw Week", "Rank #2", "100 Gold"}));
    Click("EventEndedPopup/Content/Collect");
    WaitForScreen("GenericRewardPopup");
    Step(80);
    Click("GenericRewardPopup/Done");
    const auto isSoft = [] { return engine::FindComponent<SoftFocus>() != nullptr; };
    EXPECT_TRUE(StepUntil(isSoft)) << "the menus come back into focus";
    WaitForScreen("EventSelect");
    EXPECT_TRUE(StepUntil([&] { return !isSoft(); }));
    EXPECT_EQ(Gold(), before + 100);

    Restart();
    WaitForEvents();
    Click("Hub/EventEasy");
    Step(100);
    EXPECT_EQ(TopScreen(), "EventSelect");
    EXPECT_EQ(Gold(), before + 100);
}

TEST_F(EventScreens, LetWhoeverLostGoOnOrGiveUp)
{
    EnterForTheFirstTime();
    PlayStage(0);
    GoOnToMap();
    const int points = Progress().JourneyPoints();
    Lose([] { GameContext::Instance()->GameModeManager->PlayerRanOutOfTime(); });
    EXPECT_EQ(TextOf("Died/Panel/Title"), "Stopped on stage 2") << "not everybody who loses has died";
    EXPECT_THAT(TextOf("Died/Panel/Terms/Free"), HasSubstr("you keep your points"));
    EXPECT_FALSE(CanClick("Next/Play"));

    Restart(); // no way out of it
    WaitForEvents();
    Click("Hub/EventEasy");
    WaitForScreen("EventSelect");
    Click("Enter");
    WaitForScreen("EventStageSelect");
    Click("Died/Panel/Revive");
    Step(30);
    EXPECT_THAT(TextOf("Rank/Place"), HasSubstr("#2")) << "it has to be read again";
    EXPECT_EQ(Progress().CurrentStage(), 1);
    EXPECT_EQ(Progress().JourneyPoints(), points);

    Die();
    Click("Died/Panel/End");
    Step(30);
    EXPECT_EQ(Progress().CurrentStage(), 0);
    EXPECT_EQ(Progress().JourneyPoints(), 0);
    EXPECT_EQ(Progress().BestJourneyPoints(), points);
    EXPECT_TRUE(CanClick("Next/Play"));
}

TEST_F(EventScreens, BeginAJourneyOnTheTierThatWasChosen)
{
    EnterForTheFirstTime();
    Progress().SetDifficultyCratesOpened({0});
    Click("EventStageSelect/Content/Back");
    WaitForScreen("EventSelect");
    Click("Enter");
    WaitForScreen("EventDifficultyPopup");
    Click("Card/Next");
    Click("Card/Next");
    Step(30);
    EXPECT_EQ(TextOf("Card/Locked"), "Complete Medium");
    EXPECT_FALSE(CanClick("Card/Start"));
    Click("Card/Previous");
    Step(30);
    Click("Card/Start");
    WaitForScreen("EventStageSelect");
    Step(30);
    EXPECT_EQ(TextOf("Heading/Small"), "MEDIUM");
    EXPECT_EQ(Progress().CurrentDifficulty(), 1);
    Die();
    EXPECT_EQ(TextOf("Died/Panel/Difficulty"), "Medium");
    EXPECT_EQ(TextOf("Died/Panel/Terms/Free"), "Revive for free and try this stage again.") << "without points so far";
}

TEST_F(EventScreens, EndAJourneyWithItsLastCrateAndOpenTheNextTier)
{
    EnterForTheFirstTime();
    const int stages = Events().CurrentEvent()->GetNumStages();
    std::set<std::string> seen;
    for (int stage = 0; stage < stages; ++stage)
    {
        PlayStage(0);
        const std::string_view next = stage + 1 < stages ? "EventStageSelect" : "Hub";
        for (int wait = 0; TopScreen() != next || !CanClick(next == "Hub" ? "Cards/Story" : "Next/Play"); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            seen.insert(TopScreen());
            if (TopScreen() == "GachaRewards")
                EXPECT_TRUE(engine::FindByName("Roadside")) << "the crate is hidden by the map";
            if (TopScreen() == "PopupEventJourneyComplete")
                EXPECT_TRUE(StepUntil([] { return engine::Sound::IsActive("SFX/EventCelebration/EventCelebration3"); }))
                    << "a new best is to be heard";
            Hit({TopScreen() == "EventLeaderboardPopup" ? Key::Escape : Key::Return});
            Step(10);
        }
    }
    EXPECT_THAT(seen, IsSupersetOf({"GachaRewards", "PopupEventJourneyComplete"}));
    EXPECT_TRUE(Events().HasDifficultyBeenCompleted(0));
    EXPECT_FALSE(Progress().IsMilestoneCrateAvailable());
}

TEST_F(EventScreens, TellOfAnEventBeforeItIsEntered)
{
    Click("Hub/EventEasy");
    WaitForScreen("EventSelect");
    Click("GenericLarge(Clone)/Info");
    WaitForScreen("EventLeaderboardPopup");
    EXPECT_THAT(TextsOf("EventLeaderboardPopup"), IsSupersetOf({"Straw Week", "Ends in", "6d 22h", "100 Gold"}));
    Click("EventLeaderboardPopup/Content/Back");
    WaitForScreen("EventSelect");
}

TEST_F(EventScreens, SayWhichPrizesThePlayerHas)
{
    for (const char* card : {"Hub/EventEasy", "Hub/EventEasyMedium"}) // a weapon, and a dog
    {
        Click(card);
        WaitForScreen("EventSelect");
        Click("GenericLarge(Clone)/Info");
        WaitForScreen("EventLeaderboardPopup");
        Click("Tabs/PrizesTab");
        Step(30);
        EXPECT_THAT(TextsOf("EventLeaderboardPopup"), Contains("Already yours")) << card;
        Click("EventLeaderboardPopup/Content/Back");
        WaitForScreen("EventSelect");
        Click("EventSelect/Content/Back");
        WaitForScreen("Hub");
    }
}

/// They are equally long, so one map serves both.
TEST_F(EventScreens, ShareTheirMapWithASideStoryButNotItsMarks)
{
    const auto marked = [this] {
        WaitForScreen("EventStageSelect");
        Step(20);
        std::vector<std::string> stages;
        for (const engine::SceneObject* mark : engine::FindAllByPath("Place/Current"))
            if (mark->ActiveInHierarchy())
                stages.push_back(mark->Parent()->Parent()->Name());
        return stages;
    };
    const auto enterStory = [this] {
        Click("Hub/SideStories");
        Click("SideStorySelect/Content/Below/Enter");
    };
    enterStory();
    EXPECT_THAT(marked(), testing::ElementsAre("One"));
    PlayStage(0);
    GoOnToMap();
    EXPECT_THAT(marked(), testing::ElementsAre("Two"));
    Click("EventStageSelect/Content/Back");
    Click("SideStorySelect/Content/Back");
    EnterForTheFirstTime("Hub/EventEasyMedium");
    EXPECT_THAT(marked(), testing::ElementsAre("One"));
    Click("EventStageSelect/Content/Back");
    Click("EventSelect/Content/Back");
    enterStory();
    EXPECT_THAT(marked(), testing::ElementsAre("Two"));
}

TEST_F(EventScreens, SayOfAWeaponOnLoanThatItIs)
{
    for (const int weapon : {2, 13, 15, 36}) // so that the one on loan has to be taken
        Profile().SetValue(ProfileKeys::WeaponLevel(weapon), Constants::WeaponLevelLocked);
    EnterForTheFirstTime();
    PlayStage(0);
    Click("Continue");
    Step(60);
    EXPECT_THAT(TextsOf("EventStageResults"), Contains("On loan for this run"));
}

TEST_F(EventScreens, WarnOfAStageWithoutLight)
{
    EnterForTheFirstTime();
    UI().Trigger("FlashLightDetails"); // as such a stage does
    WaitForScreen("FlashLightDetails");
    Click("FlashLightDetails/Next");
    WaitForScreen("PreRunEquip");
}

TEST_F(EventScreens, TellABarredPlayerWhy)
{
    EnterForTheFirstTime();
    BanPlayer();
    RestartServer();
    PlayStage(0);
    Click("Continue");
    Click("Continue");
    ReadWhyNotRanked();
    WaitForScreen("EventStageSelect");

    // The event is corrected before the next score is refused, and has no board any more.
    const auto corrected = std::make_shared<LimitedTimeEvent>(*Events().CurrentEvent()->m_limitedTimeEvent);
    corrected->Hash = "corrected";
    corrected->Leaderboards.reset();
    Events().EventsLoaded({{corrected->ID, corrected}});
    ASSERT_FALSE(Events().Leaderboard());
    Events().m_scoreSubmissionErrorPopupNeeded = true;
    Click("EventStageSelect/Content/Back");
    WaitForScreen("EventSelect");
    Click("Enter");
    ReadWhyNotRanked();
}

TEST_F(EventScreens, LeadOnWhenTheWeekEndsInMidRun)
{
    EnterForTheFirstTime();
    const int last = Events().CurrentEvent()->ID();
    PlayStage(3200, [this] { LetDaysPass(7); });
    ASSERT_NO_FATAL_FAILURE(GoOnToEvents());
    ASSERT_TRUE(StepUntil([last] { return Events().CurrentEvent() && Events().CurrentEvent()->ID() != last; }));
    EXPECT_EQ(Progress().JourneyPoints(), 0) << "a new week begins";
    EXPECT_TRUE(CanClick("Enter"));
    EXPECT_THAT(m_alerts, testing::ElementsAre("This event is over."));
}

TEST_F(EventScreens, GiveTheLastCrateThoughTheWeekEndsInTheLastStage)
{
    EnterForTheFirstTime();
    GoOnWithStage(3, 900, 1);
    int opened = 0;
    const auto counting =
        GameContext::Instance()->GachaManager->OnGachaOpened.Add([&](auto, bool, const auto&) { ++opened; });
    PlayStage(0, [this] { LetDaysPass(7); });
    ASSERT_NO_FATAL_FAILURE(GoOnToEvents());
    EXPECT_EQ(opened, 1);
    EXPECT_THAT(UnopenedCrates::All(), testing::IsEmpty());
}

TEST_F(EventScreens, SayWhyTheyStayClosedWithoutAConnection)
{
    EnterForTheFirstTime();
    GoOffline(true);
    Click("EventStageSelect/Content/Back");
    ReadThatNobodyAnswers();
    Click("Hub/EventEasy");
    ReadThatNobodyAnswers();
    GoOffline(false);
    ASSERT_TRUE(StepUntil([] { return Events().CheckConnectivity(true, false); }));

    Click("Hub/EventEasy");
    WaitForScreen("EventSelect");
    GoOffline(true);
    Click("Enter");
    ReadThatNobodyAnswers();
}

TEST_F(EventScreens, LeadOnWhenTheWeekEndsOverAnOpenCrate)
{
    EnterForTheFirstTime();
    GoOnWithStage(2, 1000, 0);
    Click("Place/Collect");
    WaitForScreen("GachaRewards");
    EndWeekOverCrate();
    ASSERT_NO_FATAL_FAILURE(GoOnToEvents());
}

TEST_F(EventScreens, ShowEveryCrateOfAJourneyThoughTheWeekEndsOverTheFirst)
{
    EnterForTheFirstTime();
    GoOnWithStage(Events().CurrentEvent()->GetNumStages(), 1000, 0, "GachaRewards");
    EndWeekOverCrate();
    int others = 0;
    const auto counting =
        UI().OnPopupEnterEvent.Add([&](std::string_view popup) { others += popup == "GachaRewards"; });
    ASSERT_NO_FATAL_FAILURE(GoOnToEvents());
    EXPECT_EQ(others, 1);
    EXPECT_TRUE(UnopenedCrates::All().empty());
}

TEST_F(EventScreens, OpenEachCrateWithItsOwnNumberOfDraws)
{
    EnterForTheFirstTime();
    Backend::Json event = Backend::Json::parse(Backend::ReadWholeFile(SourceRoot() / "live/events/straw-week.json"));
    int crates = 0;
    for (Backend::Json& stage : event["data"]["Levels"])
    {
        ++crates;
        stage.update({{"PrizeGraphic", "Small"}, {"NumGachaPrizesMin", crates}, {"NumGachaPrizesMax", crates}});
    }
    WriteLive("events/straw-week.json", event.dump());
    StartServer();
    std::vector<size_t> draws;
    GoOnWithStage(crates, 1000, 0, "GachaRewards");
    const auto counting = GameContext::Instance()->GachaManager->OnGachaOpened.Add(
        [&](auto, bool, const auto& items) { draws.push_back(items.size()); });
    EndWeekOverCrate(); // the others are owed from now on
    ASSERT_NO_FATAL_FAILURE(GoOnToEvents());
    EXPECT_THAT(draws, testing::ElementsAre(2, 3, 4));
}

TEST_F(EventScreens, LeadFromTheLastPageBeforeARunToTheNextWeek)
{
    EnterForTheFirstTime();
    Click("Play");
    WaitForScreen("PreRunEquip");
    const int last = Events().CurrentEvent()->ID();
    MinimiseFor(7 * Day);
    ASSERT_TRUE(StepUntil([last] { return Events().CurrentEvent() && Events().CurrentEvent()->ID() != last; }));
    MenuTour::ArmAndPlay(*this);
    WaitForScreen("PopupGeneralMessage");
    EXPECT_THAT(TextsOf("PopupGeneralMessage"), Contains("This event is over."));
    Click("PopupGeneralMessage/Buttons/First");
    Hit({Key::Escape});
    ASSERT_NO_FATAL_FAILURE(GoOnToEvents());
}

TEST_F(EventScreens, BeginAnewForWhoeverStaysAtTheHub)
{
    const auto shows = [](const char* text) { return std::ranges::count(TextsOf("Hub/Content/Front"), text) > 0; };
    ASSERT_TRUE(StepUntil([&] { return shows("6d 22h"); }));
    LetDaysPass(7);
    Step();
    EXPECT_FALSE(shows("6d 22h")) << "the next week is still to come from the backend";
    EXPECT_TRUE(StepUntil([&] { return shows("6d 22h"); }));
    EXPECT_FALSE(shows("Over")) << "the daily road has begun anew, too";
}

TEST_F(EventScreens, AreCalledNewAsSoonAsTheyAreThere)
{
    const auto isNew = [](const char* card) {
        return engine::FindAllByPath(std::string("Hub/") + card + "/New").at(0)->ActiveInHierarchy();
    };
    Step(20);
    EXPECT_TRUE(isNew("EventEasyMedium"));
    EXPECT_TRUE(isNew("EventMedium"));
}

TEST_F(EventScreens, GoByTheBackendsClock)
{
    for (const int days : {-1, 1})
    {
        SCOPED_TRACE(days);
        Restart(
            [&] { engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(static_cast<double>(m_now + days * Day))); });
        WaitForEvents();
        const base::DateTime backend = base::DateTime::FromUnixSeconds(static_cast<double>(m_now));
        ASSERT_NEAR((engine::Time::UtcNow() - backend).TotalHours(), days * 24, 1);
        Click("Hub/EventEasy");
        WaitForScreen("EventSelect");
        Step(60);
        EXPECT_THAT(TextsOf("EventSelect"), Contains(HasSubstr("6d 22h")));
        Click("Enter");
        if (days < 0)
            EnterName("Marit");
        WaitForScreen("EventStageSelect");
        Step(60);
        EXPECT_THAT(TextsOf("EventStageSelect"), Contains(HasSubstr("6d 22h")));
        EXPECT_TRUE(CanClick("Play"));
    }
}

TEST_F(EventScreens, AskForANewerGameWhereAnEventNeedsOne)
{
    std::string event = Backend::ReadWholeFile(SourceRoot() / "live/events/straw-week.json");
    event.insert(event.find(R"("TrackType")"), R"("MinimumAppVersion": "999.0.0", )");
    WriteLive("events/straw-week.json", event);
    StartServer();
    Restart();
    WaitForEvents();
    Click("Hub/EventEasy");
    WaitForScreen("EventSelect");
    EXPECT_THAT(TextsOf("EventSelect"), Contains(HasSubstr("999.0.0")));
    Click("Enter");
    WaitForScreen("PopupGeneralMessage");
    EXPECT_THAT(TextsOf("PopupGeneralMessage"), Contains(HasSubstr("999.0.0")));
    Click("PopupGeneralMessage/Buttons/First");
    WaitForScreen("EventSelect");
}

/// It arrives while the event shows, and is there at the next start.
TEST_F(EventScreens, AreLeftAsEverWhenAnEventIsMalformed)
{
    Backend::Json event = Backend::Json::parse(Backend::ReadWholeFile(SourceRoot() / "live/events/straw-week.json"));
    for (const char* mistake : {R"({"data": {"Levels": null}})", R"({"data": {"MinimumAppVersion": "new"}})"})
    {
        SCOPED_TRACE(mistake);
        Click("Hub/EventEasy");
        WaitForScreen("EventSelect");
        event.merge_patch(Backend::Json::parse(mistake));
        WriteLive("events/straw-week.json", event.dump());
        m_backend.port = m_server->Port();
        StartServer();
        Online().PlayerInbox().TriggerReload(true);
        for (const bool isNewStart : {false, true})
        {
            if (isNewStart)
            {
                Restart();
                Step(100);
                Click("Hub/EventEasy");
            }
            Step(100);
            if (CanClick("Enter"))
                Click("Enter");
            Step(100);
            for (int wait = 0; TopScreen() != "Hub" || !CanClick("Hub/EventEasyMedium"); ++wait)
            {
                ASSERT_LT(wait, 50) << "stuck on " << TopScreen();
                Hit({Key::Escape});
                Step(10);
            }
        }
        EXPECT_THAT(m_errors,
                    Contains(HasSubstr(event["data"].contains("MinimumAppVersion") ? "This is no version: new"
                                                                                   : "Failed to get levels")));
    }
    EXPECT_THAT(m_errors, testing::Each(testing::AnyOf(StartsWith("Event "), StartsWith("Failed to get levels"))));
    m_errors.clear();
}

/// Each from a game that was not running.
TEST_F(EventScreens, OpenFromLinks)
{
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
    Profile().Flush();
    const struct
    {
        const char* link;
        const char* screen;  // below the popup, if it is one
        const char* control; // that the player has before them
    } links[] = {
        {"/story", "StageSelect", "GenericRewardPopup/Done"}, // for all those stars
        {"/inbox", "Hub", "Tabs/Inbox"},
        {"/events", "EventSelect", "Enter"},
        {"/daily", "DailyMode", "NameEntryPopup/Content/Panel/Space/Field"}, // it asks who plays
        {"/stories", "SideStorySelect", "Below/Enter"},
    };
    for (const auto& [link, screen, control] : links)
    {
        Restart([&] { DeepLinkNotificationsManager::ActivationLink = link; }, screen);
        EXPECT_TRUE(StepUntil([&] { return CanClick(control); })) << link;
    }
    DeepLinkNotificationsManager::ActivationLink.clear();
}

/// Each of this week's, played from the hub to the end of a journey.
class LongEventScreens : public EventScreens, public testing::WithParamInterface<const char*>
{
protected:
    void PlayUntilOver()
    {
        PractisedPlayer player;
        for (int frame = 0; frame < 15'000 && World(); ++frame)
        {
            player.Play();
            Step();
        }
        ASSERT_FALSE(World()) << "the run never ends";
    }
};

TEST_P(LongEventScreens, LeadThroughAWholeJourney)
{
    const std::string card = std::string("Hub/") + GetParam();
    if (!CanClick(card)) // further to the right
    {
        engine::InputQueue::Add(engine::MouseMoveEvent{{700, 140}});
        engine::InputQueue::Add(engine::MouseScrollEvent{-10.0f});
    }
    Click(card);
    WaitForScreen("EventSelect");
    Click("Enter");
    EnterName("Marit");
    std::set<std::string> seen;
    for (int wait = 0; !seen.contains("PopupEventJourneyComplete"); ++wait)
    {
        ASSERT_LT(wait, 3000) << "stuck on " << TopScreen();
        seen.insert(TopScreen());
        if (TopScreen() == "PreRunEquip")
        {
            MenuTour::ArmAndPlay(*this);
            WaitForLevel();
            ASSERT_NO_FATAL_FAILURE(PlayUntilOver());
            std::printf("stage %d, %d points\n", Progress().CurrentStage() + 1, Progress().JourneyPoints());
        }
        else
            Hit({TopScreen() == "EventLeaderboardPopup" ? Key::Escape : Key::Return});
        Step(10);
        StepUntil([] { return !UI().IsChangingPhase(); });
    }
}

INSTANTIATE_TEST_SUITE_P(Long, LongEventScreens,
                         testing::Values("EventEasy", "EventEasyMedium", "EventMedium", "EventHard"),
                         [](const auto& card) { return std::string(card.param); });

} // namespace
