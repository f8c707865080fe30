#include "TipTest.h"

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Aim.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/Selectable.h"
#include "engine/input/InputEvents.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/story/StageSelectScreen.h"
#include "support/Fields.h"

using engine::Key;

namespace
{

std::string OkOf(const std::string& popup)
{
    return popup + "/Content/Panel/Buttons/First";
}

// Each mode is explained on the first visit, and never again

struct ModeTip
{
    const char* tip;
    int stagesWon;
    const char* card; // on the hub
    const char* popup;
    const char* screen; // that it opens over
    bool isCompetitive = false;
};

class ModeTips : public TipTest, public testing::WithParamInterface<ModeTip>
{
protected:
    ModeTips() : TipTest(GetParam().stagesWon, true)
    {
        Profile().SetValue(ProfileKeys::UserNameDefined, true);
        Profile().SetValue("HubModeButtonLockedDailyCommon", false);
        Profile().SetValue("HubModeButtonLockedEventEasy", false);
        Profile().SetValue("HubModeButtonLockedEventMedium", false);
        Begin();
        Wait(1.0f);
    }
};

TEST_P(ModeTips, ComeOnTheFirstVisit)
{
    const ModeTip& tip = GetParam();
    for (const bool isFirst : {true, false})
    {
        for (auto& day : GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions)
            day.m_isZQ1Mode = tip.isCompetitive;
        Click(tip.card);
        if (tip.screen == std::string("EventStageSelect"))
        {
            WaitForScreen("EventSelect");
            Wait(1.0f);
            Hit({Key::Return});
        }
        if (isFirst)
        {
            WaitForScreen(tip.popup);
            Click(OkOf(tip.popup));
        }
        WaitForScreen(tip.screen);
        EXPECT_TRUE(IsDone(tip.tip));
        Wait(3.0f);
        EXPECT_EQ(TopScreen(), tip.screen);
        UI().Trigger("FramePlayerHubOnClick");
        WaitForScreen("Hub");
    }
}

INSTANTIATE_TEST_SUITE_P(
    Of, ModeTips,
    testing::Values(ModeTip{"Daily", 8, "Hub/Daily", "DailyInfoPopup", "DailyMode"},
                    ModeTip{"DailyCompetition", 8, "Hub/Daily", "DailyCompetitionInfoPopup", "DailyMode", true},
                    ModeTip{"SideStories", 4, "Hub/SideStories", "SideStoriesInfoPopup", "SideStorySelect"},
                    ModeTip{"Events", 5, "Hub/EventEasy", "EventNUFPopup", "EventStageSelect"},
                    ModeTip{"HarderEvents", 15, "Hub/EventMedium", "EventNUFPopup", "EventStageSelect"}),
    [](const auto& tip) { return tip.param.tip; });

// In the armory

class UpgradeTip : public TipTest
{
protected:
    UpgradeTip() : TipTest(3) {}
    static bool Pulses(std::string_view control)
    {
        const auto* animator = engine::FindAllByPath(control).at(0)->GetComponent<engine::Animator>();
        return animator && animator->GetBool("NUFPrompt");
    }
};

TEST_F(UpgradeTip, LeadsFromTheTabBarToAWeaponThatCanBeImproved)
{
    Profile().SetValue(ProfileKeys::WeaponLevel(1), 1); // as the tutorial leaves it
    Profile().SetValue(ProfileKeys::StatZombiesKilledBy(1), 200);
    Profile().SetValue(ProfileKeys::PremiumCurrency, 0);
    Begin();
    Wait(1.0f);
    EXPECT_FALSE(Pulses("Frame/Weapons")) << "nothing can be paid";

    Profile().SetValue(ProfileKeys::PremiumCurrency, 500);
    Begin();
    ASSERT_TRUE(StepUntil([] { return Pulses("Frame/Weapons"); }));
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    Wait(1.0f);
    EXPECT_FALSE(Pulses("Frame/Weapons"));
    Click("Cards/Pistol01");
    WaitForScreen("ArmoryWeaponDetails");
    ASSERT_TRUE(StepUntil([] { return Pulses("OnStats/Upgrade"); }));
    Click("OnStats/Upgrade");
    Wait(0.5f);
    EXPECT_FALSE(Pulses("OnStats/Upgrade"));
    EXPECT_TRUE(IsDone("Upgrade"));
}

// On the map

class MapTips : public TipTest
{
protected:
    explicit MapTips(int stagesWon = 6) : TipTest(stagesWon) {}

