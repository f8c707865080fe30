#include "online/OnlineGame.h"

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Images.h"
#include "engine/input/InputEvents.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/daily/GravestoneBonus.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/hub/PlayerHubScreen.h"
#include "support/PractisedPlayer.h"
#include "ui/UIManager.h"

using namespace testing;

namespace
{

constexpr int LostProperty = 12; // a day without weapons

class DailyModeTest : public OnlineGameTest
{
protected:
    DailyModeTest()
    {
        engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(static_cast<double>(m_now.load())));
        StartServer();
        StartOnline();
        Profile().SetValue(ProfileKeys::UserNameDefined, true);
        Profile().SetValue("HubModeButtonLockedDailyCommon", false);
        Profile().ChapterProgress()[0].SetHighestStageCompleted(7);
        engine::FindComponent<PlayerHubScreen>()->RefreshHub();
    }
    ~DailyModeTest() override { EXPECT_THAT(m_errors, IsEmpty()); }

    void OpenDay()
    {
        Click("Cards/Daily");
        WaitForScreen("DailyMode");
    }
    /// Until so many are dead, and then out.
    void Run(int kills, const std::function<void()>& meanwhile = {})
    {
        Click("Play");
        WaitForLevel();
        World()->m_playerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        int dead = 0;
        GameContext::Instance()->ZombieManager->OnZombieKilled.Add(World().get(),
                                                                   [&](engine::SceneObject&) { ++dead; });
        PractisedPlayer player;
        for (int frame = 0; frame < 4000 && dead < kills; ++frame)
        {
            player.Play();
            Step();
        }
        player.LetGo();
        ASSERT_GE(dead, kills);
        Step(2);
        const auto* bar = engine::FindAllByPath("Display/Daily/Bar/Fill").at(0)->GetComponent<engine::SpriteImage>();
        if (dead < 40)
            EXPECT_NEAR(bar->FillAmount(), static_cast<float>(dead) / 40.0f, 0.03f) << "on the way to the first goal";
        EXPECT_GT(bar->Rect().GetRect().width, 100.0f);
        if (meanwhile)
            meanwhile();
        Leave();
    }
    /// A few metres of the road that counts them.
    void RunWithoutWeapons(const std::function<void()>& meanwhile = {})
    {
        Profile().SetValue(ProfileKeys::DailyModePrevDefinition,
                           DailyModeDefinition::DayProfileValue{Utils::GetCurrentDate(), LostProperty}.Serialize());
        OpenDay();
        Click("DailyMode/Play");
        WaitForScreen("DailyModeBorrowedWeaponPopup");
        Click("DailyModeBorrowedWeaponPopup/First");
        WaitForLevel();
        Step(100);
        if (meanwhile)
            meanwhile();
        Leave();
        GoBack();
    }
    void Leave()
    {
        Hit({engine::Key::Escape});
        Click("PauseMenu/Quit");
        WaitForScreen("PopupGeneralMessage");
        m_toldOnLeaving = TextsOf("PopupGeneralMessage/Content/Panel");
        Click("Second");
        WaitForScreen("DailyModeResults");
    }
    void GoBack()
    {
        ASSERT_TRUE(StepUntil([] { return CanClick("DailyModeResults/Next"); }));
        Click("DailyModeResults/Next");
        WaitForScreen("DailyMode");
    }
    static bool IsRanked(std::string_view rank)
    {
        return IsShown("DailyMode/Best/Rank") && TextOf("Best/Rank") == rank;
    }
    static bool IsShown(std::string_view path) { return engine::FindAllByPath(path).at(0)->ActiveInHierarchy(); }
    /// In its first second.
    void BeginNextDay()
    {
        m_now = (Monday + 1) * Day;
        TimeService::Current().LocalToServerOffsetRaw += Utils::GetTimeUntilNextDay() + 1;
    }

    std::vector<std::string> m_toldOnLeaving; // of the last run
};

} // namespace

