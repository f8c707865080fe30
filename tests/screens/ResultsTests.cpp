/*
 * Ends a run with figures written straight into the profile and watches the results screen turn
 * them into rows, stars, gold and experience bars. The fixture starts the menus and enters a run;
 * the tests then advance the screen in steps, so that they can look at it in the midst of counting
 * as well as at the end. The first page counts the challenges and pays for them, the second shows
 * what the weapon and the companion have learnt, and the loot bags follow.
 */
#include "companions/CompanionQueries.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Slider.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/menu/results/StageChallengeResultsScreen.h"
#include "support/StartedGame.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace
{

// Figures have to be booked before ShowResults is called, since the tests expect the screen to
// start from them.
class ResultsTest : public StartedGameTest
{
protected:
    static constexpr int Shotgun = 13;

    void SetUp() override
    {
        StartMenus();
        EnterRun("Level01");
    }
    // Makes a test fail even when its own checks passed, if errors were gathered on the way.
    void TearDown() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    // Progress counts on top of the completions: Book(0, 1, 2, 4) is a challenge met once with 2
    // of the next 4 done, so its row ends at 1 * 4 + 2 = 6.
    static void Book(int slot, int completions, int progress, int target)
    {
        Profile().SetValue(ProfileKeys::RunChallengeComplete(slot), completions);
        Profile().SetValue(ProfileKeys::RunChallengeProgress(slot), progress);
        Profile().SetValue(ProfileKeys::RunChallengeTarget(slot), target);
    }
    // The balance already contains the earnings. Pay(20, 1310) makes the purse start at 1,290 and
    // climb to 1,310.
    static void Pay(int earned, int balance)
    {
        Profile().SetValue(ProfileKeys::RunGoldEarnt, earned);
        Profile().SetValue(ProfileKeys::PremiumCurrency, balance);
    }
    void ShowResults()
    {
        UI().Trigger("ExitGameWin");
        WaitForScreen("StageChallengeResults");
    }
    /// With the shotgun so far on its way, in tenths.
    void ShowExperience(int before, int after)
    {
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Shotgun01"));
        Profile().SetValue(ProfileKeys::WeaponLevel(Shotgun), 0);
        const int target = Utils::GetWeaponTarget(*Utils::GetWeaponDefinition(Shotgun), true);
        // The statistic holds all kills, those of the run included. For 5 and 8 it gets eight
        // tenths of the target and the run gets three, which leaves five tenths as the bar's
        // start. The divisions round down, hence the tolerance of 0.02 in the tests.
        Profile().SetValue(ProfileKeys::StatZombiesKilledBy(Shotgun), target * after / 10);
        Profile().SetValue(ProfileKeys::RunZombiesKilledByWeapon(0), target * (after - before) / 10);
        ShowResults();
        // Skip brings up Next without waiting for the count, and Next turns to the experience
        // page.
        Click("Skip");
        Click("Next");
    }

    // The result of FindChild is dereferenced at once, so the path must exist even where a test
    // expects the part to be hidden.
    static engine::SceneObject& Part(const std::string& path)
    {
        return *UI().CurrentScreen()->GetObject()->FindChild("Content/" + path);
    }
    static bool Shows(const std::string& path) { return Part(path).ActiveInHierarchy(); }
    static bool CardShows(const std::string& path) { return Shows("Experience/Weapon1/" + path); }
    // The card can show its way on either of two sliders. This reads Bar while it is visible and
    // LastBar otherwise, so a test need not know which one is in use.
    static float Bar()
    {
        const std::string bar = CardShows("Way/Bar") ? "Bar" : "LastBar";
        return Part("Experience/Weapon1/Way/" + bar).GetComponent<engine::Slider>()->Value();
    }
};

TEST_F(ResultsTest, CountsRowByRowAndThenPaysInShares)
{
    Book(0, 1, 2, 4);
    Book(1, 1, 0, 4);
    Profile().SetValue(ProfileKeys::RunChallengePrevComplete(1), true);
    Book(2, 0, 3, 8);
    Book(3, 1, 0, 1);
    Book(4, 0, 3, 0); // must not count for ever
    // Rows 1 and 4 are newly met, while row 2 had its star before and earns nothing. The 20 gold
    // therefore arrives in two shares of 10.
    Pay(20, 1310);
    std::vector<std::pair<int, int>> told;
    // Added before the screen opens, because the single message, stage 0 with 5 rows, has been
    // sent by the time ShowResults returns.
    const auto listening = StageChallengeResultsScreen::OnChallengesUpdated.Add(
        [&](int stage, int rows) { told.emplace_back(stage, rows); });
    ShowResults();
    EXPECT_THAT(told, testing::ElementsAre(std::pair(0, 5)));
    EXPECT_EQ(TextOf("Title/Number"), "1.");
    EXPECT_FALSE(Shows("Challenges/Row1/Star"));
    EXPECT_TRUE(Shows("Challenges/Row2/Star"));
    EXPECT_FALSE(Shows("Challenges/Row2/Gold"));

    // Stops at the moment of the first star: row 1 has reached its target of 4 but not yet its
    // final 6, and row 3 still waits at 0. This shows that the rows count in turn.
    ASSERT_TRUE(StepUntil([] { return Shows("Challenges/Row1/Star"); }));
    EXPECT_THAT(TextOf("Row1/Progress"), testing::HasSubstr(">4<"));
    EXPECT_THAT(TextOf("Row3/Progress"), testing::HasSubstr(">0<"));

    std::vector<std::string> purse{TextOf("Purse/Amount")};
    // The condition also does the recording: it notes the purse whenever its text differs from the
    // last one, so every amount is listed once and in order.
    ASSERT_TRUE(StepUntil([&] {
        if (TextOf("Purse/Amount") != purse.back())
            purse.push_back(TextOf("Purse/Amount"));
        return Shows("Next");
    }));
    EXPECT_THAT(purse, testing::ElementsAre("1,290", "1,300", "1,310"));
    EXPECT_THAT(TextOf("Row1/Progress"), testing::HasSubstr(">6<"));
    EXPECT_THAT(TextOf("Row3/Progress"), testing::HasSubstr(">3<"));
    EXPECT_FALSE(Shows("Challenges/Row3/Star"));
    EXPECT_TRUE(Shows("Challenges/Row4/Star"));
    EXPECT_FALSE(Shows("Skip"));
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 1310);
}

