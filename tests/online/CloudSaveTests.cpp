/*
 * Plays one player's game on several devices against a real backend and checks which save wins,
 * when the player is asked to choose, and that nothing won disappears without that question. A
 * device is a named copy of the game's files: CopyDevice makes one from the current state,
 * ChangeDevice and BeginOnDevice go on with one. Gold mostly serves as the mark by which a save is
 * recognised. Tests steer what the backend knows by cutting the connection, stopping the server,
 * or swapping its database file. The tests by chance at the end mix these events and keep account
 * of each win.
 */
#include "online/OnlineGame.h"

#include "content/weapons/WeaponDefinition.h"
#include "core/json/JSON.h"
#include "core/storage/KeyValueStorage.h"
#include "online/CloudSaveManager.h"
#include "online/cloudsave/CloudSaveFacts.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/cloudsave/CloudSaveKeys.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/services/PlatformCloudService.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/UserService.h"
#include "online/requests/UserPoll.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "support/MenuTour.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <array>
#include <map>
#include <random>

using namespace testing;
using Brenzo::Core::JsonMap;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Orbalt::Services::PrivateUserStateService;

namespace
{

class CloudSaveTest : public OnlineGameTest
{
protected:
    CloudSaveTest()
    {
        // The server has to run before the online part starts, which signs the player in.
        StartServer();
        StartOnline();
        Step(10);
    }
    // Holds for all tests of this fixture: even one whose own checks pass fails if an error was
    // recorded on the way.
    ~CloudSaveTest() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static PrivateUserStateService& Saves() { return *Online().GetService<PrivateUserStateService>(); }

