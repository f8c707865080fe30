/*
 * Switches between named players on one device and checks that account, save, letters and event
 * progress stay with their owner. The platform's emulated menu takes the name, and a change of
 * player reloads the game; the empty name is the player who was there at the start. Tests that
 * need a particular moment begin and end a switch separately, or cut the connection or the server
 * around it. Conflicts between two saves are made by setting aside a player's files, playing on,
 * and putting the old files back. The last fixture adds the steps of a weekly event, played
 * largely through clicks and keys.
 */
#include "online/OnlineGame.h"

#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/input/InputNames.h"
#include "game/GameParts.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/profiles/MultiProfileEmulator.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"

using namespace testing;

namespace
{

/// Several players on one device, each with the backend.
class PlayersOnline : public OnlineGameTest
{
protected:
    PlayersOnline()
    {
        StartServer();
        engine::Resources::Load<engine::InputNames>("Controls")->Use();
        engine::Scenes::Load("Scenes/Players");
        WaitForScreen("Hub");
        EXPECT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(20);
    }
    ~PlayersOnline() override { EXPECT_THAT(m_errors, IsEmpty()); }

    // Types the name into the platform's menu and confirms it, without waiting for what follows.
    // Callers can so act in the middle of the switch.
    void AskForPlayer(const std::string& name)
    {
        if (CanClick("FakeButton/Switch"))
            Click("FakeButton/Switch");
        else // the platform's own menu opens over everything
            engine::FindComponent<MultiProfileEmulator>()->OnFakeButtonCliked();
        engine::FindAllByPath("FakeMenu/Panel/Space/Name").at(0)->GetComponent<engine::TextField>()->SetText(name);
        Click("FakeMenu/Panel/Buttons/First");
    }
    // Waits for the start of the reload, since EndSwitch right after the request could find
    // nothing reloading yet and return too early.
    void BeginSwitchTo(const std::string& name)
    {
        AskForPlayer(name);
        EXPECT_TRUE(StepUntil(&GameReloadHelper::IsReloading));
    }
    void SwitchTo(const std::string& name)
    {
        BeginSwitchTo(name);
        EndSwitch();
    }
    void EndSwitch()
    {
        EXPECT_TRUE(StepUntil([] { return !GameReloadHelper::IsReloading() && !UI().IsChangingPhase(); }));
        Step(20);
    }
    // Takes the files whose names begin with the player's save name, and overwrites those in the
    // target, so that an older save can replace a newer one. Its player should not be playing
    // meanwhile.
    static void CopySave(const std::string& name, const std::filesystem::path& from, const std::filesystem::path& to)
    {
        std::filesystem::create_directories(to);
        for (const auto& file : std::filesystem::directory_iterator(from))
            if (file.path().filename().string().starts_with(name))
                std::filesystem::copy(file, to, std::filesystem::copy_options::overwrite_existing);
    }
    static int64_t Account() { return Online().User() ? Online().User()->OrbaltID : 0; }
    static size_t Letters() { return Online().PlayerInbox().GetMessages().size(); }
};

TEST_F(PlayersOnline, EachHasAnAccountAndASaveOfTheirOwn)
{
    const int64_t first = Account();
    EXPECT_NE(first, 0);
    const size_t letters = Letters();
    WriteLive("messages/letter.json",
              R"({"type": 10, "from": "2027-01-01", "until": "2027-02-01", "user": )" + std::to_string(first) + R"(,
            "data": {"Summary": "For you alone", "Detail": "", "Call To Action": 2}})");
    // The running server has not read the new letter; the next one does, on the same port, so the
    // game's connection goes on.
    RestartServer();
    Profile().SetValue(ProfileKeys::PremiumCurrency, 111);
    CloudSaveManager::Save();

    DailyModeManager::Instance()->SetPastResult({}, {});

    SwitchTo("Ann"); // while that save is on its way
    EXPECT_FALSE(DailyModeManager::Instance()->PastRewardResult()) << "it is not hers";
    const int64_t second = Account();
    EXPECT_THAT(second, AllOf(Ne(0), Ne(first)));
    EXPECT_EQ(Letters(), letters);
    EXPECT_NE(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 111);
    Profile().SetValue(ProfileKeys::PremiumCurrency, 222);
    CloudSaveManager::Save();
    Step(10);

    SwitchTo("");
    EXPECT_EQ(Account(), first);
    EXPECT_EQ(Letters(), letters + 1);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 111);
    SwitchTo("Ann");
    EXPECT_EQ(Account(), second);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 222);
}

