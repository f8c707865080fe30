#include "companions/CompanionQueries.h"
#include "engine/controls/Aim.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScreenBox.h"
#include "engine/device/Screen.h"
#include "engine/input/InputEvents.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "screens/story/ChapterMapUI.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/StageNodeUI.h"
#include "screens/story/StageSelectScreen.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"
#include "ui/background/UIBackground.h"
#include "ui/shield/InputShield.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <ranges>

using engine::InputQueue;
using engine::Key;
using engine::TouchPhase;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace
{

class StoryMapTest : public StartedGameTest
{
protected:
    using State = MapCameraScroller::ScrollingState;

    void SetUp() override
    {
        StartMenus();
        Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 3); // none is new
    }
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static MapCameraScroller& Scroller() { return *UI().UIBackground()->StoryCameraScroller(); }
    static StageSelectScreen& Map() { return *StageSelectScreen::Instance; }
    static ChapterProgress& Chapter(int index) { return Profile().ChapterProgress()[static_cast<size_t>(index)]; }
    static int StagesOf(int chapter) { return Chapter(chapter).ChapterDefinition().NumStages(); }
    static int Number(std::string_view key) { return Profile().GetValue(key).ToInt32(); }

    static void Earn(StoryStage stage, int stars, bool elite = false)
    {
        for (int star = 0; star < stars; ++star)
            Chapter(stage.chapter).SetChallengeComplete(stage.stage, star, elite);
        if (stage.stage > Chapter(stage.chapter).HighestStageCompleted())
            Chapter(stage.chapter).SetHighestStageCompleted(stage.stage);
    }
    /// So many stars on each stage before this one.
    static void PlayUpTo(StoryStage next, int stars)
    {
        for (int chapter = 0; chapter <= next.chapter; ++chapter)
            for (int stage = 0; stage < (chapter == next.chapter ? next.stage : StagesOf(chapter)); ++stage)
                Earn({chapter, stage}, stars);
    }
    /// What a run leaves behind.
    static void Win(StoryStage stage, int stars)
    {
        HandOverStoryRun(Profile(), stage);
        Earn(stage, stars);
        for (int star = 0; star < stars; ++star)
            Profile().SetValue(ProfileKeys::RunChallengeComplete(star), 1.0f);
        Profile().SetValue(ProfileKeys::UIStageUnlocked, true);
        if (Chapter(stage.chapter).ChapterComplete())
            Profile().SetValue(ProfileKeys::UIChapterCompleted, stage.chapter + 1);
        if (Chapter(stage.chapter).DidUnlockEliteMode(stars))
            Profile().SetValue(ProfileKeys::UIEliteChapterUnlocked, stage.chapter);
    }

    /// In place of the first reward.
    static int PutDogOnLadder()
    {
        auto& rung = const_cast<Utils::Unlock&>(Utils::GetUnlocksOrdered(Utils::RewardType::Story).front());
        rung.UnlockType = Utils::Unlock::Type::Companion;
        return rung.Index = Utils::GetCompanionDefinitionByName("Mastiff")->m_companionIndex;
    }

    void EnterMap()
    {
        UI().Trigger("FrameStoryOnClick");
        WaitForScreen("StageSelect");
    }
    /// Leaves every popup by the back key, and tells which there were.
    std::vector<std::string> SitThroughSequence()
    {
        std::vector<std::string> popups;
        while (StepUntil([] { return !Map().IsAnimating() || !Utils::IsInputShieldLocked(); }) && Map().IsAnimating())
        {
            Step(100);
            popups.push_back(UI().GetTopmostPopupName());
            Hit({Key::Escape});
            if (popups.back() == "ChapterUnlockFreeLockboxPopup") // back opens the crate, too
                WaitForScreen("GachaRewards");
            for (int wait = 0; TopScreen() == "GachaRewards" && wait < 50; ++wait)
            {
                Agree();
                Step(20);
            }
            if (popups.size() > 50)
                break;
        }
        EXPECT_FALSE(Map().IsAnimating());
        Step(20);
        return popups;
    }
    void OpenMap()
    {
        EnterMap();
        Step(2);
        SitThroughSequence();
    }
    void Drag(engine::Vector2 from, float pixels, int frames, bool restsAtEnd)
    {
        const auto touch = [&](TouchPhase phase, float moved) {
            InputQueue::Add(engine::TouchEvent{0, phase, from + engine::Vector2(moved, 0)});
            Step();
        };
        touch(TouchPhase::Began, 0);
        for (int frame = 1; frame <= frames; ++frame)
            touch(TouchPhase::Moved, pixels * static_cast<float>(frame) / static_cast<float>(frames));
        if (restsAtEnd) // a twitch the other way forgets the speed
            touch(TouchPhase::Moved, pixels *= 0.999f);
        touch(TouchPhase::Ended, pixels);
    }
    void WaitForRest()
    {
        StepUntil([] { return Scroller().CurrentState() == State::Idle && Scroller().GetCurrentChapter() != -1; });
        Step(2);
    }
};