TEST_F(ResultsTest, AStarThatLandsShakesTheList)
{
    Book(0, 1, 0, 4);
    ShowResults();
    ASSERT_TRUE(StepUntil([] { return Shows("Challenges/Row1/Star"); }));
    const auto height = [] { return Part("Challenges").Transform().LocalPosition().y; };
    // Taken when the star appears, before its impact moves the list; the later checks need the
    // undisturbed height.
    const float rest = height();
    EXPECT_TRUE(StepUntil([&] { return height() < rest - 2.0f; }));
    Step(30);
    EXPECT_NEAR(height(), rest, 0.1f);
}

TEST_F(ResultsTest, SkippingOffersTheWayOnWhileTheRowsCountOn)
{
    Book(0, 1, 0, 4);
    Pay(10, 50);
    ShowResults();
    ClickWith(Pointer::Finger);
    Click("Skip");
    EXPECT_TRUE(Shows("Next"));
    // The purse jumps to the full balance on Skip, although the row that earned the gold may not
    // have its star yet.
    EXPECT_EQ(TextOf("Purse/Amount"), "50");
    EXPECT_TRUE(StepUntil([] { return Shows("Challenges/Row1/Star"); }));
}

TEST_F(ResultsTest, KeysAloneLeadThroughBothPagesAndABagToTheMap)
{
    ShowResults();
    Step(40);
    // Down and Return together press Skip. From here on Return alone has to do, so the focus must
    // move to the next button by itself.
    Hit({engine::Key::DownArrow, engine::Key::Return});
    EXPECT_TRUE(Shows("Next"));
    Hit({engine::Key::Return});
    EXPECT_TRUE(Shows("Experience"));
    EXPECT_FALSE(Shows("Challenges"));
    Hit({engine::Key::Escape});
    WaitForScreen("LootBags");
    Step(30);
    Hit({engine::Key::Return});
    ASSERT_TRUE(StepUntil([] { return CanClick("LootBags/Choice/Done"); }));
    Hit({engine::Key::Return});
    WaitForScreen("StageSelect");
}