TEST_F(DailyModeTest, ANewPlayersFirstRunIsOnTheBoardAndTheDayEndsOnce)
{
    OpenDay();
    EXPECT_EQ(TextOf("DailyMode/Lent/Line/Name"), "THRESHER");
    GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_bonusPercentage = 20.0f;
    Run(3);
    EXPECT_THAT(m_toldOnLeaving, Contains("Your result will count."));
    EXPECT_EQ(TextOf("Stop1/Bonus"), "+20%");
    EXPECT_TRUE(IsShown("Stop1/Bonus"));
    EXPECT_TRUE(StepUntil([] { return IsShown("DailyModeResults/Rank"); })) << "the first score is a new best";
    GoBack();
    ASSERT_TRUE(StepUntil([] { return IsRanked("#1"); }));
    Click("Board/Open");
    WaitForScreen("DailyLeaderboardPopup");
    EXPECT_TRUE(StepUntil([] { return IsShown("Podium/First"); }));
    EXPECT_FALSE(IsShown("Podium/Second")) << "nobody is invented";
    Click("DailyLeaderboardPopup/Back");
    WaitForScreen("DailyMode");

    LetDaysPass(1);
    ASSERT_TRUE(StepUntil([] { return DailyModeManager::Instance()->PastRewardResult() != nullptr; }));
    Click("DailyMode/Back");
    WaitForScreen("Hub");
    Click("Cards/Daily");
    WaitForScreen("DailyEndedPopup");
    EXPECT_EQ(TextOf("DailyEndedPopup/You/Place/Rank"), "1");
    Click("DailyEndedPopup/Continue");
    WaitForScreen("DailyMode");
    EXPECT_EQ(TextOf("DailyMode/Lent/Line/Name"), "POACHER") << "a new player's second day";
    EXPECT_EQ(Profile().GetValue(ProfileKeys::DailyModeKillsHighScore).ToInt32(), 0);
    Click("DailyMode/Back");
    WaitForScreen("Hub");
    OpenDay();
    Step(100);
    EXPECT_EQ(TopScreen(), "DailyMode") << "told once";
}

TEST_F(DailyModeTest, ARefusedNameCanBeMendedOnTheWayThere)
{
    Profile().SetValue(ProfileKeys::UserNameDefined, false);
    Click("Cards/Daily");
    WaitForScreen("NameEntryPopup");
    Step(80); // until it listens
    Type("Anna<");
    Hit({engine::Key::Return});
    ASSERT_TRUE(StepUntil([] { return !TextOf("NameEntryPopup/Error").empty(); }));
    Hit({engine::Key::Return, engine::Key::Backspace, engine::Key::Return, engine::Key::Return});
    WaitForScreen("DailyMode");
    Step(200);
    EXPECT_EQ(TopScreen(), "DailyMode");
    EXPECT_EQ(Online().User()->Alias, "Anna");
}

/// At first it has only yesterday's board.
TEST_F(DailyModeTest, KnowsNoBestOfADayThatHasJustBegun)
{
    OpenDay();
    Run(3);
    GoBack();
    ASSERT_TRUE(StepUntil([] { return IsRanked("#1"); }));
    BeginNextDay();
    const auto best = [] { return TextOf("DailyMode/Best/Words/Score/Number"); };
    EXPECT_TRUE(StepUntil([&] { return TextOf("DailyMode/Lent/Line/Name") == "POACHER"; }));
    EXPECT_EQ(best(), "0");
    EXPECT_FALSE(IsShown("DailyMode/Best/Rank"));
    WaitForScreen("DailyEndedPopup");
    Click("DailyEndedPopup/Continue");
    WaitForScreen("DailyMode");
    EXPECT_EQ(best(), "0");
}

/// Who is quick can press "Play" before the question comes, and then "Back".
TEST_F(DailyModeTest, NobodyIsAskedForANameOnceTheirRunBegins)
{
    using engine::Key;
    Profile().SetValue(ProfileKeys::UserNameDefined, false);
    for (const auto& [play, back] :
         {std::pair(Key::Return, Key::Escape), std::pair(engine::JoystickButton(0, 0), engine::JoystickButton(0, 1))})
    {
        Click("Cards/Daily");
        for (const bool isDown : {true, false})
            for (const Key key : {play, back})
            {
                engine::InputQueue::Add(engine::KeyEvent{key, isDown});
                Step();
            }
        WaitForLevel();
        Leave();
        ASSERT_TRUE(StepUntil([] { return CanClick("DailyModeResults/Next"); }));
        Click("DailyModeResults/Next");
        WaitForScreen("NameEntryPopup");
        Restart();
    }
}

TEST_F(DailyModeTest, TheDayBeforeIsToldAfterARunThatHasBegun)
{
    OpenDay();
    Click("DailyMode/Play");
    DailyModeManager::Instance()->SetPastResult({}, {});
    GameContext::Instance()->SurvivalEventManager->OnEventLoaded.Raise();
    WaitForLevel();
    Leave();
    ASSERT_TRUE(StepUntil([] { return CanClick("DailyModeResults/Next"); }));
    Click("DailyModeResults/Next");
    WaitForScreen("DailyEndedPopup");
}