TEST_F(StoryMapTest, EveryChapterHasAMapWithANodeForEachStage)
{
    OpenMap();
    const auto& maps = UI().UIBackground()->ChapterMapUI();
    ASSERT_EQ(maps.size(), Profile().ChapterProgress().size());
    for (int chapter = 0; chapter < static_cast<int>(maps.size()); ++chapter)
    {
        EXPECT_FALSE(maps[static_cast<size_t>(chapter)]->GetStageNode(StagesOf(chapter)));
        for (int stage = 0; stage < StagesOf(chapter); ++stage)
        {
            ASSERT_TRUE(maps[static_cast<size_t>(chapter)]->GetStageNode(stage));
            Scroller().SetToStageNode(chapter, stage, true);
            EXPECT_EQ(Scroller().GetCurrentChapter(), chapter) << "the camera cannot rest at stage " << stage;
        }
    }
}

TEST_F(StoryMapTest, AfterAnArrowAllStagesOfTheChapterAreInSight)
{
    const int chapters = static_cast<int>(Profile().ChapterProgress().size());
    for (const MenuTour::Shape& shape : MenuTour::Shapes | std::views::reverse)
    {
        MenuTour::Use(shape);
        OpenMap();
        const engine::Rect safe = engine::Screen::SafeArea();
        const float left = engine::ScreenBox(*engine::FindAllByPath("Frame/Safe/Bar").at(0)).opposite.x;
        const auto expectAllInSight = [&](int chapter) {
            WaitForRest();
            for (int stage = 0; stage < StagesOf(chapter); ++stage)
            {
                const auto& map = UI().UIBackground()->ChapterMapUI()[static_cast<size_t>(chapter)];
                const engine::ScreenBox box(*map->GetStageNode(stage)->GetObject());
                EXPECT_GT(box.corner.x, left) << shape.name << ", chapter " << chapter + 1 << ", stage " << stage + 1;
                EXPECT_LT(box.opposite.x, safe.MaxX())
                    << shape.name << ", chapter " << chapter + 1 << ", " << stage + 1;
            }
        };
        for (int chapter = 1; chapter < chapters; ++chapter)
        {
            Click("Chapter/Next");
            expectAllInSight(chapter);
        }
        for (int chapter = chapters - 2; chapter >= 0; --chapter)
        {
            Click("Chapter/Previous");
            expectAllInSight(chapter);
        }
        Hit({Key::Escape});
    }
}

TEST_F(StoryMapTest, ChoosingAStageSetsItUpAndShowsWhatItAsks)
{
    PlayUpTo({1, 1}, 1);
    OpenMap();
    EXPECT_THAT(TextsOf("Content/Chapter"), ElementsAre("CHAPTER 2", "Lamps in the fog"));
    EXPECT_FALSE(CanClick("Chapter02/Stage3"));
    ClickWith(Pointer::Finger);
    Click("Chapter02/Stage2");
    WaitForScreen("StageDetails");
    const std::string level = Chapter(1).ChapterDefinition().m_stageNames[1];
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunLevelHeaderSelected).ToString(), level + "Header");
    EXPECT_EQ(Number(ProfileKeys::RunStageIndex), StagesOf(0) + 1);
    EXPECT_TRUE(Profile().GetValue(ProfileKeys::RunPlayingNewestLevel).ToBoolean());
    EXPECT_THAT(TextsOf("Place"), ElementsAre("CHAPTER 2", ", STAGE " + std::to_string(StagesOf(0) + 2)));

    Hit({Key::Escape});
    Click("Chapter02/Stage1");
    WaitForScreen("StageDetails");
    EXPECT_FALSE(Profile().GetValue(ProfileKeys::RunPlayingNewestLevel).ToBoolean());
    EXPECT_EQ(TextsOf("Row1").size(), 1u) << "a star that is earned pays nothing";
    EXPECT_EQ(TextsOf("Row2").size(), 2u);
    Click("StageDetails/Next");
    WaitForScreen("PreRunEquip");
}

