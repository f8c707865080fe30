#include "TipTest.h"

#include "core/config/Links.h"
#include "engine/controls/Aim.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Device.h"
#include "engine/input/InputEvents.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "liveops/events/SurvivalEventManager.h"
#include "platform/NotificationsManager.h"
#include "player/dying/PlayerDeath.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "profile/ProfileKeys.h"
#include "screens/hub/HubQueries.h"
#include "screens/story/StageSelectScreen.h"
#include "support/Fields.h"
#include "support/NewPlayer.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "text/SmartText.h"
#include "tutorial/NUFRemoteOverride.h"
#include "tutorial/prompts/ControlPointer.h"
#include "ui/tabbar/FrameScreen.h"

using engine::Key;

namespace
{

// The dog

class DogSteps : public TipTest
{
protected:
    explicit DogSteps(int stagesWon = 2, NUFStep step = NUFStep::UnlockCompanion) : TipTest(stagesWon, false, step)
    {
        Begin();
    }

    void ArriveAtTheDepot()
    {
        EnterRun("Level03");
        KeepRoadEmpty();
        EXPECT_TRUE(Profile().ProfileWritesPaused());
        MenuTour::Arrive();
        ASSERT_TRUE(StepUntil([] { return GameContext::Instance()->GameModeManager->m_runCompleted; }));
    }
    static std::string NameOfDog() { return Profile().GetValue(ProfileKeys::CompanionName(0)).ToString(); }
    void Write(const std::string& words)
    {
        for (const char letter : words)
        {
            engine::InputQueue::Add(engine::TextEvent{{letter}});
            Step();
        }
    }
};

TEST_F(DogSteps, TheDogIsNamedWhileEverythingWaits)
{
    ASSERT_NO_FATAL_FAILURE(ArriveAtTheDepot());
    ASSERT_TRUE(StepUntil([] { return CanClick("CompanionAdoption(Clone)/Panel/Continue"); }));
    EXPECT_EQ(engine::Time::Scale(), 0.0f);
    EXPECT_EQ(CurrentStep(), NUFStep::PreRunEquipSelectDog);
    EXPECT_EQ(Profile().GetCompanionLevel(0), 0);
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    Write(" & Pepper, and many more");
    Click("CompanionAdoption(Clone)/Panel/Continue");
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_EQ(NameOfDog(), "Salt & Pepper, and"); // that is as long as names are
    WaitForScreen("StageChallengeResults");
}

TEST_F(DogSteps, TheDogIsNamedByKeysAlone)
{
    ASSERT_NO_FATAL_FAILURE(ArriveAtTheDepot());
    ASSERT_TRUE(StepUntil([] { return CanClick("CompanionAdoption(Clone)/Panel/Continue"); }));
    Write(" II");
    Hit({Key::Return});
    EXPECT_EQ(NameOfDog(), "") << "there is time to read it once more";
    Write("  "); // Space has closed most things so far
    EXPECT_EQ(TextOf("CompanionAdoption(Clone)/Panel/Field"), "Salt II");
    Hit({Key::Return});
    EXPECT_EQ(NameOfDog(), "Salt II");
    WaitForScreen("StageChallengeResults");
}

TEST_F(DogSteps, TheDogIsFoundUntilThePlayerHasIt)
{
    const auto isSomebodySpeaking = [] {
        const auto scenes = GameContext::Instance()->CutsceneManager;
        return scenes && scenes->IsPlayingCutscene();
    };
    const auto arrive = [&] {
        AskForRun("Level03");
        WaitForOpening();
        ASSERT_TRUE(StepUntil(isSomebodySpeaking));
        ASSERT_TRUE(StepUntil([&] { return !isSomebodySpeaking(); }));
        KeepRoadEmpty();
        MenuTour::Arrive();
        ASSERT_TRUE(StepUntil([&] { return isSomebodySpeaking() || TopScreen() == "StageChallengeResults"; }));
    };
    ASSERT_NO_FATAL_FAILURE(arrive());
    ASSERT_TRUE(isSomebodySpeaking());
    Restart(); // the game was ended before the dog had come out
    ASSERT_NO_FATAL_FAILURE(arrive());
    ASSERT_TRUE(isSomebodySpeaking());
    ASSERT_TRUE(StepUntil([] { return CanClick("CompanionAdoption(Clone)/Panel/Continue"); }));
    Restart();
    ASSERT_NO_FATAL_FAILURE(arrive());
    EXPECT_FALSE(isSomebodySpeaking());
}

// What a player can do to the third stage, and to the question after it

TEST_F(DogSteps, ALostStageIsStoredWhenThePlayerLeavesAndTheDogWaits)
{
    EnterRun("Level03");
    const int runs = Profile().GetValue(ProfileKeys::StatTotalRuns);
    LeaveRun();
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    EXPECT_EQ(CurrentStep(), NUFStep::UnlockCompanion);
    EXPECT_LT(Profile().GetCompanionLevel(0), 0);
    Restart();
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatTotalRuns).ToInt32(), runs);
}