    /// 200 on this device, which hears of nothing, and then 300 on the second.
    void EarnApart()
    {
        // The connection is cut before the 200 are won, so the backend goes from the common save
        // straight to the 300. Neither save follows the other, which is what makes a question
        // necessary. The second device is left running.
        GoOffline(true);
        EarnAndSave(200);
        engine::Device::SetInternet(engine::Reachability::Local);
        ChangeDevice("second");
        EarnAndSave(300);
    }
    /// Of the backend's database, between two starts of the game.
    void BackUp(const char* name = "backup")
    {
        m_server.reset(); // which leaves a single file
        std::filesystem::copy(m_backend.database, m_folder / name, std::filesystem::copy_options::overwrite_existing);
        StartServer();
    }
    void RestoreBackup(const char* name = "backup")
    {
        // The server must let go of its database before the file is replaced under it. What the
        // backend took since the backup is gone afterwards.
        m_server.reset();
        std::filesystem::copy(m_folder / name, m_backend.database, std::filesystem::copy_options::overwrite_existing);
        StartServer();
    }
    /// The second device starts without a connection, and gets one at the hub.
    void BeginLateOnSecond(const std::function<void()>& before = {})
    {
        engine::Device::SetInternet(engine::Reachability::None);
        BeginOnDevice("second");
        // Runs when the game on the second device has started but cannot reach the backend yet,
        // the moment to lose the database or to begin watching writes.
        if (before)
            before();
        GoOffline(false);
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    }
};

TEST_F(CloudSaveTest, APlayerIsSignedInUnseenAndStaysTheSame)
{
    const int64_t id = Online().User()->OrbaltID;
    EXPECT_TRUE(UserPoll::ActivePollAvailable());
    // The second start has to find the account that the first one made, not make another.
    Restart();
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    EXPECT_EQ(Online().User()->OrbaltID, id);
}

TEST_F(CloudSaveTest, ANewerSaveArrivesOnTheOtherDevice)
{
    EarnAndSave(100);
    // The copy has the 100 and wins nothing of its own, so the 250 can replace it without a
    // question.
    CopyDevice("second");
    EarnAndSave(250);
    ChangeDevice("second");
    EXPECT_EQ(Gold(), 250);
}

TEST_F(CloudSaveTest, ABagThatStayedClosedRaisesNoQuestion)
{
    const auto win = [this] {
        EnterRun("Level01");
        MenuTour::Arrive();
        WaitForScreen("StageChallengeResults");
        Step(10);
    };
    MenuTour::WinStages(4, 1);
    MenuTour::OwnEverything();
    Profile().Flush();
    ChangeDevice("first");
    EarnAndSave(100);
    CopyDevice("second");
    GachaManager& crates = *GameContext::Instance()->GachaManager;
    // The crate is passed by reference, so the handler decides which one is owed. With nothing but
    // gold in it, Gold() shows whether it was paid.
    crates.OnLootBagOwed.Add(&crates, [](std::string& crate) { crate = "Stage1LootBagSet"; }); // all gold
    win();
    ChangeDevice("second");
    win();
    EarnAndSave(300);
    ChangeDevice("first");
    // The first device takes the 300 of the second and must still pay its own bag afterwards.
    // Exactly 300 would mean that the bag was lost with the replaced save.
    EXPECT_TRUE(StepUntil([] { return Gold() > 300; })) << "it comes on top";
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    const int gold = Gold();
    Step(10);
    ChangeDevice("second");
    EXPECT_GE(Gold(), gold) << "the other device hears of it";
}

/// None that the game makes is: a full one has a third of what the backend takes.
TEST_F(CloudSaveTest, ASaveThatIsTooLargeForTheBackendStaysHere)
{
    EarnAndSave(100);
    CopyDevice("second");
    // The name alone takes 70,000 characters, which makes the backend refuse the save. The 250
    // then exist on this device only and must survive a start that meets the 100 in the backend.
    Profile().SetValue(ProfileKeys::CompanionName(0), std::string(70'000, 'x'));
    EarnAndSave(250);
    Restart();
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    Step(10);
    EXPECT_EQ(Gold(), 250);
    EXPECT_THAT(m_lines, Contains(HasSubstr("too large for the backend")));

    // With a short name the next save is taken again, and the refusal before it leaves no question
    // behind.
    Profile().SetValue(ProfileKeys::CompanionName(0), "Rex");
    EarnAndSave(300);
    ChangeDevice("second");
    EXPECT_EQ(Gold(), 300);
}

TEST_F(CloudSaveTest, ThePlayerChoosesBetweenTwoSaves)
{
    EarnAndSave(100);
    CopyDevice("second");
    // The first round ends with 300 on the first device, the second with 200. EarnApart brings the
    // devices apart anew in each.
    for (const bool keepsCloud : {true, false})
    {
        EarnApart();
        ChangeDevice("first");
        ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
        EXPECT_EQ(Gold(), 200);
        // The back button must not close the question: the values below are read after it.
        Hit({engine::Key::Escape});
        Step(30);
        EXPECT_EQ(TextOf("Local/Gold/Value"), "200");
        EXPECT_EQ(TextOf("Cloud/Gold/Value"), "300");
        // Third picks the backend's save and Fourth that of this device; First confirms and Second
        // goes back. To keep the cloud's, the clicks are Fourth, Second, Third, First, and the
        // gold must be 300: the pick that was taken back has no effect.
        Click(keepsCloud ? "Buttons/Fourth" : "Buttons/Third"); // not that one
        Click("Buttons/Second");
        Click(keepsCloud ? "Buttons/Third" : "Buttons/Fourth");
        Click("Buttons/First");
        ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
        // The chosen save may bring a change of screen, so the gold is read only after that has
        // ended.
        ASSERT_TRUE(StepUntil([] { return !UI().IsChangingPhase(); }));
        EXPECT_EQ(Gold(), keepsCloud ? 300 : 200);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    }
    // The last answer kept the 200 of the first device, so they must have replaced the 300 in the
    // backend and now on the second device too.
    ChangeDevice("second");
    EXPECT_EQ(Gold(), 200);
}

TEST_F(CloudSaveTest, NoWeaponCoversTheQuestionWhichSaveToKeep)
{
    EarnAndSave(100);
    CopyDevice("second");
    EarnApart();
    // Without a connection the game gets as far as the weapons before it hears of the other save,
    // so that the question comes up while a weapon's details open.
    engine::Device::SetInternet(engine::Reachability::None);
    BeginOnDevice("first");
    Step(10);
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    GoOffline(false);
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    Step(80); // the list also scrolls to the first badge
    Click("Cards/Shotgun01");
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    Step(2);
    const auto* camera = ArmoryWeaponDetailsScreen::Loaded()->GetObject()->FindChild("Stage/Camera");
    // The weapon is shown by a camera of its own, which has to be off while the question is open.
    EXPECT_FALSE(camera->ActiveInHierarchy());
    Click("Buttons/Third");
    Click("Buttons/First");
    EXPECT_TRUE(StepUntil([] { return !CloudSaveManager::IsDisplayingProfileConflictPopup(); }));
}

/// The tutorial switches the back button off where it would lead away from what is taught.
TEST_F(CloudSaveTest, TheQuestionWhichSaveToKeepOpensNoWayOutOfALesson)
{
    MenuTour::WinStages(1, 1);
    // Puts the player at the lesson that teaches how to upgrade a weapon, before the devices part,
    // so both saves stand at the same step.
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::UpgradeWeapon));
    Profile().SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion);
    EarnAndSave(100);
    CopyDevice("second");
    EarnApart();
    HaveTutorial(true);
    engine::Device::SetInternet(engine::Reachability::None);
    BeginOnDevice("first");
    const auto press = [this](const char* control) {
        // The lesson is in force when the control that it asks for takes a click and
        // Frame/Companions does not. A failed ASSERT leaves just the lambda, not the test.
        ASSERT_TRUE(StepUntil([&] { return CanClick(control) && !CanClick("Frame/Companions"); })) << control;
        Click(control);
    };
    press("Frame/Weapons");
    GoOffline(false);
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    press("Cards/Pistol01");
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    Click("Buttons/Fourth");
    Click("Buttons/First");
    ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
    Step(100);
    // Were the back button on again after the answer, this would leave the weapon's details, and
    // the upgrade could not be pressed below.
    Hit({engine::Key::Escape});
    press("OnStats/Upgrade");
}

/// Two games are open at once: the second device saves 400 while the first one asks about the save in the backup.
class LateAnswerTest : public CloudSaveTest
{
protected:
    LateAnswerTest()
    {
        // The server is stopped and started while a game is open. On a fixed port it comes back at
        // the address that the game already uses.
        m_backend.port = m_server->Port();
        EarnAndSave(100);
    }

    // Expects the second device to be running and a backup to exist. The 400 go to the file
    // "later", the first device is asked about the save in the backup, and the databases are
    // swapped while that question is open. The answer, to keep this device's save, thus meets a
    // backend that holds the 400.
    void SaveOnSecondAndKeepFirst()
    {
        EarnAndSave(400);
        BackUp("later");
        RestoreBackup();
        ChangeDevice("first");
        ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
        // The swap happens without a connection, so the game meets the 400 when it is back online,
        // not a server that vanishes.
        GoOffline(true);
        RestoreBackup("later");
        GoOffline(false);
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(30);
        Click("Buttons/Fourth");
        Click("Buttons/First");
        Step(50);
    }
};