TEST_F(StoryMapTest, StarsFlyAndThenTheNextStageOpens)
{
    Win({0, 0}, 3);
    EnterMap();
    Step(10);
    EXPECT_THAT(TextOf("Chapter01/Stage1/Stars"), StartsWith("0<"));
    EXPECT_EQ(TextOf("Reward/Count"), "◆12");
    EXPECT_TRUE(Utils::IsInputShieldLocked());
    EXPECT_THAT(SitThroughSequence(), IsEmpty());
    EXPECT_THAT(TextOf("Chapter01/Stage1/Stars"), StartsWith("3<"));
    EXPECT_EQ(TextOf("Reward/Count"), "◆9");
    EXPECT_TRUE(CanClick("Chapter01/Stage2"));
    EXPECT_FALSE(CanClick("Chapter01/Stage3"));
    EXPECT_EQ(Utils::GetStarsEarnt(), 0);

    // The same node once more, as when the tutorial asks for it
    Win({0, 0}, 5);
    Map().RefreshUIState();
    EXPECT_THAT(SitThroughSequence(), IsEmpty());
}

TEST_F(StoryMapTest, APerfectChapterBringsItsRewardsTheNextChapterAndTheEliteModeInThisOrder)
{
    const StoryStage last{0, StagesOf(0) - 1};
    PlayUpTo(last, 5);
    Win(last, 5);
    std::vector<std::string> expected;
    for (const Utils::Unlock& rung : Utils::GetUnlocksOrdered(Utils::RewardType::Story))
        if (rung.HasEnough(-1))
        {
            expected.emplace_back(std::array{"WeaponBuildPopup", "CompanionReveal",
                                             "GenericRewardPopup"}[static_cast<size_t>(rung.UnlockType)]);
            if (rung.UnlockType == Utils::Unlock::Type::Companion)
                expected.emplace_back("CompanionNameEntryPopup");
        }
    ASSERT_GE(expected.size(), 2u);
    expected.insert(expected.end(), {"ChapterUnlocked", "ChapterUnlockFreeLockboxPopup", "EliteChapterUnlocked"});
    EnterMap();
    Step(2);
    EXPECT_EQ(SitThroughSequence(), expected);
    EXPECT_FALSE(Utils::NextUnlock(Utils::GetUnlocksOrdered(Utils::RewardType::Story), -1)->HasEnough(-1));
    EXPECT_EQ(Number(ProfileKeys::UIChapterCompleted), -1);
    EXPECT_TRUE(CanClick("Chapter02/Stage1"));

    Click("Chapter/Previous");
    WaitForRest();
    EXPECT_THAT(TextOf("Chapter01/Stage1/Stars"), StartsWith("0<")) << "now it counts elite stars";
    Click("Chapter01/Stage1");
    WaitForScreen("StageDetails");
    EXPECT_EQ(TextOf("Length/Elite"), "ELITE");
    EXPECT_EQ(TextsOf("Row1").size(), 2u);
    EXPECT_THAT(TextsOf("Row1"), Contains("Arrive"));
}

TEST_F(StoryMapTest, TheLastStageOfAChapterIsAnnounced)
{
    const StoryStage before{1, StagesOf(1) - 2};
    PlayUpTo(before, 0);
    Win(before, 0);
    EnterMap();
    Step(2);
    EXPECT_THAT(SitThroughSequence(), ElementsAre("ChapterFinaleUnlocked"));
    EXPECT_TRUE(CanClick("Chapter02/Stage3"));
}