TEST_F(DogSteps, WhoeverSkipsTheSceneHasTheDogAllTheSame)
{
    ASSERT_NO_FATAL_FAILURE(ArriveAtTheDepot());
    GameContext::Instance()->HUD->FadeAndExitGame(true, true); // the scene is over at once
    EXPECT_EQ(CurrentStep(), NUFStep::PreRunEquipSelectDog);
    EXPECT_EQ(Profile().GetCompanionLevel(0), 0);
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    WaitForScreen("StageChallengeResults");
    Wait(6.0f);
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
}

TEST_F(DogSteps, WhoeverEndsTheGameAtTheQuestionHasTheDogWithoutAName)
{
    ASSERT_NO_FATAL_FAILURE(ArriveAtTheDepot());
    ASSERT_TRUE(StepUntil([] { return CanClick("CompanionAdoption(Clone)/Panel/Continue"); }));
    Restart();
    EXPECT_EQ(CurrentStep(), NUFStep::PreRunEquipSelectDog);
    EXPECT_EQ(Profile().GetCompanionLevel(0), 0);
    EXPECT_EQ(Profile().GetNumStoryStagesCompleted(), 3);
    EXPECT_EQ(NameOfDog(), "");
}

// Who comes along

class SelectDogStep : public DogSteps
{
protected:
    explicit SelectDogStep(int stagesWon = 3) : DogSteps(stagesWon, NUFStep::PreRunEquipSelectDog) {}

    void OpenLoadout()
    {
        Click("Hub/Play");
        for (int wait = 0; TopScreen() != "StageSelect" || StageSelectScreen::Instance->IsAnimating(); ++wait)
        {
            ASSERT_LT(wait, 100) << "stuck on " << TopScreen();
            if (TopScreen() != "StageSelect")
                Hit({Key::Return});
            Wait(0.5f);
        }
        Click("Chapter01/Stage" + std::to_string(Profile().GetNumStoryStagesCompleted() + 1));
        Click("StageDetails/Next");
        WaitForScreen("PreRunEquip");
        Wait(1.0f);
    }
    void ChooseDog()
    {
        Click("PreRunEquip/Companion");
        Wait(0.5f);
        Click("CompanionCard/Choose");
    }
};

TEST_F(SelectDogStep, IsDoneOnceSomebodyIsChosenAlsoByWhoeverLookedBefore)
{
    ASSERT_NO_FATAL_FAILURE(OpenLoadout());
    Click("PreRunEquip/Companion");
    Wait(0.5f);
    Hit({Key::Escape});
    Hit({Key::Escape});
    WaitForScreen("StageDetails");
    EXPECT_EQ(CurrentStep(), NUFStep::PreRunEquipSelectDog);

    Click("StageDetails/Next");
    WaitForScreen("PreRunEquip");
    Wait(1.0f);
    ChooseDog();
    EXPECT_GT(CurrentStep(), NUFStep::PreRunEquipSelectDog);
}