TEST_F(DailyModeTest, TodayIsToldTomorrowThoughYesterdayWasToldLate)
{
    OpenDay();
    Run(3, [] { DailyModeManager::Instance()->SetPastResult({}, {}); });
    ASSERT_TRUE(StepUntil([] { return CanClick("DailyModeResults/Next"); }));
    Click("DailyModeResults/Next");
    WaitForScreen("DailyEndedPopup");
    Click("DailyEndedPopup/Continue");
    WaitForScreen("DailyMode");
    LetDaysPass(1);
    WaitForScreen("DailyEndedPopup");
    EXPECT_EQ(TextOf("DailyEndedPopup/You/Place/Rank"), "1");
}

TEST_F(DailyModeTest, ARunThatOutlastsItsDayIsNotOfTheNext)
{
    OpenDay();
    Run(3, [this] {
        MinimiseFor(Day); // then the game asks for the next day's board
        Step(100);
    });
    EXPECT_THAT(m_toldOnLeaving, Not(Contains("Your result will count.")));
    ASSERT_TRUE(StepUntil([] { return CanClick("DailyModeResults/Next"); }));
    EXPECT_FALSE(IsShown("DailyModeResults/Rank"));
    GoBack();
    Step(100);
    EXPECT_EQ(TopScreen(), "DailyMode") << "no board has told of an end";
    EXPECT_EQ(TextOf("DailyMode/Lent/Line/Name"), "POACHER");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::DailyModeProgress).ToInt32(), 0);
    EXPECT_EQ(TextOf("DailyMode/Best/Words/Score/Number"), "0");
}

TEST_F(DailyModeTest, ARunThatOutlastsItsDayWithoutAConnectionIsNotOfTheNext)
{
    OpenDay();
    Run(3, [this] {
        GoOffline(true);
        MinimiseFor(Day);
    });
    GoOffline(false);
    Step(100);
    EXPECT_EQ(Backend::Database(m_backend.database).Number("SELECT count(*) FROM scores"), 0);
}

TEST_F(DailyModeTest, ARunThatLoadsOverMidnightIsNotOfTheNextDay)
{
    OpenDay();
    const int day = Utils::GetCurrentDay();
    Click("Play");
    MinimiseFor(Day);
    WaitForLevel();
    EXPECT_EQ(Profile().GetValue(ProfileKeys::DailyModeEpochDay).ToInt32(), day) << "what it counts belongs there";
}

TEST_F(DailyModeTest, TheBackendCanChooseTheDayOfAllButNewPlayers)
{
    Profile().SetValue(ProfileKeys::DailyModeScreenNotVisited, false);
    Profile().SetValue(ProfileKeys::DailyModeFirstDayEpoch, Utils::GetCurrentDay() - 30);
    GameContext::Instance()->RemoteDailyCarnageOverride->SetKeyValues({{"2027-01-04", "12 Lost property"}});
    OpenDay();
    EXPECT_EQ(DailyModeScreen::CurrentDayDefintion(false)->m_Index, 12);
}

TEST_F(DailyModeTest, EmptyHandsAreFilledFromCratesAndALampBurnsWhereARunEnded)
{
    Profile().SetValue(ProfileKeys::DailyModePrevDefinition,
                       DailyModeDefinition::DayProfileValue{Utils::GetCurrentDate(), LostProperty}.Serialize());
    OpenDay();
    int crates = 0;
    const engine::Subscription collecting = CompetitiveEndgameModeManager::OnWeaponCollected.Add([&] { ++crates; });
    const auto run = [&](const std::function<bool()>& isOver) {
        WaitForLevel();
        World()->m_playerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        PractisedPlayer player;
        for (int frame = 0; frame < 6000 && !isOver(); ++frame)
        {
            player.Play();
            Step();
        }
        player.LetGo();
        EXPECT_TRUE(isOver());
    };

    Click("DailyMode/Play");
    WaitForScreen("DailyModeBorrowedWeaponPopup");
    Click("DailyModeBorrowedWeaponPopup/First");
    run([&] { return crates > 0; });
    EXPECT_TRUE(GameContext::Instance()->PlayerAttack->PrimaryWeapon());
    EXPECT_TRUE(Audio::DoesEventExist("SFX/Companion/Attack")) << "crates hold dogs, too";
    Leave();
    GoBack();
    const int distance = Profile().GetValue(ProfileKeys::DailyModeDistanceHighScore);
    EXPECT_GT(distance, 10);

    Click("DailyMode/Play");
    const auto lamp = [] { return engine::FindComponent<GravestoneBonus>(); };
    run([&] { return lamp() != nullptr; });
    EXPECT_NEAR(lamp()->Transform().Position().z, static_cast<float>(distance), 6.0f) << "beside what is in the way";
}