TEST_F(StoryMapTest, TheCrateOfANewChapterCanBeLookedIntoAndIsNeverLost)
{
    const StoryStage last{0, StagesOf(0) - 1};
    PlayUpTo(last, 0);
    Win(last, 0);
    EnterMap();
    WaitForScreen("ChapterUnlocked");
    Click("ChapterUnlockedPopup/Continue");
    const std::string crate = "ChapterUnlockFreeLockboxPopup";
    WaitForScreen(crate);
    Click(crate + "/Content/Panel/Buttons/Second");
    WaitForScreen("LockboxInfoPopup");
    Click("LockboxInfoPopup/Content/Panel/Buttons/First");
    WaitForScreen(crate);

    const int before = Number(ProfileKeys::PremiumCurrency);
    Restart(); // the window was closed
    EXPECT_THAT(Number(ProfileKeys::PremiumCurrency) - before, testing::AnyOf(20, 30));
}

TEST_F(StoryMapTest, TheNewChaptersPopupCannotBeLeftBeforeItsButtonShows)
{
    const StoryStage last{0, StagesOf(0) - 1};
    PlayUpTo(last, 1);
    Win(last, 1);
    EnterMap();
    WaitForScreen("ChapterUnlocked");
    Hit({Key::Escape});
    EXPECT_EQ(TextOf("ChapterUnlockedPopup/Small"), "CHAPTER 2 IS OPEN");
    EXPECT_THAT(TextsOf("Gifts/Skins"), ElementsAre("A gift: a new skin", "Pillar Box", "Postman"));
    Click("ChapterUnlockedPopup/Continue");
    WaitForScreen("StageSelect");
}

TEST_F(StoryMapTest, TheLastStarOpensAnEndingAndTheWayToIt)
{
    const StoryStage last = StoryStage::Final();
    const StoryStage before{last.chapter, last.stage - 1};
    PlayUpTo(before, 5);
    Win(before, 5);
    Profile().SetValue(ProfileKeys::UIEndingUnlocked, 2);
    Map().DebugSkipUnlocks = true;
    EnterMap();
    for (const std::string popup : {"ChapterFinaleUnlocked", "EliteChapterUnlocked"})
    {
        WaitForScreen(popup);
        Click(popup + "/Continue");
    }
    WaitForScreen("EndingUnlocked");
    const std::string total = std::to_string(5 * last.IndexInStory());
    EXPECT_THAT(TextsOf("EndingUnlocked/Stars"), ElementsAre(total, "/ " + total));
    Click("EndingUnlocked/Continue");
    WaitForScreen("StageDetails");
    Step(20);
    EXPECT_EQ(Number(ProfileKeys::RunStageIndex), last.IndexInStory());
    EXPECT_TRUE(CanClick("Endings/All/Play"));
    EXPECT_FALSE(CanClick("Endings/Thaw/Play"));
    Click("StageDetails/Next");
    EXPECT_EQ(Number(ProfileKeys::RunEndGameCutsceneNumToShow), 2);
}

TEST_F(StoryMapTest, WhatTheLastStarOpenedIsToldOnceThoughTheGameIsClosedBefore)
{
    const StoryStage last{0, StagesOf(0) - 1}; // where the fifth star is for not missing
    for (StoryStage stage; stage.chapter <= StoryStage::Final().chapter; ++stage.chapter)
        for (stage.stage = 0; stage.stage < StagesOf(stage.chapter); ++stage.stage)
            Earn(stage, stage == StoryStage::Final() ? 0 : stage == last ? 4 : 5);
    const auto openMap = [this] {
        Map().DebugSkipUnlocks = true;
        EnterMap();
        Step(2);
    };
    openMap();
    EXPECT_THAT(SitThroughSequence(), IsEmpty());
    while (TextOf("Chapter/Heading") != "CHAPTER 1")
    {
        Click("Chapter/Previous");
        WaitForRest();
    }
    Click("Chapter01/Stage6");
    Click("StageDetails/Next");
    MenuTour::ArmAndPlay(*this);
    WaitForLevel();
    MenuTour::Arrive();
    WaitForScreen("StageChallengeResults");

    for (const std::string moment : {"at the results", "before the card was closed"})
    {
        Restart();
        openMap();
        WaitForScreen("EliteChapterUnlocked");
        EXPECT_EQ(TextOf("EliteChapterUnlocked/Small"), "CHAPTER 1") << moment;
    }
    Click("EliteChapterUnlocked/Continue");
    WaitForScreen("EndingUnlocked");
    Restart();
    openMap();
    EXPECT_THAT(SitThroughSequence(), ElementsAre("EndingUnlocked"));
    Restart();
    openMap();
    EXPECT_THAT(SitThroughSequence(), IsEmpty());
}