/// Which waits on the map, and closes everything else.
void TakeFirstSkin(SteppedGame& game)
{
    game.Click("SkinsInfoPopup/Content/Panel/Buttons/First");
    game.WaitForScreen("ArmoryWeaponDetails");
    const engine::SceneObject* prompt = engine::FindAllByPath("WeaponSkinUnlock").at(0);
    ASSERT_TRUE(game.StepUntil([prompt] { return prompt->ActiveInHierarchy(); }));
    game.Click("ArmoryWeaponDetailsScreen/Equip");
    game.Hit({Key::Escape});
}

/// Whoever has run without the dog so far.
class LateDogStep : public SelectDogStep
{
protected:
    LateDogStep() : SelectDogStep(5) {}
};

TEST_F(LateDogStep, LeadsToTheSideStoriesOnceTheFirstSkinIsTaken)
{
    ASSERT_NO_FATAL_FAILURE(OpenLoadout());
    ChooseDog();
    Wait(1.0f);
    MenuTour::ArmAndPlay(*this);
    WaitForLevel();
    MenuTour::Arrive();
    for (int wait = 0; TopScreen() != "SkinsInfoPopup"; ++wait)
    {
        ASSERT_LT(wait, 100) << "stuck on " << TopScreen();
        Agree();
        Wait(0.5f);
    }
    Wait(2.0f);
    TakeFirstSkin(*this);
    EXPECT_TRUE(StepUntil([] { return CanClick("Frame/Run") && !CanClick("Frame/Weapons"); }));
}

// What there is around the story

struct ModeStep
{
    const char* name;
    NUFStep step;
    int stagesWon;
    std::vector<const char*> way; // all that can be pressed, one after the other, from the map on
    const char* screen;           // where it ends
};

class ModeSteps : public TipTest, public testing::WithParamInterface<ModeStep>
{
protected:
    ModeSteps() : TipTest(GetParam().stagesWon, true)
    {
        Profile().SetValue(ProfileKeys::UserNameDefined, true);
        Profile().SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(16), true); // about skins
        Begin();
        Wait(3.0f); // until it is known what runs
        NUFManager& tutorial = *GameContext::Instance()->NUFManager;
        tutorial.SetProfileNUFStep(GetParam().step);
        tutorial.Restart();
        Wait(0.5f);
    }
};

TEST_P(ModeSteps, LeadFromTheMapToTheModeAndNowhereElse)
{
    UI().Frame()->GotoTab(FrameButton::Story);
    for (const char* control : GetParam().way)
    {
        ASSERT_TRUE(StepUntil([&] {
            if (!CanClick(control) && TopScreen() != "StageSelect" && TopScreen() != "Hub" &&
                TopScreen() != "DailyNUFPopup")
                Hit({Key::Return}); // news on the map
            return CanClick(control) && !CanClick("Frame/Weapons");
        })) << control
            << engine::Aim::At(control).obstacle << " | " << TopScreen() << base::EnumToText(CurrentStep());
        Hit({Key::Escape});
        Click(control);
    }
    WaitForScreen(GetParam().screen);
    EXPECT_GT(CurrentStep(), GetParam().step);
    ASSERT_TRUE(StepUntil([] { return UI().BackButtonEnabled; }));
}

INSTANTIATE_TEST_SUITE_P(
    Of, ModeSteps,
    testing::Values(
        ModeStep{"Daily", NUFStep::FirstTimeOffer, 1, {"DailyNUFPopup/First"}, "DailyInfoPopup"},
        ModeStep{
            "SideStories", NUFStep::ShowSideStoryMode, 4, {"Frame/Run", "Hub/SideStories"}, "SideStoriesInfoPopup"},
        ModeStep{"Events", NUFStep::ShowEventMode, 5, {"Frame/Run", "Hub/EventEasy"}, "EventSelect"}),
    [](const auto& step) { return step.param.name; });

