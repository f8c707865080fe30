/*
 * Tests what happens when another player takes over the device while the game is running, from the
 * menus, within a run or in the middle of a load. AskForPlayer goes through the developers' menu
 * and returns at once; SwitchTo also waits until the reload is over and the game stands ready.
 * Between the two, tests send keys, links or a further switch to reach the moments when one
 * player's save is gone and the next one's is just coming. TutorialSwitchTest repeats this for
 * players who are still being taught, and plays their lessons with NewPlayer.
 */
#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/NotificationsManager.h"
#include "platform/profiles/MultiProfileEmulator.h"
#include "presentation/cutscenes/IntroCutsceneManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/Prize.h"
#include "support/MenuTour.h"
#include "support/NewPlayer.h"
#include "support/StartedGame.h"
#include "text/Localisation.h"
#include "tutorial/NUFManager.h"
#include "ui/UIFlowNodes.h"

#include <gmock/gmock.h>

namespace
{

/// Several players on one device, through the menu that developers have for it.
class PlayerSwitchTest : public StartedGameTest
{
protected:
    // With the tutorial a new player lands in their first run, without it in the hub. The
    // constructor waits for whichever it will be.
    explicit PlayerSwitchTest(bool tutorial = false) : StartedGameTest({.players = true, .tutorial = tutorial})
    {
        StartGame();
        WaitForScreen(tutorial ? "Game" : "Hub");
        Step(20);
    }

    void AskForPlayer(const std::string& name)
    {
        // In a run, and while it loads, the platform shows no button: there its own menu opens over the game.
        if (CanClick("FakeButton/Switch"))
            Click("FakeButton/Switch");
        else
            engine::FindComponent<MultiProfileEmulator>()->OnFakeButtonCliked();
        engine::FindAllByPath("FakeMenu/Panel/Space/Name").at(0)->GetComponent<engine::TextField>()->SetText(name);
        Click("FakeMenu/Panel/Buttons/First");
    }
    void SwitchTo(const std::string& name)
    {
        AskForPlayer(name);
        // The start of the reload has to be seen first. Without this wait the next one could be
        // content at once, before the switch had begun.
        EXPECT_TRUE(StepUntil(&GameReloadHelper::IsReloading));
        EXPECT_TRUE(StepUntil([] { return !GameReloadHelper::IsReloading() && !UI().IsChangingPhase(); }));
        // Writes that the player before had paused must not stay paused, or the next one's
        // progress would not be saved.
        EXPECT_FALSE(Profile().ProfileWritesPaused());
        EXPECT_TRUE(StepUntil([] { return engine::Time::Scale() == 1.0f; })) << "it stands only while a level loads";
        Step(20);
    }
    static std::string Language() { return Localisation::Instance()->CurrentLanguage(); }
};

TEST_F(PlayerSwitchTest, EachKeepsWhatIsTheirs)
{
    Profile().SetValue(ProfileKeys::PremiumCurrency, 111);
    Localisation::Instance()->SwitchLanguage("german", true);

    SwitchTo("Ann");
    EXPECT_EQ(Language(), "english") << "the device's";
    // Ann has a save of her own, so the 111 set above must not turn up in it.
    EXPECT_NE(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 111);
    Profile().SetValue(ProfileKeys::PremiumCurrency, 222);

    EnterRun("Level01");
    Hit({engine::Key::Escape}); // a run that stands still stops no switch
    // Escape has paused the run. SwitchTo checks that time goes at full speed again afterwards.
    EXPECT_EQ(engine::Time::Scale(), 0.0f);
    Profile().PauseProfileWrites(true); // as the start of a run does
    SwitchTo("");
    EXPECT_EQ(TopScreen(), "Hub");
    EXPECT_EQ(Language(), "german");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 111);