TEST_F(DailyModeTest, AScoreArrivesThoughTheConnectionWasLost)
{
    OpenDay();
    Run(3, [this] { GoOffline(true); });
    GoBack();
    GoOffline(false);
    EXPECT_TRUE(StepUntil([] { return IsRanked("#1"); }));
}

TEST_F(DailyModeTest, ADistanceArrivesThoughTheConnectionWasLost)
{
    Profile().SetValue(ProfileKeys::DailyModeFirstDayActive, false);
    RunWithoutWeapons([this] { GoOffline(true); });
    GoOffline(false);
    EXPECT_TRUE(StepUntil([] { return IsRanked("#1"); }));
    EXPECT_EQ(TextOf("DailyMode/Best/Words/Score/Number"),
              std::to_string(Profile().GetValue(ProfileKeys::DailyModeDistanceHighScore).ToInt32()));
}

TEST_F(DailyModeTest, AGoalIsPaidOnceThoughTheGameEndsBeforeItsPrizeShows)
{
    const int before = Gold();
    OpenDay();
    Run(40);
    for (int start = 0; start < 2; ++start)
    {
        Restart();
        OpenDay();
        Step(100);
        EXPECT_EQ(Gold(), before + 5);
    }
}

/// Others have run that day, and the player is no new one any more.
TEST_F(DailyModeTest, TheRoadWithoutWeaponsIsRankedUntilMidnight)
{
    Backend::Database database(m_backend.database);
    database.Run("INSERT INTO users (id, alias) VALUES (900, 'Odile')", {});
    database.Run("INSERT INTO scores VALUES (?, 900, 1, 4000, 1, '')",
                 {Backend::Slot::RunningAt(m_now, Backend::DailyTrack).Id()});
    Profile().SetValue(ProfileKeys::DailyModeFirstDayActive, false);
    RunWithoutWeapons();
    ASSERT_TRUE(StepUntil([] { return IsRanked("#2"); }));
    LetDaysPass(1);
    WaitForScreen("DailyEndedPopup");
    EXPECT_EQ(TextOf("DailyEndedPopup/You/Place/Rank"), "2");
    EXPECT_THAT(TextsOf("DailyEndedPopup/Content"), Contains("LOST PROPERTY"));
    EXPECT_TRUE(IsShown("DailyEndedPopup/Stage/Stand/Place/Crate(Clone)"));
    EXPECT_FALSE(IsShown("Best/First/Own"));
    EXPECT_TRUE(IsShown("Best/Second/Own"));
}

TEST_F(DailyModeTest, ShowsAllThatItsGoalsBring)
{
    OpenDay();
    Click("Reward/Ladder");
    WaitForScreen("StoryRewardsLadder");
    EXPECT_TRUE(IsShown("StoryRewardsLadderPopup/Content/Total/Goal"));
    EXPECT_EQ(engine::FindAllByPath("Cards/Rung(Clone)").size(),
              Utils::GetUnlocksOrdered(Utils::RewardType::Daily).size());
    Click("StoryRewardsLadderPopup/Content/Back");
    WaitForScreen("DailyMode");
    EXPECT_TRUE(StepUntil([] { return CanClick("DailyMode/Play"); }));
}

TEST_F(DailyModeTest, MidnightBringsNoRewardOverAnother)
{
    Profile().SetValue(ProfileKeys::DailyModeGoalsEarned, 30);
    OpenDay();
    WaitForScreen("WeaponBuildPopup");
    LetDaysPass(1);
    Step(100);
    EXPECT_EQ(TopScreen(), "WeaponBuildPopup");
}

TEST_F(DailyModeTest, TellsTheWeeksRoadsAndMarksTodays)
{
    Profile().SetValue(ProfileKeys::DailyModeFirstDayActive, false);
    OpenDay();
    Click("Ends/Week");
    WaitForScreen("DailyModeWeeklyGoalsPopup");
    EXPECT_THAT(TextOf("Panel/Message"), HasSubstr("\n<b><c=Amber>Monday: Lights Out</c></b>\n"));
    Click("DailyModeWeeklyGoalsPopup/Content/Panel/Buttons/First");
    WaitForScreen("DailyMode");
    EXPECT_TRUE(StepUntil([] { return CanClick("DailyMode/Play"); })) << "the shield that it raised is down";
}