/// On the hub, with a card to press and everything else closed.
class WayIntoMode : public TipTest, public testing::WithParamInterface<ModeStep>
{
protected:
    WayIntoMode() : TipTest(GetParam().stagesWon, true, GetParam().step) { Begin(); }
    ~WayIntoMode() override { engine::Device::SetInternet(std::nullopt); }

    static bool IsShown() { return CanClick(GetParam().way.back()) && !CanClick("Frame/Weapons"); }
};

TEST_P(WayIntoMode, IsShownAgainToWhoeverClosedTheGame)
{
    for (int start = 0; start < 3; ++start)
    {
        ASSERT_TRUE(StepUntil(&IsShown)) << start;
        EXPECT_EQ(CurrentStep(), GetParam().step);
        Restart();
    }
}

TEST_P(WayIntoMode, LeavesEverythingOpenToWhoeverWasCalledAwayAndLosesTheConnection)
{
    ASSERT_TRUE(StepUntil(&IsShown));
    engine::Device::SetInternet(engine::Reachability::None);
    UI().Frame()->GotoTab(FrameButton::Daily);
    WaitForScreen("DailyMode");
    EXPECT_TRUE(StepUntil([] { return UI().BackButtonEnabled; }));
    UI().Frame()->GotoTab(FrameButton::PlayerHub);
    WaitForScreen("Hub");
    EXPECT_TRUE(StepUntil([] { return CanClick("Frame/Weapons") && CanClick("Cards/Story"); }));
    EXPECT_TRUE(UI().BackButtonEnabled);
    EXPECT_FALSE(CanClick("Hub/EventEasyMedium")) << "it opens later";
    EXPECT_FALSE(GameContext::Instance()->NUFManager->OnlyPoints());
}

TEST_P(WayIntoMode, LeavesEverythingOpenToWhoeverFollowsALink)
{
    for (const char* link : {"/weapons", "/inbox"})
    {
        ASSERT_TRUE(StepUntil(&IsShown));
        GameContext::Instance()->NotificationsManager->OnOpenURL(link);
        Wait(3.0f);
        EXPECT_TRUE(IsShown() || (UI().BackButtonEnabled && CanClick("Frame/Run"))) << link << " to " << TopScreen();
        Restart();
    }
}

INSTANTIATE_TEST_SUITE_P(
    To, WayIntoMode,
    testing::Values(ModeStep{"SideStories", NUFStep::ShowSideStoryMode, 4, {"Hub/SideStories"}, "SideStoriesInfoPopup"},
                    ModeStep{"Events", NUFStep::ShowEventMode, 5, {"Hub/EventEasy"}, "EventSelect"}),
    [](const auto& step) { return step.param.name; });

/// The backend has been silent since the fifth stage, and answers while the player is in the armory.
class LateEvents : public TipTest
{
protected:
    LateEvents() : TipTest(8, true, NUFStep::ShowEventMode)
    {
        const std::string address = std::exchange(m_connection.ServerURL, "http://127.0.0.1:1");
        Begin();
        Click("Frame/Weapons");
        WaitForScreen("ArmoryWeaponSelect");
        engine::Device::SetInternet(engine::Reachability::None);
        Wait(1.0f);
        m_connection.ServerURL = address;
        engine::Device::SetInternet(engine::Reachability::Local);
        EXPECT_TRUE(StepUntil([] { return HubQueries::EventOn(EventTrackType::Easy); }));
    }
    ~LateEvents() override { engine::Device::SetInternet(std::nullopt); }
};

TEST_F(LateEvents, AreShownOnceThePlayerIsBackAtTheHub)
{
    EXPECT_TRUE(UI().BackButtonEnabled);
    Click("Frame/Run");
    EXPECT_TRUE(StepUntil([] { return CanClick("Hub/EventEasy") && !CanClick("Frame/Weapons"); }));
}