    void OpenMap()
    {
        Begin();
        Click("Hub/Play");
        WaitForScreen("StageSelect");
    }
    /// Past the rewards that the profile of the test has earned.
    void SkipNews()
    {
        for (int wait = 0; TopScreen() != "StageSelect" || StageSelectScreen::Instance->IsAnimating(); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            if (TopScreen() == "SkinsInfoPopup")
                return;
            if (TopScreen() != "StageSelect")
                Hit({Key::Return});
            Wait(0.5f);
        }
    }
    /// With Escape in the same frame.
    void ClickAndGoBack(const std::string& button)
    {
        ASSERT_TRUE(StepUntil([&] { return CanClick(button); }));
        engine::InputQueue::Add(engine::MouseMoveEvent{*engine::Aim::At(button).point});
        engine::InputQueue::Add(engine::KeyEvent{Key::Mouse0, true});
        Step();
        engine::InputQueue::Add(engine::KeyEvent{Key::Mouse0, false});
        Hit({Key::Escape});
    }
    void SwipeAcross(std::string_view path)
    {
        const engine::ScreenBox box(*engine::FindAllByPath(path).at(0));
        engine::InputQueue::Add(engine::MouseMoveEvent{box.Middle()});
        engine::InputQueue::Add(engine::KeyEvent{Key::Mouse0, true});
        Step();
        engine::InputQueue::Add(engine::MouseMoveEvent{box.Middle() - engine::Vector2(200, 0)});
        Step();
        engine::InputQueue::Add(engine::KeyEvent{Key::Mouse0, false});
        Step();
    }
    static int Skins() { return GameContext::Instance()->WeaponSkinsManager->GetOwnedSkinsAmount(); }
};

TEST_F(MapTips, TheLadderTellsHowManyStarsAreMissing)
{
    Profile().SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(16), true); // about skins
    OpenMap();
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    Click("Reward/Ladder");
    WaitForScreen("StoryRewardsLadder");
    ASSERT_TRUE(StepUntil([] { return CanClick("InputShield/TapToContinue"); }));
    EXPECT_EQ(TextOf("LadderStars/Prompt/Text"), "Stars to go: 6. Then this is yours.");
    Hit({Key::Space}); // as it says
    Wait(0.5f);
    EXPECT_TRUE(IsDone("Ladder"));
    Hit({Key::Escape});
    WaitForScreen("StageSelect");
}

TEST_F(MapTips, TheFirstSkinIsTakenAndNothingIsStoredBefore)
{
    OpenMap();
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    WaitForScreen("SkinsInfoPopup");
    EXPECT_TRUE(Profile().ProfileWritesPaused());
    Click(OkOf("SkinsInfoPopup"));
    WaitForScreen("ArmoryWeaponDetails");
    ASSERT_TRUE(StepUntil([] { return CanClick("ArmoryWeaponDetailsScreen/Equip"); }));
    SwipeAcross("ArmoryWeaponDetailsScreen/Model"); // to the next weapon, any other time
    Click("ArmoryWeaponDetailsScreen/Equip");
    Wait(0.5f);
    EXPECT_EQ(Skins(), 1);
    EXPECT_TRUE(IsDone("Skins"));
    EXPECT_FALSE(Profile().ProfileWritesPaused());
}

TEST_F(MapTips, TheFirstSkinComesAlsoToWhoeverClosesItsNewsAsItOpens)
{
    OpenMap();
    bool isDown = false;
    ASSERT_TRUE(StepUntil([&] {
        if (Profile().ProfileWritesPaused())
            return true;
        isDown = !isDown;
        engine::InputQueue::Add(engine::KeyEvent{Key::Return, isDown}); // past the other news
        return false;
    }));
    ASSERT_EQ(TopScreen(), "StageSelect") << "it still loads";
    for (const bool down : {true, false})
    {
        engine::InputQueue::Add(engine::KeyEvent{Key::Escape, down});
        Step();
    }
    if (TopScreen() == "SkinsInfoPopup")
        Hit({Key::Escape});
    WaitForScreen("ArmoryWeaponDetails");
}

TEST_F(MapTips, TheFirstSkinWaitsForWhoeverLeavesTheMapAsItsNewsClose)
{
    OpenMap();
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    const std::string ok = OkOf("SkinsInfoPopup");
    ASSERT_NO_FATAL_FAILURE(ClickAndGoBack(ok));
    WaitForScreen("Hub");
    Wait(1.0f);
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    Click("Hub/Play");
    Click(ok);
    WaitForScreen("ArmoryWeaponDetails");
}

/// Somebody who has one stage left in the first chapter. After it comes the first skin, too.
class NewChapter : public MapTips
{
protected:
    NewChapter() : MapTips(5) {}

    void WinAndWaitFor(std::string_view screen)
    {
        EnterRun("Level06");
        MenuTour::Arrive();
        for (int wait = 0; TopScreen() != screen; ++wait)
        {
            ASSERT_LT(wait, 100) << "stuck on " << TopScreen();
            Hit({Key::Return});
        }
    }
};