TEST_F(StoryMapTest, TellsNothingOfStarsThatAnotherDevicesSaveLacks)
{
    const StoryStage last{0, StagesOf(0) - 1};
    PlayUpTo(last, 5);
    Win(last, 5);
    Profile().Flush();
    Profile().SetValue(ProfileKeys::ChapterStageChallenges(0, 0), 1.0f);
    Profile().OnCloudProfileLoaded();
    Map().DebugSkipUnlocks = true;
    EnterMap();
    Step(2);
    EXPECT_THAT(SitThroughSequence(), ElementsAre("ChapterUnlocked", "ChapterUnlockFreeLockboxPopup"));
}

TEST_F(StoryMapTest, OpensNoChapterBeyondTheLastOnceAnotherDevicesSaveHasThemAll)
{
    const StoryStage last{0, StagesOf(0) - 1};
    PlayUpTo(last, 1);
    Win(last, 1);
    const StoryStage end = StoryStage::Final();
    PlayUpTo({end.chapter, end.stage + 1}, 0);
    EnterMap();
    Step(2);
    EXPECT_THAT(SitThroughSequence(), ElementsAre("ChapterUnlockFreeLockboxPopup"));
}

TEST_F(StoryMapTest, ADogOnTheLadderIsAdopted)
{
    const int dog = PutDogOnLadder();
    PlayUpTo({0, 2}, 5);
    Win({0, 2}, 2);
    EnterMap();
    Step(2);
    EXPECT_THAT(SitThroughSequence(), ElementsAre("CompanionReveal", "CompanionNameEntryPopup"));
    EXPECT_EQ(Profile().GetCompanionLevel(dog), 0);
}

TEST_F(StoryMapTest, AnnouncesOneSideStoryAtATime)
{
    auto& stories = GameContext::Instance()->SurvivalEventManager->m_sideStoryEventDefinitions;
    for (size_t story = 0; const int afterStage : {1, 2, 20})
    {
        const std::string name = stories.at(story)->m_eventName;
        auto& earlier = *(stories[story++] = std::make_shared<EventDefinition>());
        earlier.m_eventName = name;
        earlier.m_campaignLevelUnlockCriteria = afterStage;
    }
    Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 0);
    PlayUpTo({0, 3}, 1);
    EnterMap();
    for (const size_t announced : {1u, 1u, 0u})
    {
        EXPECT_EQ(SitThroughSequence().size(), announced);
        Map().RefreshUIState();
    }
    EXPECT_EQ(Number(ProfileKeys::NextSideStoryUnlockPopUpIndex), 2);
}

TEST_F(StoryMapTest, TheSequenceWaitsForTheTutorialAndSurvivesAStageThatNobodyWon)
{
    GameContext::Instance()->NUFManager->CurrentStepLocksScreen = true;
    Profile().SetValue(ProfileKeys::UIStageUnlocked, true);
    EnterMap();
    Step(200);
    EXPECT_TRUE(Map().IsAnimating());
    EXPECT_FALSE(Utils::IsInputShieldLocked());
    GameContext::Instance()->NUFManager->CurrentStepLocksScreen = false;
    Step(2);
    SitThroughSequence();
    EXPECT_TRUE(CanClick("Chapter01/Stage1"));
    EXPECT_FALSE(CanClick("Chapter01/Stage2"));
}

TEST_F(StoryMapTest, UnloadingTheMapInMidSequenceLowersTheShield)
{
    Win({0, 0}, 3);
    EnterMap();
    Step(40);
    ASSERT_TRUE(Utils::IsInputShieldLocked());
    engine::Scenes::Unload(*Map().GetObject()->Scene());
    Step(20);
    EXPECT_FALSE(Utils::IsInputShieldEnabled());
}