TEST_F(LateAnswerTest, IsOnlyAboutTheSaveThatWasShown)
{
    CopyDevice("second");
    EarnApart();
    // The backup has the 300, so the question is about 200 or 300. The answer must not count
    // against the 400, which the player has not seen; a new question has to show them.
    BackUp();
    SaveOnSecondAndKeepFirst();
    ASSERT_TRUE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_EQ(TextOf("Local/Gold/Value"), "200");
    EXPECT_EQ(TextOf("Cloud/Gold/Value"), "400");
}

TEST_F(LateAnswerTest, DoesNotReplaceWhatFollowsThisDevice)
{
    // The backup has the 100, older than the 200 that both devices share. The 400 were won on top
    // of the 200, so they lose nothing of this device and replace it without a further question.
    BackUp();
    EarnAndSave(200);
    CopyDevice("second");
    ChangeDevice("second");
    SaveOnSecondAndKeepFirst();
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_EQ(Gold(), 400);
}

TEST_F(CloudSaveTest, AChosenSaveIsAppliedThoughTheGameEndsAtOnce)
{
    EarnAndSave(100);
    CopyDevice("second");
    EarnApart();
    ChangeDevice("first");
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    // Chosen directly and followed by a restart without a frame between, so the choice has to be
    // carried out by the next start.
    CloudSaveManager::Instance()->ResolveProfileConflictWith(CloudSaveDataSource::Orbalt);
    Restart();
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    Step(10);
    EXPECT_EQ(Gold(), 300);
}

TEST_F(CloudSaveTest, ASaveAfterALostAnswerRaisesNoQuestionLater)
{
    EarnAndSave(100);
    // The key of the save with the 100, taken before the next save replaces it. Handed back below,
    // it leaves the device in the state of one that sent the 200 but never heard that they had
    // arrived.
    const std::string version = Saves().LocalDataKey();
    EarnAndSave(200);
    Saves().GenerateProfileConflict(version); // the answer to it was lost
    m_server.reset();
    // The backend has the 200 and cannot be reached. At the next start its save differs from what
    // the device believes, yet it is the device's own, so the 300 may replace it.
    EarnAndSave(300);
    Restart([this] { StartServer(); });
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    Step(10);
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_EQ(Gold(), 300);
}

TEST_F(CloudSaveTest, AGameThatEndsBeforeItsSaveIsConfirmedRaisesNoQuestionLater)
{
    EarnAndSave(100);
    CopyDevice("second");
    GameContext::Instance()->CurrencyHandler->Set(CurrencyType::Premium, 200, true);
    // No frame passes between the save and the two copies, so both have the 200 unconfirmed. The
    // Step after them lets the running game finish the exchange.
    CloudSaveManager::Save();
    for (const char* device : {"ended", "gone on"})
        CopyDevice(device);
    Step(10); // the backend has it
    ChangeDevice("second");
    // The second device builds on the 200. "ended" has nothing beyond them and must take the 250
    // without a question.
    EarnAndSave(250);
    ChangeDevice("ended");
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_EQ(Gold(), 250);

    engine::Device::SetInternet(engine::Reachability::None);
    BeginOnDevice("gone on");
    // This copy wins 210 on top of the 200, as the second device won its 250. Now both sides have
    // something to lose, and the question is due.
    EarnAndSave(210);
    engine::Device::SetInternet(engine::Reachability::Local);
    Restart();
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    EXPECT_EQ(Gold(), 210);
}

/// At any of its writes, while it takes a save that was made elsewhere, or that the player has chosen.
TEST_F(CloudSaveTest, AKilledGameDoesNotReplaceTheSaveThatItWasTaking)
{
    EarnAndSave(100);
    CopyDevice("second");
    for (const std::string how : {"made elsewhere ", "chosen "})
    {
        int kills = 0;
        engine::Subscription writes;
        const auto killAtEachWrite = [&] {
            const std::string before = Saves().LocalDataKey();
            // Runs before a write, when the files still hold the state of the write before, so
            // each copy is a game killed between two writes. The variable written has the key at
            // that earlier write; as long as it equals before, the files do not yet contain any of
            // the new save.
            writes = KeyValueStorage::OnBeforeFlushed.Add([&, before, written = before]() mutable {
                if (written != before) // until then nothing has changed
                    CopyDevice(how + std::to_string(kills++));
                written = Saves().LocalDataKey();
            });
        };
        if (how == "chosen ")
        {
            ChangeDevice("first");
            EarnApart();
            ChangeDevice("first");
            ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
            // Watching begins only after the question has appeared, so the copies come from the
            // taking of the chosen save and not from the start of the game.
            killAtEachWrite();
            Click("Buttons/Third");
            Click("Buttons/First");
            ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
        }
        else
        {
            EarnAndSave(300);
            BeginLateOnSecond(killAtEachWrite);
        }
        // Stops the copying before the loop below starts other games, whose writes would add to
        // kills and make copies of them.
        writes = {};
        // Without a single kill the loop would pass without having checked anything.
        EXPECT_GT(kills, 0);
        for (int kill = 0; kill < kills; ++kill)
        {
            ChangeDevice(how + std::to_string(kill));
            // A killed game may have finished with the 300 or may ask again. What it must not do
            // is show the older gold as if nothing were open.
            EXPECT_TRUE(Gold() == 300 || CloudSaveManager::IsDisplayingProfileConflictPopup()) << m_device;
        }
    }
}