TEST_F(NewChapter, TellsAllItsNewsBeforeTheFirstSkinToWhoeverLeavesTheMapInBetween)
{
    Begin();
    ASSERT_NO_FATAL_FAILURE(WinAndWaitFor("ChapterUnlocked"));
    ASSERT_NO_FATAL_FAILURE(ClickAndGoBack("ChapterUnlockedPopup/Continue"));
    WaitForScreen("Hub");
    Click("Cards/Story");
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    Click(OkOf("SkinsInfoPopup"));
    WaitForScreen("ArmoryWeaponDetails");
    for (int press = 0; press < 10 && TopScreen() == "ArmoryWeaponDetails"; ++press)
    {
        Hit({Key::Escape}); // takes the skin, and then leads back
        Wait(0.5f);
    }
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    Wait(2.0f);
    EXPECT_TRUE(CanClick("Chapter02/Stage1"));
}

TEST_F(NewChapter, HasNoLessonAboutTheFirstSkinForWhoeverComesBackAndWearsIt)
{
    Begin();
    ASSERT_NO_FATAL_FAILURE(WinAndWaitFor("ChapterUnlocked"));
    Restart();
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    Click("Cards/Pistol01");
    WaitForScreen("ArmoryWeaponDetails");
    Click("Panel/SkinsTab");
    Click("Rows/Pillar Box");
    Click("Skins/Equip");
    Click("Frame/Run");
    WaitForScreen("Hub");
    Click("Cards/Story");
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    Wait(1.0f);
    EXPECT_EQ(TopScreen(), "StageSelect");
    EXPECT_TRUE(IsDone("Skins"));
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    EXPECT_TRUE(CanClick("Chapter02/Stage1"));
}

TEST_F(NewChapter, HasASkinThatWhoeverWasLockedInByALessonMayLeaveAsItIsAndIsSaved)
{
    OpenMap();
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    Click("Reward/Ladder");
    ASSERT_TRUE(StepUntil([] { return CanClick("InputShield/TapToContinue"); }));
    engine::FindAllByPath("InputShield/TapToContinue").at(0)->GetComponent<engine::Selectable>()->SetEnabled(false);
    ASSERT_TRUE(StepUntil([] { return GameContext::Instance()->NUFManager->OnlyPoints(); }));
    WaitForScreen("Hub");
    ASSERT_NO_FATAL_FAILURE(WinAndWaitFor("ArmoryWeaponDetails"));
    ASSERT_TRUE(StepUntil([] { return CanClick("ArmoryWeaponDetailsScreen/Equip"); }));
    EXPECT_TRUE(Profile().ProfileWritesPaused());
    Click("Frame/Run");
    WaitForScreen("Hub");
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    EXPECT_EQ(Skins(), 1);
}

TEST_F(MapTips, AmmunitionIsLoadedWhereThereIsSomeForTheWeapon)
{
    MenuTour::WinStages(6, 3);
    Profile().SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(16), true); // about skins
    OpenMap();
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    Click("Chapter02/Stage1");
    Click("StageDetails/Next");
    WaitForScreen("PreRunEquip");
    Wait(2.0f);
    EXPECT_FALSE(IsDone("Ammunition"));
    if (!CanClick("First/Slot/Perk/Ammo")) // nothing is chosen yet
        Click("Weapons/Card[1]");
    Wait(1.0f);
    EXPECT_FALSE(CanClick("PreRunEquip/Play")) << "there is one thing to press";
    Click("First/Slot/Perk/Ammo");
    EXPECT_TRUE(IsDone("Ammunition"));
    Hit({Key::Escape});
    Wait(0.5f);
    EXPECT_TRUE(CanClick("Weapons/Card[2]"));
}

TEST_F(MapTips, AreSilentWhereNothingIsSoldAndNobodyRates)
{
    OpenMap();
    EXPECT_TRUE(IsDone("Offer"));
    EXPECT_TRUE(IsDone("FirstBags")) << "the first stage is long won";
    EXPECT_FALSE(IsDone("Rating"));
    ASSERT_NO_FATAL_FAILURE(SkipNews());
    EXPECT_EQ(Profile().GetValue(ProfileKeys::NumTimesSeenRateGame).ToInt32(), 0);
}

// On phones the game asks for a rating.

TEST_F(MapTips, AskForARatingAtTheirStagesInOrder)
{
    Profile().SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(16), true); // about skins
    Begin();
    for (const auto& tip : GameContext::Instance()->NUFManager->ContextualNUFSteps())
        if (tip->GetObject()->Name() == "Rating")
            SetField(*tip, "m_stagesToShow", std::vector<int>{8, 6});
    for (const int stage : {6, 8})
    {
        MenuTour::WinStages(stage, 1);
        ASSERT_FALSE(IsDone("Rating"));
        Click("Hub/Play");
        for (int wait = 0; TopScreen() != "RateGamePopup"; ++wait)
        {
            ASSERT_LT(wait, 100) << "nobody asks after stage " << stage;
            if (TopScreen() != "StageSelect") // news
                Hit({Key::Return});
            Wait(0.5f);
        }
        Hit({Key::Escape});
        WaitForScreen("StageSelect");
        UI().Trigger("FramePlayerHubOnClick");
        WaitForScreen("Hub");
        Wait(0.5f);
    }
    EXPECT_TRUE(IsDone("Rating"));
}

} // namespace