TEST_F(StoryMapTest, AStarMayArriveAfterTheMapHasGone)
{
    Win({0, 0}, 1);
    EnterMap();
    ASSERT_TRUE(StepUntil([] { return engine::FindAllByPath("Content/Trail2").at(0)->ActiveSelf(); }));
    UI().OnPhaseChangeBegin.Raise("Menu", false, "Hub"); // as when another player takes over
    engine::Scenes::Unload(*UI().UIBackground()->GetObject()->Scene());
    Step(100);
}

TEST_F(StoryMapTest, ALinkThatLeadsAwayInMidSequenceLeavesTheRestForTheNextVisit)
{
    const StoryStage last{0, StagesOf(0) - 1};
    PlayUpTo(last, 1);
    Win(last, 1);
    EnterMap();
    Step(10);
    UI().Trigger("FramePlayerHubOnClick");
    WaitForScreen("Hub");
    Step(300);
    ASSERT_FALSE(Utils::IsInputShieldEnabled());
    EnterMap();
    Step(2);
    EXPECT_THAT(SitThroughSequence(), ElementsAre("ChapterUnlocked", "ChapterUnlockFreeLockboxPopup"));
    EXPECT_TRUE(CanClick("Chapter02/Stage1"));
}

TEST_F(StoryMapTest, OpensWhereTheStoryGoesOnWhateverThePlayerLeafedTo)
{
    PlayUpTo({1, 1}, 1);
    HandOverStoryRun(Profile(), {0, 0}); // once more
    Restart();
    for (const std::string way : {"Hub/Play", "Cards/Story", "Frame/Weapons"})
    {
        Click(way);
        if (way == "Frame/Weapons")
        {
            WaitForScreen("ArmoryWeaponSelect");
            Step(100);
            Hit({Key::Escape}); // leads to the map, wherever it was opened
        }
        WaitForScreen("StageSelect");
        EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 2") << way;
        EXPECT_TRUE(CanClick("Chapter02/Stage2")) << way;
        SitThroughSequence();
        for (const char* chapter : {"CHAPTER 3", "CHAPTER 4"})
        {
            Click("Chapter/Next");
            WaitForRest();
            ASSERT_EQ(TextOf("Chapter/Heading"), chapter);
        }
        Hit({Key::Escape});
        WaitForScreen("Hub");
    }
}

TEST_F(StoryMapTest, OpensWhereTheStoryGoesOnForWhoeverStartsTheGameByAReminder)
{
    PlayUpTo({1, 1}, 1);
    HandOverStoryRun(Profile(), {0, 0}); // once more
    Restart([] { DeepLinkNotificationsManager::ActivationLink = "/story"; }, "StageSelect");
    DeepLinkNotificationsManager::ActivationLink.clear();
    EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 2");
}

TEST_F(StoryMapTest, StaysWithTheStageThatThePlayerIsBackFrom)
{
    PlayUpTo({1, 1}, 1);
    OpenMap();
    Click("Chapter/Previous");
    WaitForRest();
    Click("Chapter01/Stage2");
    WaitForScreen("StageDetails");
    Hit({Key::Escape});
    WaitForScreen("StageSelect");
    EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 1") << "after its page";
    Click("Chapter01/Stage2");
    Click("StageDetails/Next");
    MenuTour::ArmAndPlay(*this);
    WaitForLevel();
    LeaveRun();
    SitThroughSequence();
    EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 1") << "after a run";
    Hit({Key::Escape});
    Click("Cards/Story");
    WaitForScreen("StageSelect");
    EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 2") << "after the hub";
}

TEST_F(StoryMapTest, StaysWhereItWasOnceNoStageIsLeft)
{
    MenuTour::WinStages(StoryStage::Final().IndexInStory() + 1, 0);
    OpenMap();
    Click("Chapter/Previous");
    WaitForRest();
    const std::string chapter = TextOf("Chapter/Heading");
    Hit({Key::Escape});
    Click("Cards/Story");
    WaitForScreen("StageSelect");
    EXPECT_EQ(TextOf("Chapter/Heading"), chapter);
}

TEST_F(StoryMapTest, OpensAtTheLastStageForWhoeverWonThemAllOnAnotherDevice)
{
    MenuTour::WinStages(StoryStage::Final().IndexInStory() + 1, 0);
    OpenMap();
    EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 7");
}