/// A backup, or a damaged log of the backend, which SQLite quietly cuts off.
TEST_F(CloudSaveTest, ABackendFromAnEarlierDayTakesNothingBack)
{
    EarnAndSave(100);
    Restart([this] { BackUp(); });
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    EarnAndSave(250);
    Step(10);
    Restart([this] { RestoreBackup(); });
    // The device has 250 and its backend is back at 100. The device must neither fall back nor
    // overwrite in silence.
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    EXPECT_EQ(Gold(), 250);
    Step(30);
    EXPECT_EQ(TextOf("Cloud/Gold/Value"), "100");
    Click("Buttons/Fourth");
    Click("Buttons/First");
    ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
    // The answer has to reach the backend and stay with the device, or one of the later starts
    // would ask again.
    for (int start = 0; start < 3; ++start)
    {
        Restart();
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(20);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << "once is enough";
        EXPECT_EQ(Gold(), 250);
    }
}

/// It has no copy of the save that was still to be taken.
TEST_F(CloudSaveTest, ABackendFromAnEarlierDayDoesNotHideANewerSave)
{
    EarnAndSave(100);
    CopyDevice("second");
    Restart([this] { BackUp(); });
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    EarnAndSave(300);
    BeginLateOnSecond();
    // The second device already knows of the 300 but does not take them in the middle of the game,
    // so it still shows 100.
    EXPECT_EQ(Gold(), 100);
    Restart([this] { RestoreBackup(); });
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    Step(30);
    // The backend has lost the 300, so the waiting save now stands on this device's side of the
    // question, though it was won elsewhere.
    EXPECT_EQ(TextOf("Local/Gold/Value"), "300");
    EXPECT_EQ(TextOf("Cloud/Gold/Value"), "100");
}

/// Whoever has won something meanwhile chooses between that and the newer save, not the old one that the backend has.
TEST_F(CloudSaveTest, ABackendFromAnEarlierDayLeavesTheChoiceOfANewerSave)
{
    EarnAndSave(100);
    CopyDevice("second");
    Restart([this] { BackUp(); });
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    EarnAndSave(900);
    BeginLateOnSecond();
    EarnAndSave(110);
    Restart([this] { RestoreBackup(); });
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    Step(30);
    EXPECT_EQ(TextOf("Local/Gold/Value"), "110");
    // Three saves are in play: 110 on this device, 900 waiting, 100 in the restored backend. The
    // waiting one takes the cloud's side, since the 100 are older than both.
    EXPECT_EQ(TextOf("Cloud/Gold/Value"), "900");
}

/// It knew neither, and took what came last for the newest.
TEST_F(CloudSaveTest, ABackendThatBeginsAnewLetsNoOlderDeviceReplaceWhatWasWon)
{
    EarnAndSave(100);
    for (const bool winsStages : {true, false}) // else kills
    {
        CopyDevice("second");
        if (winsStages)
            MenuTour::WinStages(4, 2);
        else
            Profile().SetValue(ProfileKeys::StatZombiesKilled, 500);
        Profile().SetValue(ProfileKeys::StatTotalRuns, 5);
        Profile().Flush();
        Restart(); // which gives the stages' prizes
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        EarnAndSave(250);

        BeginLateOnSecond([this] { LoseDatabase(); });
        // The second device has more runs, 9 to 5, while the first has more stages or kills. No
        // single count may decide between them, so the first device has to ask although the
        // backend knows just the second.
        Profile().SetValue(ProfileKeys::StatTotalRuns, 9);
        EarnAndSave(120);

        ChangeDevice("first");
        ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup)) << winsStages;
        Step(30);
        EXPECT_EQ(TextOf("Local/Gold/Value"), "250");
        EXPECT_EQ(TextOf("Cloud/Gold/Value"), "120");
        Click("Buttons/Fourth");
        Click("Buttons/First");
        ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
        // Holds in both rounds: the second begins with the stages of the first and adds kills.
        EXPECT_EQ(Profile().GetNumStoryStagesCompleted(), 4);
        // The next round makes its copy under the same name, from the state that the first device
        // has by then.
        std::filesystem::remove_all(m_folder / "second");
    }
}

/// The older device has played more since, so nothing that only grows tells them apart.
TEST_F(CloudSaveTest, ABackendThatBeginsAnewCostsNoGoldWithoutAQuestion)
{
    EarnAndSave(100);
    for (const bool isOfEarlierVersion : {false, true})
    {
        CopyDevice("second");
        EarnAndSave(900);
        if (isOfEarlierVersion)
        {
            Saves().SetUserStateData(std::string(CloudSaveKeys::Starts), "");
            Saves().Synchronise({});
            Step(10);
        }
        BeginLateOnSecond([this] { LoseDatabase(); });
        // More runs but less gold: 110 on the second device stand against 900 on the first.
        // Neither the count of runs nor being the one save in the new database may cost the 900.
        Profile().SetValue(ProfileKeys::StatTotalRuns, isOfEarlierVersion ? 2 : 1);
        EarnAndSave(110);
        ChangeDevice("first");
        ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup)) << isOfEarlierVersion;
        EXPECT_EQ(Gold(), 900);
        Step(30);
        Click("Buttons/Fourth");
        Click("Buttons/First");
        ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
        ChangeDevice("second");
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << "one answer is enough";
        EXPECT_EQ(Gold(), 900);
        ChangeDevice("first");
        std::filesystem::remove_all(m_folder / "second");
    }
}