TEST_F(LateEvents, LeaveTheNewsOfTheMapToWhoeverReadsThem)
{
    UI().Frame()->GotoTab(FrameButton::Story);
    for (const char* news : {"SideStoryUnlock", "SkinsInfoPopup"})
    {
        WaitForScreen(news);
        Wait(3.0f);
        Hit({Key::Return});
    }
    WaitForScreen("ArmoryWeaponDetails");
}

TEST_F(LateEvents, AreShownOnceTheFirstSkinIsTaken)
{
    Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 1); // no other news
    Hit({Key::Escape});                                                // to the map
    TakeFirstSkin(*this);
    EXPECT_TRUE(StepUntil([] { return CanClick("Frame/Run") && !CanClick("Frame/Weapons"); }));
}

/// Takes longer to load its menus than a prompt to show.
class SlowGame : public StartedGameTest
{
protected:
    SlowGame() : StartedGameTest({.frame = 0.05f, .tutorial = true})
    {
        NewPlayer::BeginAt(*this, NUFStep::ShowSideStoryMode);
    }
    ~SlowGame() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }
};

TEST_F(SlowGame, PointsAtTheSideStoriesAgainForWhoeverHadToBeLetOut)
{
    const auto isShown = [] { return CanClick("Hub/SideStories") && !UI().BackButtonEnabled; };
    ASSERT_TRUE(StepUntil(isShown));
    engine::FindAllByPath("Hub/SideStories").at(0)->GetComponent<engine::Selectable>()->SetEnabled(false);
    ASSERT_TRUE(StepUntil([] { return GameContext::Instance()->NUFManager->OnlyPoints(); }));
    Step();
    WaitForScreen("Hub");
    const engine::SceneObject* prompt = engine::FindAllByPath("UnlockModeClickSideStories").at(0);
    EXPECT_TRUE(StepUntil([&] { return prompt->ActiveInHierarchy() && CanClick("Hub/SideStories"); }));
    EXPECT_TRUE(CanClick("Frame/Weapons"));
}

/// Whoever ended the game after the upgrade, before the daily road.
class DailyStep : public TipTest
{
protected:
    DailyStep() : TipTest(1, false, NUFStep::FirstTimeOffer) { Begin(); }
};

TEST_F(DailyStep, LeavesTheTabsToWhoeverLeftTheMapAtOnce)
{
    Click("Hub/Play");
    WaitForScreen("StageSelect");
    for (const bool isDown : {true, false})
    {
        engine::InputQueue::Add(engine::KeyEvent{Key::Escape, isDown});
        Step();
    }
    WaitForScreen("Hub");
    Wait(1.0f);
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    Hit({Key::Escape});
    WaitForScreen("DailyNUFPopup"); // back at the map
}

TEST_F(DailyStep, LeavesAllThatThePopupSaysInSight)
{
    Click("Hub/Play");
    const engine::SceneObject* light = nullptr;
    ASSERT_TRUE(StepUntil([&] {
        const auto pointers = engine::FindComponents<ControlPointer>();
        light = pointers.empty() ? nullptr : pointers[0]->GetObject()->FindChild("Hole");
        return light && light->ActiveSelf();
    }));
    const engine::SceneObject& popup = *engine::FindAllByPath("DailyNUFPopup/Content/Panel").at(0);
    for (const MenuTour::Shape& shape : MenuTour::Shapes)
        for (const std::string& language : ShippedLanguages())
        {
            MenuTour::Use(shape);
            MenuTour::Use(language);
            Step(10);
            const engine::ScreenBox box(popup);
            EXPECT_EQ(engine::ScreenBox(*light).NearestTo(box.corner), box.corner) << shape.name << ' ' << language;
            EXPECT_EQ(engine::ScreenBox(*light).NearestTo(box.opposite), box.opposite) << shape.name << ' ' << language;
            const engine::Vector2 size = box.opposite - box.corner;
            for (const SmartText* text : ShownTexts().In({box.corner.x, box.corner.y, size.x, size.y}))
                EXPECT_TRUE(text->GetObject()->IsBelow(&popup)) << shape.name << ' ' << language << text->GetText();
        }
}