/// She went on elsewhere, and here without the backend.
TEST_F(PlayersOnline, WhoseTwoSavesDifferIsAskedBeforeTheyPlay)
{
    SwitchTo("Ann");
    EarnAndSave(100);
    // Read while Ann is the current player; afterwards it names her files for the copies.
    const std::string save = MultiProfileManager::CurrentUserProfile()->ProfileFilePath;
    SwitchTo("");
    for (const bool keepsCloud : {false, true})
    {
        // Example of the first round: the files with 100 are set aside, she earns 300 and the
        // backend hears of it, the old files return, and offline she earns 200. The backend then
        // has 300 and the device 200, neither following from the other.
        CopySave(save, m_save.Path(), m_folder / "before");
        SwitchTo("Ann");
        EarnAndSave(300); // elsewhere
        SwitchTo("");
        CopySave(save, m_folder / "before", m_save.Path());
        GoOffline(true);
        SwitchTo("Ann");
        // After the first round Ann has 200 in both places, so the second uses 250 for a real
        // change.
        EarnAndSave(keepsCloud ? 250 : 200);
        SwitchTo("");
        GoOffline(false);

        // No EndSwitch yet: the reload waits for the answer, and waiting for its end here would
        // fail.
        BeginSwitchTo("Ann");
        ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
        EXPECT_EQ(TextOf("Local/Gold/Value"), keepsCloud ? "250" : "200");
        EXPECT_EQ(TextOf("Cloud/Gold/Value"), "300");
        // The third button keeps the backend's save, the fourth the device's; the click after it
        // confirms.
        Click(keepsCloud ? "Buttons/Third" : "Buttons/Fourth");
        Click("Buttons/First");
        EndSwitch();
        EXPECT_EQ(Gold(), keepsCloud ? 300 : 200);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
        SwitchTo("");
        EXPECT_NE(Gold(), keepsCloud ? 300 : 200) << "the other player's own";
    }
}

/// Whoever plays next has no answer to it, and would wait for one without end.
TEST_F(PlayersOnline, AQuestionAboutTwoSavesLeavesWithItsPlayer)
{
    SwitchTo("Ann");
    EarnAndSave(100);
    const std::string save = MultiProfileManager::CurrentUserProfile()->ProfileFilePath;
    SwitchTo("");
    CopySave(save, m_save.Path(), m_folder / "before");
    SwitchTo("Ann");
    EarnAndSave(300); // elsewhere
    SwitchTo("");
    EarnAndSave(50);
    CopySave(save, m_folder / "before", m_save.Path());
    GoOffline(true);
    SwitchTo("Ann");
    EarnAndSave(200);
    SwitchTo("");
    GoOffline(false);

    BeginSwitchTo("Ann");
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup)) << "before she plays";
    BeginSwitchTo("");
    EndSwitch();
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_EQ(Gold(), 50);

    // Offline she gets past the reload without a question. The conflict is found once the
    // connection returns, and the question comes up when she next opens a screen from the hub.
    GoOffline(true);
    SwitchTo("Ann");
    GoOffline(false);
    ASSERT_TRUE(StepUntil([] { return CloudSaveManager::Instance()->HasProfileConflict(); }));
    Click("Frame/Weapons");
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup)) << "while she plays";
    SwitchTo("");
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_FALSE(CloudSaveManager::Instance()->IsResolvingConflict());
    EXPECT_EQ(Gold(), 50);
}

/// The account that is found in a save belongs to its player alone.
TEST_F(PlayersOnline, NobodyGetsTheAccountOfTheOneBeforeThoughItJustSignsIn)
{
    EarnAndSave(5000);
    const int64_t first = Account();
    int64_t second = 0;
    for (const int frames : {0, 1, 3, 6, 10, 20})
    {
        SCOPED_TRACE(frames);
        GoOffline(true);
        // With 0 the request is made while offline; otherwise after that many frames of the first
        // player's new sign-in.
        if (frames == 0)
            AskForPlayer("Ann");
        GoOffline(false);
        Step(frames);
        if (frames > 0)
            AskForPlayer("Ann");
        Step(500);
        EndSwitch();
        EXPECT_LT(Gold(), 5000);
        EXPECT_THAT(Account(), AllOf(Ne(0), Ne(first)));
        if (second != 0)
        {
            EXPECT_EQ(Account(), second);
        }
        second = Account();
        SwitchTo("");
        EXPECT_EQ(Gold(), 5000);
        EXPECT_EQ(Account(), first);
    }
}