TEST_F(CloudSaveTest, ASaveKnowsTheLastFiftyStartsOfTheGame)
{
    EarnAndSave(100);
    CopyDevice("unused for long");
    for (int start = 1; start <= 60; ++start)
    {
        // Counts as a start of the game without the cost of a real one, so 60 of them bring the
        // gold from 101 to 160.
        Saves().Start(*Online().OrbaltServer(), *Online().OrbaltServer());
        EarnAndSave(100 + start);
        if (start == 20)
            CopyDevice("unused for a while");
    }
    const std::string starts = Brenzo::Orbalt::Helpers::TextOf(Saves().LocalData(), CloudSaveKeys::Starts);
    // Every start in the list accounts for two spaces, so fifty starts make 100. The oldest have
    // to be dropped, or the save would grow with each start.
    EXPECT_EQ(std::ranges::count(starts, ' '), 2 * 50);
    EXPECT_LT(starts.size(), 2000u);
    // The first of these was copied at start 20, forty before the end and still in the list. The
    // other is older than the sixty and has fallen out of it. Neither has won anything since, so
    // both take the 160 without a question.
    for (const char* device : {"unused for a while", "unused for long"})
    {
        ChangeDevice(device);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << device;
        EXPECT_EQ(Gold(), 160) << device;
    }
}

/// Of earlier versions, which do not list what they follow.
TEST_F(CloudSaveTest, TheSameSkinsTakenInAnotherOrderAreNoLoss)
{
    const std::string skins = ProfileKeys::WeaponSkins(3);
    Profile().SetValue(skins, "1,2");
    const JsonMap before = CloudSaveHelper::GeneratePrivateCloudSave();
    Step();
    Profile().SetValue(skins, "2,1");
    // The list is compared by what it contains, not by its order: "2,1" has everything that "1,2"
    // had. The "2" below lacks the 1 and may not replace it.
    EXPECT_TRUE(CloudSaveHelper::MayReplace(CloudSaveHelper::GeneratePrivateCloudSave(), before));
    Profile().SetValue(skins, "2");
    EXPECT_FALSE(CloudSaveHelper::MayReplace(CloudSaveHelper::GeneratePrivateCloudSave(), before));
}

/// The first of its kind, which the save before says nothing of.
TEST_F(CloudSaveTest, WhatIsOwnedForTheFirstTimeIsNotReplaced)
{
    const std::string skins = ProfileKeys::WeaponSkins(3);
    EarnAndSave(100);
    CopyDevice("second");
    GoOffline(true);
    Profile().SetValue(skins, "1");
    // The skin is stored on this device while it is offline, so the backend learns of the 150 gold
    // first.
    Profile().Flush();
    engine::Device::SetInternet(engine::Reachability::Local);
    ChangeDevice("second");
    EarnAndSave(150);
    ChangeDevice("first");
    // The common save has no entry for these skins. A comparison limited to the entries that it
    // has would miss the loss, and the first device would take the 150 without asking.
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    Click("Buttons/Fourth");
    Click("Buttons/First");
    ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
    EXPECT_EQ(Profile().GetValue(skins).ToString(), "1");
    ChangeDevice("second");
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    EXPECT_EQ(Profile().GetValue(skins).ToString(), "1");
}

TEST_F(CloudSaveTest, WhatWasWonWithoutTheBackendIsNotReplaced)
{
    EarnAndSave(100);
    // The first round cuts the connection of the device, the second stops the server. The result
    // has to be the same.
    for (const bool isBackendDown : {false, true})
    {
        CopyDevice("second");
        if (isBackendDown)
            Restart([this] { m_server.reset(); });
        else
            GoOffline(true);
        EarnAndSave(200);
        // Two saves in a row remain unsent, so the device is more than one step ahead of the
        // backend.
        EarnAndSave(900);
        Restart([&] {
            engine::Device::SetInternet(engine::Reachability::Local);
            if (isBackendDown)
                StartServer();
        });
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); })); // and no more than that
        // No frame passes between readiness and this change of device, so the 900 must have been
        // sent by the time that the game calls itself ready.
        ChangeDevice("second");
        EXPECT_EQ(Gold(), 900);
        // Goes on from the 900, and the first device has to accept that as a successor of its own
        // save.
        EarnAndSave(901);
        ChangeDevice("first");
        EXPECT_EQ(Gold(), 901);
        std::filesystem::remove_all(m_folder / "second");
        EarnAndSave(100);
    }
}

/// It came late, and the player had begun to play.
TEST_F(CloudSaveTest, WhatWasWonWhileANewerSaveWaitedIsNotReplaced)
{
    EarnAndSave(100);
    CopyDevice("second");
    EarnAndSave(300);
    BeginLateOnSecond();
    // A copy in which the 300 wait too, but nothing has been won. It is needed at the end, for
    // comparison.
    CopyDevice("third");
    EarnAndSave(200);
    EXPECT_EQ(Gold(), 200);
    // The question stays unanswered in the first round, so the second shows that it comes again
    // after a restart.
    for (const bool endsBefore : {false, true})
    {
        if (endsBefore)
            Restart();
        else
        {
            Click("Hub/Play");
            Click("Chapter01/Stage1"); // to a place where a question interrupts nothing
        }
        ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup)) << endsBefore;
        EXPECT_EQ(TextOf("Local/Gold/Value"), "200");
        EXPECT_EQ(TextOf("Cloud/Gold/Value"), "300");
    }
    Click("Buttons/Fourth");
    Click("Buttons/First");
    ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
    EXPECT_EQ(Gold(), 200);

    ChangeDevice("third"); // where nothing was won meanwhile
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
    // The third device may drop both its 100 and the waiting 300: the player has decided against
    // the 300, and the device has nothing of its own to lose.
    EXPECT_EQ(Gold(), 200);
}