// A better weapon

class UpgradeStep : public TipTest
{
protected:
    UpgradeStep() : TipTest(1, false, NUFStep::UpgradeWeapon) { Begin(); }

    static void Replace(NUFStep step)
    {
        NUFManager& tutorial = *GameContext::Instance()->NUFManager;
        tutorial.SetProfileNUFStep(step);
        tutorial.Restart();
    }
    static bool IsLed() { return CanClick("Frame/Weapons") && !CanClick("Frame/Companions"); }
    void BeLetOut()
    {
        ASSERT_TRUE(StepUntil(&IsLed));
        engine::FindAllByPath("Frame/Weapons").at(0)->GetComponent<engine::Selectable>()->SetEnabled(false);
        ASSERT_TRUE(StepUntil([] { return GameContext::Instance()->NUFManager->OnlyPoints(); }));
        Step();
        WaitForScreen("Hub");
    }
};

TEST_F(UpgradeStep, LeadsThereAndOnToTheDailyRoadWhateverIsPressed)
{
    for (const char* control : {"Frame/Weapons", "Cards/Pistol01", "OnStats/Upgrade", "Frame/Run", "Hub/Daily"})
    {
        const auto isLedThere = [control] { return CanClick(control) && !CanClick("Frame/Companions"); };
        ASSERT_TRUE(StepUntil(isLedThere)) << control << " on " << TopScreen();
        Wait(1.0f);
        Hit({Key::Escape});
        Hit({Key::Escape});
        ASSERT_TRUE(StepUntil(isLedThere)) << control << " on " << TopScreen();
        UI().Trigger("LaunchPopupGeneralMessage");
        Click("PopupGeneralMessage/Content/Panel/Buttons/First");
        ASSERT_TRUE(StepUntil(isLedThere)) << control << " after a message on " << TopScreen();
        Click(control);
    }
    ASSERT_TRUE(StepUntil([] { return CurrentStep() > NUFStep::UpgradeWeapon; }));
}

/// At first every tab still answers.
TEST_F(UpgradeStep, LeadsWhoeverOpenedTheArmoryAtTheDogsToTheWeapon)
{
    Click("Frame/Companions");
    WaitForScreen("ArmoryWeaponSelect");
    ASSERT_TRUE(StepUntil([] { return !UI().BackButtonEnabled; }));
    Click("Cards/Pistol01");
    WaitForScreen("ArmoryWeaponDetails");
}

/// A look takes its badge, and during the lesson nobody can scroll to it.
TEST_F(UpgradeStep, ShowsTheWeaponAlsoToWhoeverHasSeenItAndOnEachScreen)
{
    constexpr int Postman = 1;
    Profile().SetValue(ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(Postman), 0);
    Hit({engine::JoystickButton(0, 13)});
    ASSERT_TRUE(StepUntil(&IsLed));
    Hit({engine::JoystickButton(0, 0)});
    WaitForScreen("ArmoryWeaponSelect");
    for (const MenuTour::Shape& shape : MenuTour::Shapes)
    {
        MenuTour::Use(shape);
        Wait(3.0f);
        EXPECT_TRUE(CanClick("Cards/Pistol01")) << shape.name;
    }
    MenuTour::Use(MenuTour::Shapes[0]);
    Hit({engine::JoystickButton(0, 0)});
    WaitForScreen("ArmoryWeaponDetails");
}