TEST_F(StoryMapTest, TheWayToANewStageMayBeCutShort)
{
    const auto setOut = [this] {
        Win({0, 0}, 0);
        Map().RefreshUIState();
        ASSERT_TRUE(StepUntil([] { return Scroller().CurrentState() == State::Transitioning; }));
    };
    OpenMap();
    setOut();
    Map().RefreshUIState();
    EXPECT_EQ(Scroller().SpeedOverride(), MapCameraScroller::NoSpeedOverride);
    WaitForRest();
    setOut();
    EnterRun("Level01");
    EXPECT_FALSE(Utils::IsInputShieldLocked());
}

TEST_F(StoryMapTest, TheTutorialKeepsItsShieldAndHasTheWordAfterTheSequence)
{
    NUFManager& tutorial = *GameContext::Instance()->NUFManager;
    tutorial.CurrentStepLocksScreen = true;
    EnterMap();
    Step(20);
    Utils::EnableInputShield(true, false);
    Map().RefreshUIState();
    EXPECT_TRUE(Utils::IsInputShieldEnabled());

    int heard = 0;
    const engine::Subscription step = Map().OnTriggerPostAnimationSequence.Add([&] { ++heard; });
    const engine::Subscription tip =
        Map().OnTriggerPostAnimationSequence.Add([&] { UI().Trigger("LaunchChapterFinale"); });
    Profile().SetValue(ProfileKeys::ShowMoreEndingsPopup, true);
    tutorial.CurrentStepLocksScreen = false;
    for (const int visit : {1, 2})
    {
        WaitForScreen("ChapterFinaleUnlocked");
        EXPECT_EQ(heard, visit);
        Step(20);
        Hit({Key::Escape, Key::Escape});
        WaitForScreen("Hub");
        UI().Trigger("FrameStoryOnClick");
    }
    EXPECT_TRUE(Profile().GetValue(ProfileKeys::ShowMoreEndingsPopup).ToBoolean());
}

TEST_F(StoryMapTest, OnlyOneOfTheThingsThatWaitComesAtEachVisit)
{
    Profile().SetValue(ProfileKeys::UINavigateToWeaponDetails, true);
    Profile().SetValue(ProfileKeys::ShowMoreEndingsPopup, true);
    UI().Trigger("FrameStoryOnClick");
    WaitForScreen("ArmoryWeaponDetails");
    Step(20);
    Hit({Key::Escape, Key::Escape});
    WaitForScreen("Hub");
    UI().Trigger("FrameStoryOnClick");
    WaitForScreen("PopupGeneralMessage");
}

TEST_F(StoryMapTest, ADragIsNoClickAndEndsInsideAChapter)
{
    OpenMap();
    const float start = Scroller().Position();
    Drag(*engine::Aim::At("Chapter01/Stage1").point, -256, 8, true);
    WaitForRest();
    EXPECT_EQ(UI().CurrentFlowID(), "StageSelect");
    EXPECT_NEAR(Scroller().Position() - start, 0.2f, 0.03f);

    Drag({1200, 600}, -750, 20, true); // just beyond its edge
    ASSERT_EQ(Scroller().GetCurrentChapter(), -1);
    WaitForRest();
    EXPECT_EQ(Scroller().CurrentIndex(), 0);

    Drag({1000, 600}, -300, 5, false); // a flick
    WaitForRest();
    EXPECT_EQ(TextOf("Chapter/Heading"), "CHAPTER 2");

    for (int turn = 0; turn < 30; ++turn)
    {
        InputQueue::Add(engine::MouseMoveEvent{{700, 600}});
        InputQueue::Add(engine::MouseScrollEvent{1});
        Step(5);
    }
    EXPECT_EQ(Scroller().Position(), Scroller().MinMovement());
}

TEST_F(StoryMapTest, TheTutorialCanLeaveASingleNodeToPress)
{
    PlayUpTo({0, 2}, 1);
    OpenMap();
    Drag({1000, 600}, 50, 2, false);
    ASSERT_EQ(Scroller().CurrentState(), State::Decelerating);
    const float start = Scroller().Position();
    engine::FindAllByPath("Chapter01/Stage2").at(0)->SetTag("Waypoint");
    Scroller().EnableButtonsAndScrolling(false, "Waypoint");
    Drag({1000, 600}, -300, 5, false);
    EXPECT_EQ(Scroller().Position(), start);
    EXPECT_FALSE(CanClick("Chapter01/Stage3"));
    Click("Chapter01/Stage2");
    WaitForScreen("StageDetails");
}