/// Two saves on the second device, and a question about them; then the backend is gone.
class UnheardAnswerTest : public CloudSaveTest
{
protected:
    UnheardAnswerTest()
    {
        EarnAndSave(100);
        CopyDevice("second");
        EarnAndSave(300);
        BeginLateOnSecond();
        // From the common 100 the first device went to 300 and this one to 200. The 300 are
        // already here, waiting, which lets the question be answered without the backend.
        EarnAndSave(200); // while the newer one waits
        Click("Hub/Play");
        Click("Chapter01/Stage1");
        // An ASSERT cannot be used in a constructor, so a missing question is merely recorded
        // here.
        EXPECT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
        m_server.reset();
    }

    void Keep(bool cloud)
    {
        Click(cloud ? "Buttons/Third" : "Buttons/Fourth");
        Click("Buttons/First");
        // A fixed number of frames, as the backend is gone and the end of the exchange cannot be
        // waited for.
        Step(5);
    }
};

TEST_F(UnheardAnswerTest, IsNotAskedForAgainAfterAStart)
{
    Keep(false);
    // The answer was given but could not be sent. It has to be in the device's files, to be passed
    // on when the server is there at the next start.
    Restart([this] { StartServer(); });
    for (int start = 0; start < 3; ++start)
    {
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(20);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << start;
        // Each round saves one more than it found, so the starts see 200, 201 and 202.
        EXPECT_EQ(Gold(), 200 + start);
        EarnAndSave(201 + start);
        Restart();
    }
}

TEST_F(UnheardAnswerTest, CanBeAnother)
{
    Keep(false);
    // An answer that the backend has not heard does not settle the matter: the question comes
    // again, and the player may choose differently. The 300 must then come from the device's own
    // copy.
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    Keep(true);
    ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
    ASSERT_TRUE(StepUntil([] { return !UI().IsChangingPhase(); }));
    EXPECT_EQ(Gold(), 300);
}

TEST_F(UnheardAnswerTest, IsHeardAsSoonAsTheBackendIsBack)
{
    Keep(false);
    ASSERT_TRUE(StepUntil(CloudSaveManager::IsDisplayingProfileConflictPopup));
    // The same answer for the second time ends the question, although the backend is still away.
    Keep(false);
    ASSERT_TRUE(StepUntil([] { return !CloudSaveManager::Instance()->IsResolvingConflict(); }));
    GoOffline(true);
    StartServer();
    GoOffline(false);
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    EarnAndSave(210);
    // Leaves the chapter and enters the stage again, the way on which this question came up
    // before, so that one left over would show itself.
    Hit({engine::Key::Escape});
    Step(50);
    Click("Chapter01/Stage1");
    Step(50);
    // The second device is started anew first, then the first one. Both must have the 210, so the
    // answer has reached the backend and stands against the 300 of the first.
    for (const char* device : {"second", "first"})
    {
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << device;
        ChangeDevice(device);
        EXPECT_EQ(Gold(), 210);
    }
    EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
}

TEST_F(CloudSaveTest, ARunThatWasGivenUpRaisesNoQuestionLater)
{
    EarnAndSave(100);
    CopyDevice("second");
    EnterRun("Level01");
    Hit({engine::Key::Escape});
    Click("PauseMenu/Quit");
    Click("PopupGeneralMessage/Second");
    ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
    Step(20);
    for (const char* device : {"second", "first"})
    {
        ChangeDevice(device);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup());
        // The run that was given up counts as one and is passed on to the second device. A count
        // that has grown alone must not lead to a question on the first.
        EXPECT_EQ(Profile().GetValue(ProfileKeys::StatTotalRuns).ToInt32(), 1) << device;
        EarnAndSave(Gold() + 1);
    }
}

/// As after an update of the game, which both devices get.
TEST_F(CloudSaveTest, WeaponsThatCanBeHadByThemselvesRaiseNoQuestion)
{
    MenuTour::WinStages(MenuTour::StagesWithStars(), 1);
    Restart(); // which gives the stages' prizes
    ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    Step(10);
    EarnAndSave(100);
    CopyDevice("second");
    for (const char* device : {"second", "first"})
    {
        // Runs on the device that is about to be left: on the first before the second starts, then
        // on the second. Both thus unlock the same weapons on their own.
        Profile().UpdateUnlockedWeapons();
        Profile().Flush();
        ChangeDevice(device);
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << device;
        EarnAndSave(Gold() + 1);
    }
    // The 100 were raised by one on the second device and by one on the first, so each has taken
    // over what the other had.
    EXPECT_EQ(Gold(), 102);
}

/// Two devices whose clocks are years apart take turns.
TEST_F(CloudSaveTest, AWrongClockRaisesNoQuestion)
{
    EarnAndSave(100);
    CopyDevice("second");
    const base::DateTime now = engine::Time::UtcNow();
    for (int turn = 1; turn < 5; ++turn)
    {
        const bool isSecond = turn % 2 == 1;
        ChangeDevice(isSecond ? "second" : "first");
        EXPECT_FALSE(CloudSaveManager::IsDisplayingProfileConflictPopup()) << turn;
        EXPECT_EQ(Gold(), 99 + turn);
        // The clock is set after the device has started and before it saves. The second device's
        // saves are dated 800 days back, so a choice by date would drop them, and turn 2 would not
        // find the 101 of turn 1.
        engine::Time::SetUtcNow(now.AddDays(isSecond ? -800 : 0));
        EarnAndSave(100 + turn);
    }
}