    SwitchTo("Ann");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 222);
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, TheLoadingScreenTeachesEachOfThem)
{
    // Asks for the profile at each call, so after a switch it reads the flag of whoever plays now.
    const auto isTaught = [] { return Profile().GetValue("UILoadingScreenHasBeenForced_000").ToBoolean(); };
    EnterRun("Level01");
    EXPECT_TRUE(isTaught());
    SwitchTo("Ann");
    EXPECT_FALSE(isTaught());
    EnterRun("Level01");
    EXPECT_TRUE(isTaught());
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, TheLastOfSeveralTakesOver)
{
    m_connection.ServerURL.clear(); // so there is nothing to wait for
    SwitchTo("Ann");
    SwitchTo("Bea/../Ann"); // a name is no way into another's save
    // Written and flushed as a mark: finding the 5 again at the end shows whose save was loaded.
    Profile().SetValue(ProfileKeys::PremiumCurrency, 5);
    Profile().Flush();

    // Asks for Ann, and once her reload is under way for somebody else. The second wish must win,
    // without a further click.
    AskForPlayer("Ann");
    StepUntil(&GameReloadHelper::IsReloading);
    AskForPlayer("Bea/../Ann");
    EXPECT_TRUE(StepUntil([] { return !GameReloadHelper::IsSwitching(); }));
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 5);
    EXPECT_EQ(MultiProfileManager::CurrentUserProfile()->ProfileFilePath, "Bea/../Ann");
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, NoKeyLeadsBackWhileTheNextPlayersScreensCome)
{
    Click("Cards/Story");
    Click("Chapter01/Stage1");
    WaitForScreen("StageDetails");
    AskForPlayer("Ann");
    // No screen is left now: those of the player before are gone and the next one's have not come.
    StepUntil([] { return !UI().CurrentScreen(); });
    while (GameReloadHelper::IsReloading())
    {
        // Press and release come in separate steps, so that the key counts as a full press, again
        // and again until the reload ends.
        for (const bool down : {true, false})
        {
            engine::InputQueue::Add(engine::KeyEvent{engine::Key::Escape, down});
            Step();
        }
    }
    EXPECT_TRUE(StepUntil([] { return TopScreen() == "Hub"; }));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, NobodyPausesTheRunOfTheOneBefore)
{
    SwitchTo("Ann");
    // Leaves Ann's save in event mode and writes it out, so that it is found this way when she is
    // switched to below.
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    Profile().Flush();
    SwitchTo("");
    EnterRun("Level02");
    AskForPlayer("Ann");
    // Keys are sent from the moment when the run before still has to be cleared away while her
    // save may be in use already.
    StepUntil(&GameReloadHelper::IsBetweenPlayers);
    while (GameReloadHelper::IsSwitching())
        Hit({engine::Key::Escape}); // the menu would tell of her event, which is not known yet
    EXPECT_TRUE(StepUntil([] { return TopScreen() == "Hub"; }));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, NoScreenOfTheOneBeforeLooksAtTheNextOnesSave)
{
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const auto event = std::make_shared<EventDefinition>();
    // As small an event as will do here: a name, one tier of difficulty and one level.
    event->Load(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "DifficultyTiers": [{}], "Levels": [{}]})");
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    events.SwitchEventTrack(EventTrackType::Easy);
    events.SetCurrentEvent(event);
    events.EventProgress().StartEvent(event);
    events.EventProgress().StartJourney();
    // A reference into the flow node's own list, so the two lines below change the trigger that
    // the game will find.
    UIFlowNodeTrigger& shortCut = UI().CurrentFlowNode()->m_triggers.emplace_back(); // past the maps
    shortCut.m_trigger = "ToEquipment";
    shortCut.m_targetFlowNode = "PreRunEquip";
    UI().Trigger("ToEquipment");
    WaitForScreen("PreRunEquip");
    UI().Trigger("WeaponOnClick");
    WaitForScreen("ArmoryWeaponDetails");

    AskForPlayer("Ann");
    StepUntil(&GameReloadHelper::IsReloading);
    // Lines from before the reload are dropped, so the check below is about those logged during
    // the switch.
    m_lines.clear();
    while (GameReloadHelper::IsSwitching())
        Hit({engine::Key::Escape});
    // The screens opened above belong to an event. Had one of them looked at the save of Ann, who
    // is in none, it would have logged this line.
    EXPECT_THAT(m_lines, testing::Not(testing::Contains(testing::HasSubstr("not in event mode"))));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, WhoComesBackGetsWhatTheirSaveStillOwesThem)
{
    SwitchTo("Ann");
    const auto gold = std::make_shared<Prize>();
    gold->m_type = PrizeType::PremiumCurrency;
    gold->m_quantity = 50;
    GameContext::Instance()->GachaManager->AddPendingPrize(gold); // she is called away before it is shown
    Profile().Flush();
    // Read while the prize is still pending, so its 50 are not in this number yet.
    const int before = Profile().GetValue(ProfileKeys::PremiumCurrency);

    SwitchTo("");
    EXPECT_THAT(GameContext::Instance()->GachaManager->PendingPrizes(), testing::IsEmpty()) << "it is not theirs";
    SwitchTo("Ann");
    // The prize was kept in her save and is paid out as she comes back.
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), before + 50);
    SwitchTo("");
    SwitchTo("Ann");
    // Coming back a second time adds nothing. If the prize had stayed pending, there would be 100
    // more by now.
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), before + 50) << "once";
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, AnEarlySaveGoesOnWhereverItsStagesLieNow)
{
    // The file is put where Ann's save is looked for before she first plays, so she begins with it
    // and not with a new one.
    std::filesystem::copy(SourceRoot() / "tests/profile/saves/two-chapters.storage", m_save.Path() + "/Ann.storage");
    SwitchTo("Ann");
    EXPECT_EQ(StoryStage::Newest(Profile()), (StoryStage{1, 1}));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, ALinkIsForWhoeverPlaysNext)
{
    AskForPlayer("Ann");
    ASSERT_TRUE(StepUntil(&GameReloadHelper::IsSwitching));
    GameContext::Instance()->NotificationsManager->OnOpenURL("/weapons");
    // Stops at whichever comes first: the old screens are gone, or the link has opened the armory.
    // The next line demands the former.
    ASSERT_TRUE(StepUntil([] { return !UI().CurrentScreen() || TopScreen() == "ArmoryWeaponSelect"; }));
    EXPECT_FALSE(UI().CurrentScreen()) << "it led through the screens of the one before";
    WaitForScreen("ArmoryWeaponSelect");
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, ALinkThatComesWhileTheirHubLoadsLeadsOnFromThere)
{
    AskForPlayer("Ann");
    // These waits find a narrow moment: the next player's save is in place, but the switch is not
    // over because the hub is still loading.
    ASSERT_TRUE(StepUntil(&GameReloadHelper::IsBetweenPlayers));
    ASSERT_TRUE(StepUntil([] { return !GameReloadHelper::IsBetweenPlayers(); }));
    ASSERT_TRUE(GameReloadHelper::IsSwitching());
    GameContext::Instance()->NotificationsManager->OnOpenURL("/weapons");
    WaitForScreen("ArmoryWeaponSelect");
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

// Starts with the tutorial on, so each new name begins in the first run.
class TutorialSwitchTest : public PlayerSwitchTest
{
protected:
    TutorialSwitchTest() : PlayerSwitchTest(true) {}

    static NUFStep CurrentStep() { return GameContext::Instance()->NUFManager->CurrentNUFStep(); }
    // Checks that a player stands at the very start of the tutorial: in the first stage, with its
    // world loaded, no loading screen in the way and the opening present. The extra steps leave
    // time for something late to go wrong.
    void ExpectFirstRun()
    {
        EXPECT_TRUE(StepUntil([] { return World() && World()->m_loaded; }));
        Step(100);
        EXPECT_EQ(TopScreen(), "Game");
        EXPECT_EQ(CurrentStep(), NUFStep::PlayFirstStage);
        EXPECT_FALSE(UI().GetUIScreen("Loading")->GetObject()->ActiveSelf()) << "nothing of the run is seen";
        EXPECT_TRUE(engine::FindComponent<IntroCutsceneManager>()) << "they have not seen the opening";
    }
    void PlayUntil(const std::function<bool()>& isOver)
    {
        NewPlayer player(*this);
        // The limit turns a tutorial that is stuck into a failed test with the step and screen in
        // its message, and not into one that runs for ever.
        for (int i = 0; i < 20000 && !isOver(); ++i)
            player.Play();
        EXPECT_TRUE(isOver()) << "still at " << base::EnumToText(CurrentStep()) << ", on " << TopScreen();
    }
};

TEST_F(TutorialSwitchTest, EachGoesOnWhereTheyWere)
{
    ExpectFirstRun();
    // Lessons slow time down, so a speed below a half means that one is being shown. The switch
    // must not carry this speed over to Ann.
    PlayUntil([] { return engine::Time::Scale() < 0.5f; }); // in the middle of a lesson
    SwitchTo("Ann");
    ExpectFirstRun();

    // Moves Ann's save on by hand to the step where she first equips for a run, which spares
    // playing up to there.
    MenuTour::WinStages(1, 3);
    Profile().SetValue(ProfileKeys::WeaponLevel(13), 0);
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::FirstPreRunEquip));
    Profile().Flush();
    SwitchTo("");
    // The first player left in the middle of a lesson and begins that run anew.
    ExpectFirstRun();

    SwitchTo("Ann");
    EXPECT_EQ(CurrentStep(), NUFStep::FirstPreRunEquip);
    // Ann is called away on the very screen that her step is about. She has to come back to the
    // hub with the step unchanged and be able to finish it from there.
    PlayUntil([] { return TopScreen() == "PreRunEquip"; });
    SwitchTo("Bea");
    ExpectFirstRun();
    SwitchTo("Ann");
    EXPECT_EQ(TopScreen(), "Hub");
    EXPECT_EQ(CurrentStep(), NUFStep::FirstPreRunEquip);
    PlayUntil([] { return CurrentStep() > NUFStep::FirstPreRunEquip; });
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(TutorialSwitchTest, NobodyWhoHasFinishedItIsTaughtAgain)
{
    SwitchTo("Ann");
    ExpectFirstRun();
    MenuTour::WinStages(7, 1);
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
    Profile().Flush();
    // The second round leaves and loads a save that has been through a switch already, which must
    // not have set it back.
    for (int turn = 0; turn < 2; ++turn)
    {
        SwitchTo("");
        SwitchTo("Ann");
        EXPECT_EQ(TopScreen(), "Hub");
        EXPECT_EQ(CurrentStep(), NUFStep::Complete);
        EXPECT_EQ(Profile().GetNumStoryStagesCompleted(), 7);
    }
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

/// It would go on with the next save, where that run was never asked for.
TEST_F(TutorialSwitchTest, TheRunOfTheOneBeforeLoadsNoFurther)
{
    SwitchTo("Ann");
    MenuTour::WinStages(7, 1);
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
    Profile().Flush();
    SwitchTo("");
    // The switch comes after a different number of frames in each round, so it meets the load of
    // the level at different points.
    for (const int frames : {0, 10, 30, 60})
    {
        SCOPED_TRACE(frames);
        SwitchTo("Ann");
        EXPECT_EQ(TopScreen(), "Hub");
        AskForRun("Level05");
        Step(frames);
        // Noted before the switch, which takes this world away.
        const bool wasLoading = !World() || !World()->m_loaded;
        // A new name for each round gives a new save, so that the first run is what has to follow.
        SwitchTo("Somebody new after " + std::to_string(frames));
        ExpectFirstRun();
        // The level was loaded before the switch came, so longer waits would no longer meet a load
        // in progress.
        if (!wasLoading)
            break;
    }
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

} // namespace