TEST_F(UpgradeStep, LetsWhoeverWasLockedInLeafThroughTheWeapons)
{
    ASSERT_NO_FATAL_FAILURE(BeLetOut());
    for (const char* control : {"Frame/Weapons", "Cards/Pistol01"})
        Click(control);
    ASSERT_TRUE(StepUntil([] { return CanClick("OnStats/Upgrade"); }));
    const int taught = Profile().GetValue(ProfileKeys::UIArmorySelectedWeapon);
    float x = 640.0f;
    for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Moved, engine::TouchPhase::Ended})
    {
        engine::InputQueue::Add(engine::TouchEvent{0, phase, {x, 360.0f}});
        x = 440.0f;
        Step();
    }
    EXPECT_NE(Profile().GetValue(ProfileKeys::UIArmorySelectedWeapon).ToInt32(), taught);
}

TEST_F(UpgradeStep, SendsTheDogAlsoToWhoeverWasLockedInAndLeavesTheWeaponAsItIs)
{
    ASSERT_NO_FATAL_FAILURE(BeLetOut());
    EnterRun("Level02");
    MenuTour::Arrive();
    WaitForScreen("StageChallengeResults");
    EnterRun("Level03");
    MenuTour::Arrive();
    EXPECT_TRUE(StepUntil([] { return CanClick("CompanionAdoption(Clone)/Panel/Continue"); }));
}

/// Another player's save takes the place of this one.
TEST_F(UpgradeStep, LeadsNobodyWhereTheOneBeforeWasToGo)
{
    ASSERT_TRUE(StepUntil(&IsLed));
    Replace(NUFStep::Complete);
    Wait(3.0f);
    EXPECT_TRUE(CanClick("Frame/Companions"));
    EXPECT_TRUE(UI().BackButtonEnabled);
    Replace(NUFStep::UpgradeWeapon);
    EXPECT_TRUE(StepUntil(&IsLed)) << "on the screen where the player already is";
}

/// Starts without a connection.
class LateUpgradeStep : public TipTest
{
protected:
    LateUpgradeStep() : TipTest(1, true, NUFStep::UpgradeWeapon)
    {
        engine::Device::SetInternet(engine::Reachability::None);
        Begin();
    }
    ~LateUpgradeStep() override { engine::Device::SetInternet(std::nullopt); }
};

TEST_F(LateUpgradeStep, KeepsTheCardsClosedAlsoWhenTheHubHearsOfEvents)
{
    ASSERT_TRUE(StepUntil([] { return CanClick("Frame/Weapons") && !CanClick("Cards/Story"); }));
    bool areThere = false;
    const engine::Subscription events =
        GameContext::Instance()->SurvivalEventManager->OnEventLoaded.Add([&] { areThere = true; });
    engine::Device::SetInternet(engine::Reachability::Local);
    ASSERT_TRUE(StepUntil([&] { return areThere; }));
    Step();
    EXPECT_FALSE(CanClick("Cards/Story"));
    EXPECT_TRUE(CanClick("Frame/Weapons"));
}

// The road of the day, long before the mode opens

class FirstDailyRoad : public TipTest
{
protected:
    FirstDailyRoad() : TipTest(2, true, NUFStep::UnlockCompanion) { Begin(); }

    static bool IsOffered() { return CanClick("Cards/Daily"); }
};

TEST_F(FirstDailyRoad, WaitsForWhoeverTurnedBackOnTheWay)
{
    ASSERT_TRUE(StepUntil(&IsOffered));
    Click("Cards/Daily");
    WaitForScreen("NameEntryPopup");
    Hit({Key::Escape});
    WaitForScreen("Hub");
    EXPECT_TRUE(StepUntil(&IsOffered));
    Restart();
    ASSERT_TRUE(StepUntil(&IsOffered));

    Profile().SetValue(ProfileKeys::UserNameDefined, true);
    Click("Cards/Daily");
    WaitForScreen("DailyInfoPopup");
    Wait(1.0f);
    Click("DailyInfoPopup/First");
    ASSERT_TRUE(StepUntil([] { return CanClick("DailyMode/Play"); }));
    Click("DailyMode/Play");
    WaitForLevel();
    LeaveRun();
    UI().Frame()->GotoTab(FrameButton::PlayerHub);
    WaitForScreen("Hub");
    Wait(1.0f);
    EXPECT_FALSE(IsOffered());
}