/// Three devices of one player take turns, one with a wrong clock, and the backend is lost or restored now and then.
/// Each win adds a letter to the name of a dog.
class CloudSavesByChance : public CloudSaveTest, public WithParamInterface<int>
{
protected:
    static std::string Wins() { return Profile().GetValue(ProfileKeys::CompanionName(0)).ToString(); }
    static std::string WinsOfBackend()
    {
        // Nothing known of the backend's save counts as no wins.
        return Brenzo::Orbalt::Helpers::TextOf(Saves().ServerData().value_or(JsonMap()), "cn_0");
    }
    static std::string Without(std::string wins, const std::string& others)
    {
        // Keeps the order of what remains: "0123" without "02" is "13".
        std::erase_if(wins, [&](char win) { return others.find(win) != std::string::npos; });
        return wins;
    }
    // From 0 to end - 1. The remainder is taken directly because the standard fixes the numbers of
    // mt19937 but not those of its distributions, so a seed replays the same game everywhere.
    int Draw(int end) { return static_cast<int>(m_chance() % static_cast<unsigned>(end)); }

    void CountWin()
    {
        // Each win gets a character of its own, so a lost one can be named. CountWin stores it on
        // the device; Win goes on to save it online.
        Profile().SetValue(ProfileKeys::CompanionName(0), Wins() + m_next++);
        Profile().SetValue(ProfileKeys::StatTotalRuns, Profile().GetValue(ProfileKeys::StatTotalRuns).ToInt32() + 1);
        Profile().Flush();
    }
    void Win()
    {
        CountWin();
        // The gold may fall as well as rise, so it gives no hint which save is newer.
        EarnAndSave(Draw(1000));
    }
    void ChangeBackend()
    {
        // 0 loses the database, 1 backs it up, 2 restores it, and 3 to 7 leave it alone.
        const int change = Draw(8);
        if (change > 2)
            return;
        GoOffline(true);
        if (change == 0)
            LoseDatabase();
        else if (change == 1)
            BackUp();
        else
            RestoreBackup();
    }
    void Answer()
    {
        while (CloudSaveManager::IsDisplayingProfileConflictPopup() && Online().Ready())
        {
            const int answer = Draw(5);
            // One draw in five leaves the question open, two keep this device's save and two the
            // backend's.
            if (answer == 0) // none
                return;
            const bool keepsCloud = answer > 2;
            const std::string cloud = WinsOfBackend();
            // Has to be reckoned before the click, which changes both sides. With "013" here and
            // "02" in the backend, keeping the cloud gives up "13", and keeping this device gives
            // up "2".
            m_givenUp += keepsCloud ? Without(Wins(), cloud) : Without(cloud, Wins());
            Step(30);
            Click(keepsCloud ? "Buttons/Third" : "Buttons/Fourth");
            Click("Buttons/First");
            Step(10);
            // Another question may follow, about a copy that a restored backend has.
            ASSERT_TRUE(StepUntil([] {
                return !UI().IsChangingPhase() && (!CloudSaveManager::Instance()->IsResolvingConflict() ||
                                                   CloudSaveManager::IsDisplayingProfileConflictPopup());
            }));
        }
    }

    std::mt19937 m_chance{static_cast<unsigned>(GetParam())};
    char m_next = '0';
    std::string m_givenUp;
};

TEST_P(CloudSavesByChance, NothingIsLostWithoutAQuestion)
{
    Win();
    // Makes sure that there is a backup before a turn can restore one.
    Restart([this] { BackUp(); });
    std::map<std::string, std::string> wins;
    for (const char* device : {"second", "third"})
    {
        CopyDevice(device);
        wins[device] = Wins();
    }
    const base::DateTime now = engine::Time::UtcNow();
    for (int turn = 0; turn < 30; ++turn)
    {
        // The state in which the running device is left, noted before anything happens to the
        // backend. This also makes the first entry for "first".
        wins[m_device] = Wins();
        ChangeBackend();
        const std::string device = std::array{"first", "second", "third"}[Draw(3)];
        const bool isOnline = Draw(5) > 0;
        engine::Device::SetInternet(isOnline ? engine::Reachability::Local : engine::Reachability::None);
        // The third device stays at one date far back, while the clock of the others moves on by a
        // day each turn.
        engine::Time::SetUtcNow(now.AddDays(device == "third" ? -800 : turn));
        BeginOnDevice(device);
        if (isOnline)
            ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        // Half of the starts without a connection get one later, in the running game.
        const bool comesLate = !isOnline && Draw(2) == 0;
        if (comesLate)
        {
            GoOffline(false);
            ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        }
        Step(10);
        // What the device had when it was left must still be there, unless the player gave it up.
        // If it had "013" and now shows "01", the 3 must be in m_givenUp. Checked before Answer,
        // so that a silent loss is not mixed with a chosen one.
        ASSERT_EQ(Without(Without(wins[device], Wins()), m_givenUp), "") << turn << " " << device;
        Answer();
        for (int win = Draw(3); win > 0; --win)
            Win();
    }
}