/// Else no save would reach the backend before the next start.
TEST_F(PlayersOnline, WhoeverIsThereWhenTheConnectionComesBackIsOnline)
{
    // Twenty combinations, run one after another on the same game, so each starts from where the
    // last one ended.
    for (const char* next : {"Ann", "Bea"})
        for (const int frames : {0, 30, 60, 90, 120})
            for (const bool isBackBefore : {false, true})
            {
                SCOPED_TRACE(base::Format("{0} after {1} frames, {2}", next, frames, isBackBefore));
                GoOffline(true);
                AskForPlayer("Ann");
                Step(frames);
                // Either the connection returns before the next player is asked for, or it stays
                // away until after; in the first case the later call merely tells of it again.
                GoOffline(!isBackBefore);
                AskForPlayer(next);
                Step(frames);
                GoOffline(false);
                ASSERT_TRUE(StepUntil([] { return Online().Ready() && !GameReloadHelper::IsSwitching(); }));
                EXPECT_NE(Account(), 0);
            }
}

/// The device has its connection all the while.
TEST_F(PlayersOnline, WhoeverTakesOverWhileTheBackendIsDownIsOnlineOnceItIsBack)
{
    for (const char* next : {"Bea", "Ann"})
        for (const int frames : {0, 100, 1200})
        {
            SCOPED_TRACE(base::Format("{0} after {1} frames", next, frames));
            // Keeping the port brings the backend back at its old address, with no news of
            // connectivity to make the game try again.
            m_backend.port = m_server->Port();
            m_server.reset();
            AskForPlayer(next);
            Step(frames);
            StartServer();
            EXPECT_TRUE(StepUntil([] { return Account() != 0 && !GameReloadHelper::IsSwitching(); }));
            EndSwitch();
        }
    m_errors.clear(); // that it did not answer
}

/// With a week's event of their own, by input alone.
class WeekOfTwoPlayers : public PlayersOnline
{
protected:
    static EventProgress& Week() { return Game::Events().GetEvent(EventTrackType::Easy).EventProgress; }

    void EnterWeek()
    {
        ASSERT_TRUE(StepUntil([] { return Game::Events().GetEvent(EventTrackType::Easy).EventDefinition != nullptr; }));
        Click("Hub/EventEasy");
        WaitForScreen("EventSelect");
        Click("Enter");
        WaitForScreen("NameEntryPopup");
        const std::string field = "NameEntryPopup/Content/Panel/Space/Field";
        StepUntil([&] { return CanClick(field); });
        engine::FindAllByPath(field).at(0)->GetComponent<engine::TextField>()->SetText("Ann");
        Hit({engine::Key::Return});
        Click("NameEntryPopup/Content/Panel/Buttons/First");
        WaitForScreen("EventStageSelect");
    }
    void WinStage()
    {
        // The button moves once a stage is won: at stage 0 it is Play, from 1 on Next/Play.
        Click(Week().CurrentStage() > 0 ? "Next/Play" : "Play");
        MenuTour::ArmAndPlay(*this);
        WaitForLevel();
        Step(20);
        // Must come before the arrival that ends the run, since afterwards the results are shown.
        Profile().SetValue(ProfileKeys::EventRunPointsOtherKills, 800); // as if the fight had been long
        MenuTour::Arrive();
        WaitForScreen("EventStageResults");
        // A varying chain of result screens is passed with Return, the leaderboard with Escape. It
        // gives up after 200 rounds and names the screen it is on.
        for (int wait = 0; TopScreen() != "EventStageSelect" || !CanClick("Next/Play"); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            Hit({TopScreen() == "EventLeaderboardPopup" ? engine::Key::Escape : engine::Key::Return});
            Step(10);
        }
    }
    void ReturnToHub()
    {
        // Ten presses at most, so that a screen that does not close ends in the wait's failure and
        // not in an endless loop.
        for (int i = 0; i < 10 && TopScreen() != "Hub"; ++i)
            Hit({engine::Key::Escape});
        WaitForScreen("Hub");
    }
};

TEST_F(WeekOfTwoPlayers, GoesOnWhereEachOfThemWasAndPaysOnce)
{
    SwitchTo("Ann");
    MenuTour::WinStages(MenuTour::StagesWithStars(), 1);
    MenuTour::OwnEverything();
    // Written out before the switch, because the return loads her profile afresh.
    Profile().Flush();
    SwitchTo("");
    SwitchTo("Ann");
    EnterWeek();
    WinStage();
    WinStage();
    ReturnToHub();
    const int gold = Gold();
    const int points = Week().JourneyPoints();
    EXPECT_GT(points, 0);
    // Two turns, since a stage could pay again on any return. After two wins the stage is 2,
    // counted from 0, and -1 means not begun.
    for (int turn = 0; turn < 2; ++turn)
    {
        SwitchTo("");
        EXPECT_EQ(Week().CurrentStage(), -1) << "the other player has not begun";
        SwitchTo("Ann");
        EXPECT_EQ(Week().CurrentStage(), 2);
        EXPECT_EQ(Week().JourneyPoints(), points);
        EXPECT_EQ(Gold(), gold) << "the same stages have paid again";
    }
}

} // namespace