// The last stage of a chapter opens the next

class NewChapterStep : public TipTest
{
protected:
    NewChapterStep() : TipTest(8, false, NUFStep::BlueprintsInfo)
    {
        Profile().SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(16), true); // about skins
        Begin();
    }
};

TEST_F(NewChapterStep, EndsWithTheNewsWhateverBefellThePlayerBefore)
{
    EnterRun("Level09");
    LeaveRun();
    EnterRun("Level09");
    GameContext::Instance()->PlayerDeath->BeginTriggeredDeath(PlayerDeath::PlayerDeathType::ZombieCollision);
    ASSERT_TRUE(StepUntil([] { return CanClick("Retry/Second"); }));
    LeaveRun();
    EnterRun("Level09");
    MenuTour::Arrive();
    WaitForScreen("StageChallengeResults");
    Restart();
    EXPECT_EQ(CurrentStep(), NUFStep::BlueprintsInfo);

    UI().Frame()->GotoTab(FrameButton::Story);
    for (int wait = 0; TopScreen() != "ChapterUnlocked"; ++wait)
    {
        ASSERT_LT(wait, 100) << "stuck on " << TopScreen();
        if (TopScreen() != "StageSelect") // other news
            Hit({Key::Return});
        Wait(0.5f);
    }
    EXPECT_EQ(CurrentStep(), NUFStep::CompleteStage18);
}

// On phones the game also asks two questions, which the desktop's tutorial passes over.

struct Question
{
    const char* name;
    NUFStep step;
    const char* popup;
    std::vector<const char*> answers; // one after the other
    bool leadsToReview = false;
};

class QuestionSteps : public TipTest, public testing::WithParamInterface<Question>
{
protected:
    QuestionSteps() : TipTest(1) { Begin(); }

    void GoToStep()
    {
        NUFManager& tutorial = *GameContext::Instance()->NUFManager;
        tutorial.SetProfileNUFStep(GetParam().step);
        tutorial.Restart();
        Wait(0.5f);
    }
};

TEST_P(QuestionSteps, AreAskedOnTheMapOnceTheBackendLetsThem)
{
    GoToStep();
    EXPECT_GT(CurrentStep(), GetParam().step) << "nobody asks on a desktop";
    SetField(*GameContext::Instance()->NUFManager->GetComponent<NUFRemoteOverride>(), "m_stepsToDisable",
             std::vector<NUFStep>());
    GoToStep();
    EXPECT_EQ(CurrentStep(), GetParam().step);
    UI().Frame()->GotoTab(FrameButton::Story);
    WaitForScreen(GetParam().popup);
    for (const std::string answer : GetParam().answers)
        Click(GetParam().popup + ("/Content/" + answer));
    WaitForScreen("StageSelect");
    EXPECT_GT(CurrentStep(), GetParam().step);
    if (GetParam().leadsToReview)
        EXPECT_EQ(engine::Device::LastOpenedLink(), Brenzo::Core::Links::RateGame());
}

INSTANTIATE_TEST_SUITE_P(
    Of, QuestionSteps,
    testing::Values(
        Question{"Notifications", NUFStep::EnableNotifications, "EnableNotificationsPopup", {"Panel/Buttons/First"}},
        Question{
            "NotificationsLater", NUFStep::EnableNotifications, "EnableNotificationsPopup", {"Panel/Buttons/Second"}},
        Question{"Rating", NUFStep::RateGame, "RateGamePopup", {"Fun/Buttons/First", "Review/Buttons/First"}, true},
        Question{"SecondRating", NUFStep::RateGame2, "RateGamePopup", {"Fun/Buttons/Second"}}),
    [](const auto& question) { return question.param.name; });

} // namespace