/// With a backend that forgets nothing. The game may end, or lose the connection, before it hears of its save.
TEST_P(CloudSavesByChance, TwoDevicesAskOnlyWhenBothHaveWon)
{
    Win();
    CopyDevice("second");
    std::map<std::string, std::string> wins{{"first", Wins()}, {"second", Wins()}};
    for (int turn = 0; turn < 30; ++turn)
    {
        const std::string device = std::array{"first", "second"}[Draw(2)];
        const bool isOnline = Draw(4) > 0;
        engine::Device::SetInternet(isOnline ? engine::Reachability::Local : engine::Reachability::None);
        BeginOnDevice(device);
        if (!isOnline && Draw(2) == 0)
            GoOffline(false);
        else if (isOnline)
            ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(10);
        ASSERT_EQ(Without(Without(wins[device], Wins()), m_givenUp), "") << turn << " " << device;
        if (CloudSaveManager::IsDisplayingProfileConflictPopup())
        {
            // A question is justified only if each side has a win that the other lacks. If one
            // side contains the other, the fuller one should have been taken in silence.
            ASSERT_NE(Without(Wins(), WinsOfBackend()), "") << turn << " " << device;
            ASSERT_NE(Without(WinsOfBackend(), Wins()), "") << turn << " " << device;
        }
        Answer();
        for (int win = Draw(3); win > 0; --win)
        {
            const std::string version = Saves().LocalDataKey();
            Win();
            // Only when everything has been confirmed is there an answer that can be made to have
            // been lost.
            if (Draw(6) == 0 && Saves().AllDataRevisionsSynced())
                Saves().GenerateProfileConflict(version); // which it would still have without an answer
        }
        const bool endsAtOnce = Draw(2) == 0;
        if (endsAtOnce)
        {
            CountWin();
            // The win is saved without a frame after it, and the device's folder is replaced by a
            // copy of just this state, as if the game had ended before the backend's answer. The
            // running game goes on under the name "ended", so the next turn starts from the copy.
            CloudSaveManager::Save();
            std::filesystem::remove_all(m_folder / device);
            CopyDevice(device);
            m_device = "ended";
        }
        wins[device] = Wins();
    }
}
// Range leaves out its end, so the seeds are 0 and 1.
INSTANTIATE_TEST_SUITE_P(Long, CloudSavesByChance, Range(0, 2));

TEST_F(CloudSaveTest, ThePlatformsOwnCloudCanNameAnAccount)
{
    using Brenzo::Orbalt::Services::PlatformCloudService;
    EarnAndSave(170);
    const int64_t account = Online().User()->OrbaltID;
    const std::string record =
        Online().GetService<PlatformCloudService>()->FinalJsonStringForData("Data", std::nullopt);
    // A new device with an account of its own, which then receives the record of the first account
    // as if the platform's cloud had brought it.
    ChangeDevice("another");
    EXPECT_NE(Online().User()->OrbaltID, account);
    Online().GetService<PlatformCloudService>()->OnCloudDataChanged("__PROFILE", record);
    CloudSaveManager& cloudSave = *CloudSaveManager::Instance();
    EXPECT_TRUE(cloudSave.HasAnyConflict());
    cloudSave.SwitchToCloudUser();
    ASSERT_TRUE(StepUntil([&] { return !cloudSave.HasAnyConflict() && !UI().IsChangingPhase(); }));
    EXPECT_EQ(Online().User()->OrbaltID, account);
    EXPECT_EQ(Gold(), 170);
}

TEST_F(CloudSaveTest, AllProgressSurvivesTheWayThereAndBack)
{
    // Copied before the changes, so whatever the second device shows at the end must have come
    // through the backend.
    CopyDevice("second");
    PlayerProfile& profile = Profile();
    const auto change = [&](const std::string&, const std::string& key) {
        // Starts from the default and not from the current value, so the result always differs
        // from the default, and a second visit to the same key does not change it back.
        const PlayerProfile::Value value = *profile.GetDefaultValue(key);
        using enum Brenzo::Core::Storage::TypeCode;
        switch (value.GetTypeCode())
        {
        case Boolean:
            return profile.SetValue(key, !value.ToBoolean());
        case Single:
            return profile.SetValue(key, value.ToSingle() + 3.0f);
        case String:
            // Quotes, brackets, a backslash and a letter beyond ASCII, which would not survive
            // careless writing or reading of JSON.
            return profile.SetValue(key, "\"[1]\" <ü> \\");
        default:
            return profile.SetValue(key, value.ToInt32() + 3);
        }
    };
    using namespace CloudSaveFacts;
    ForEachOfStory(profile, change);
    profile.LoadChapterProgress();
    for (const auto facts : {DailyMode, Events, Statistics})
        for (const Fact& fact : facts)
            change({}, std::string(fact.profileKey));
    for (const EventTrackType track : EventTracks)
        ForEachOfTrack(track, Direction::FromCloud, [&](const std::string& cloudKey, const std::string& key) {
            if (!cloudKey.starts_with("eci")) // progress in another event than the current one is forgotten
                change(cloudKey, key);
        });
    profile.SetValue(ProfileKeys::LastSideStory, "EVENTS_MAJOR_TITLE_VEXIL"); // as in an unknown story
    profile.SetValue(ProfileKeys::EventLastScoreSubmissionError, 5005);       // after any other, scores are sent again
    ForEachClaimedReward(change);
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
    {
        change({}, ProfileKeys::WeaponLevel(weapon->m_weaponIndex));
        // A different number for each weapon, such as 90003 for index 3, so that values swapped
        // between weapons show up.
        profile.SetValue(ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex), 90000 + weapon->m_weaponIndex);
        ForEachOfSkins(*weapon, change);
    }
    profile.SetValue(ProfileKeys::StatTotalRuns, 77);
    // What the tutorial would give to somebody who has come so far
    profile.SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
    profile.SetCompanionLevel(0, 0, false);
    profile.UnlockCompanions();
    EarnAndSave(1234);
    const auto save = [] {
        JsonMap data = CloudSaveHelper::GeneratePrivateCloudSave();
        data.Remove("svt");
        std::vector<std::string> lines;
        for (const auto& [key, value] : data)
            lines.push_back(key + " " + Brenzo::Core::Json::Serialize(value));
        return lines;
    };
    const std::vector<std::string> before = save();
    // Guards against comparing two saves that are nearly empty.
    EXPECT_GT(before.size(), 200u);
    ChangeDevice("second");
    // The save is generated anew from the second device's profile. A value that is sent but not
    // read back, or read into another key, would differ here.
    EXPECT_THAT(save(), UnorderedElementsAreArray(before));
}

} // namespace