TEST_F(ResultsTest, BackTurnsThePageInTheMidstOfCounting)
{
    Book(0, 2, 0, 4);
    Pay(10, 50);
    ShowResults();
    // Two completions of 4 give row 1 a count of 8, which is still going on when Escape comes.
    // Turning the page must then settle the purse at 50.
    Step(40);
    Hit({engine::Key::Escape});
    EXPECT_TRUE(Shows("Experience"));
    ASSERT_TRUE(StepUntil([] { return Shows("Next"); }));
    EXPECT_EQ(TextOf("Purse/Amount"), "50");
}

TEST_F(ResultsTest, ABarFillsByTheKillsOfTheRun)
{
    ShowExperience(5, 8);
    EXPECT_NEAR(Bar(), 0.5f, 0.02f);
    // The gain stays hidden until the bar has filled up to its new place.
    EXPECT_FALSE(CardShows("Gain"));
    EXPECT_FALSE(Shows("Experience/Companion"));
    Step(150);
    EXPECT_NEAR(Bar(), 0.8f, 0.02f);
    EXPECT_TRUE(CardShows("Gain"));
    EXPECT_FALSE(CardShows("Ready"));
}

TEST_F(ResultsTest, TheUpgradeIsAnnouncedWhenTheBarGetsFull)
{
    ShowExperience(9, 12);
    EXPECT_NEAR(Bar(), 0.9f, 0.02f);
    EXPECT_FALSE(CardShows("Ready"));
    ASSERT_TRUE(StepUntil([] { return Bar() > 0.95f; }));
    EXPECT_FALSE(CardShows("Ready"));
    Step(50);
    // The kills come to twelve tenths of the target, yet the bar ends at exactly 1. Ready was
    // still hidden above 0.95, so it waits for the full bar and not for the figures.
    EXPECT_EQ(Bar(), 1.0f);
    EXPECT_TRUE(CardShows("Ready"));
    EXPECT_TRUE(CardShows("Way/Full"));
}

TEST_F(ResultsTest, WhatWasFullBeforeSaysSoAtOnce)
{
    // Eleven tenths before the run means that the bar was already full. There is no filling to
    // wait for, so both notes are expected without further steps.
    ShowExperience(11, 13);
    EXPECT_TRUE(CardShows("Ready"));
    EXPECT_TRUE(CardShows("Gain"));
}

TEST_F(ResultsTest, WhatIsLentOrAtItsBestLearnsNothing)
{
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(0), Shotgun);
    Profile().SetValue(ProfileKeys::RunCompanion, 0);
    Profile().SetValue(ProfileKeys::UISelectedCompanion, 0);
    Profile().SetValue(ProfileKeys::RunZombiesKilledByDog, 4);
    // Raises the level until the query calls it the highest. The first pass runs unconditionally,
    // so that the query judges a level written here and not whatever the profile held.
    for (int level = 0; level == 0 || !Utils::IsCompanionLevelMax(*Utils::GetCompanionDefinition(0)); ++level)
        Profile().SetValue(ProfileKeys::CompanionLevel(0), level);
    ShowExperience(5, 8);
    Step(150);
    EXPECT_TRUE(CardShows("Lent"));
    EXPECT_FALSE(CardShows("Gain"));
    EXPECT_FALSE(CardShows("Way"));
    EXPECT_THAT(TextOf("Companion/TopLevel"), testing::ContainsRegex("Level [0-9]+, the highest"));
    EXPECT_FALSE(Shows("Experience/Companion/Gain"));
}

TEST_F(ResultsTest, ALentDogThatNobodyOwnsHasNoLevel)
{
    constexpr int ChurchGrim = 13;
    for (const std::string_view key :
         {ProfileKeys::RunCompanion, ProfileKeys::UISelectedCompanion, ProfileKeys::RunCompanionSlotForced})
        Profile().SetValue(key, ChurchGrim);
    ShowExperience(5, 8);
    // ElementsAre allows no further text, so a level or a gain on this card would fail the test.
    EXPECT_THAT(TextsOf("Experience/Companion"), testing::ElementsAre("Church Grim", "On loan for this run"));
}

} // namespace