TEST_F(StoryMapTest, KeysBeginAtTheNewestStageAndTakeTheMapAlong)
{
    PlayUpTo({0, 3}, 1);
    OpenMap();
    Hit({Key::LeftArrow});
    EXPECT_EQ(engine::EventSystem::Current()->Selected()->Name(), "Stage4");
    Hit({Key::LeftArrow, Key::LeftArrow, Key::LeftArrow, Key::Return});
    WaitForScreen("StageDetails");
    EXPECT_EQ(Number(ProfileKeys::RunStageIndex), 0);
}

/// Somebody who only ever presses on.
class StoryMapByKeys : public StoryMapTest, public testing::WithParamInterface<Key>
{};

TEST_P(StoryMapByKeys, GoesOnAtTheNewStageAlsoAfterRewards)
{
    PutDogOnLadder();
    const StoryStage won{0, StagesOf(0) - 2};
    PlayUpTo(won, 5);
    Win(won, 5);
    EnterMap();
    std::set<std::string> pages;
    for (int press = 0; TopScreen() != "StageDetails" && press < 50; ++press)
    {
        pages.insert(TopScreen());
        Hit({GetParam()});
        Step(50);
    }
    EXPECT_THAT(pages, testing::IsSupersetOf({"CompanionNameEntryPopup", "GenericRewardPopup", "WeaponBuildPopup",
                                              "ChapterFinaleUnlocked"}));
    EXPECT_EQ(Number(ProfileKeys::RunStageIndex), won.stage + 1);
}

INSTANTIATE_TEST_SUITE_P(With, StoryMapByKeys, testing::Values(Key::Return, engine::JoystickButton(0, 0)),
                         [](const auto& key) { return key.param == Key::Return ? "Keyboard" : "Gamepad"; });

TEST_F(StoryMapTest, FocusesNoStageForWhoeverUsesTheMouse)
{
    PutDogOnLadder();
    PlayUpTo({0, 2}, 5);
    Win({0, 2}, 2);
    EnterMap();
    Click("CompanionReveal/Buttons/Continue");
    Click("CompanionNameEntryPopup/Content/Panel/Buttons/First");
    ASSERT_TRUE(StepUntil([] { return !Map().IsAnimating(); }));
    Step(20);
    EXPECT_FALSE(engine::EventSystem::Current()->Selected());
}

TEST_F(StoryMapTest, KeysLeadIntoTheChapterBefore)
{
    PlayUpTo({1, 0}, 1);
    OpenMap();
    Hit({Key::UpArrow, Key::DownArrow, Key::LeftArrow});
    ASSERT_EQ(engine::EventSystem::Current()->Selected()->Name(), "Previous");
    Hit({Key::Return});
    WaitForRest();
    Step(20); // the button is gone, and the selection moves to the map
    Hit({Key::Return});
    WaitForScreen("StageDetails");
    EXPECT_EQ(Number(ProfileKeys::UIChapterIndex), 0);
}

TEST_F(StoryMapTest, TheLadderOpensAtTheNextRewardAndShowsTheOneThatIsPressed)
{
    PlayUpTo({0, 3}, 5);
    OpenMap(); // gives the first
    const auto& ladder = Utils::GetUnlocksOrdered(Utils::RewardType::Story);
    const auto way = [&](size_t rung) { return "15/" + std::to_string(ladder[rung].ProgressionCondition->Target); };
    Click("Reward/Ladder");
    WaitForScreen("StoryRewardsLadder");
    EXPECT_EQ(TextOf("Total/Count"), "15");
    EXPECT_EQ(TextOf("Chosen/Way"), way(1));
    Click("Cards/Rung(Clone)[4]");
    EXPECT_EQ(TextOf("Chosen/Way"), way(3));
    Click("Cards/Rung(Clone)[1]");
    EXPECT_EQ(TextOf("Chosen/Yours"), "Already yours");
    Hit({Key::Escape});

    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    Click("Reward/Ladder");
    WaitForScreen("StoryRewardsLadder");
    EXPECT_EQ(TextOf("Total/Count"), "0");
}

} // namespace
