#include "base/Format.h"
#include "game/RunOutcome.h"
#include "game/StoryRun.h"
#include "menus/PlayedStage.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/story/StageSelectScreen.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

#include <set>

using engine::Key;

namespace
{

/// Nothing but clicks and keys reaches the game; the profile is only read.
class LongPlayThrough : public StartedGameTest
{
protected:
    LongPlayThrough() : StartedGameTest({.frame = 1.0f / 30}) { StartMenus(); }

    static int Number(std::string_view key) { return Profile().GetValue(key).ToInt32(); }
    static int Gold() { return Number(ProfileKeys::PremiumCurrency); }
    static int Stars() { return Profile().TotalStoryStageChallengesComplete(); }
    static std::string NodeOf(StoryStage stage)
    {
        return base::Format("Chapter{0:00}/Stage{1}", stage.chapter + 1, stage.stage + 1);
    }

    void StartRun(StoryStage stage)
    {
        Click(NodeOf(stage));
        Click("StageDetails/Next");
        WaitForScreen("PreRunEquip");
        Step(30);
        for (int card = 9; card > 0 && !CanClick("PreRunEquip/Play"); --card)
            if (const std::string path = base::Format("Weapons/Card[{0}]", card); CanClick(path))
            {
                Click(path);
                Step(15);
            }
        Click("PreRunEquip/Play");
        WaitForLevel();
    }
    /// Takes the main button of whatever comes until the map is at rest.
    void GoOnToTheMap()
    {
        for (int wait = 0; TopScreen() != "StageSelect" || StageSelectScreen::Instance->IsAnimating(); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            m_seen.insert(TopScreen());
            if (TopScreen() != "StageSelect")
                Agree();
            Step(15);
            StepUntil([] { return !UI().IsChangingPhase(); });
        }
        Step(30);
    }
    void Win(StoryStage stage)
    {
        const int stars = Stars(), gold = Gold();
        StartRun(stage);
        ASSERT_NO_FATAL_FAILURE(PlayUntilWon(*this));
        WaitForScreen("StageChallengeResults");
        ASSERT_TRUE(StepUntil([] { return CanClick("Next"); }));
        EXPECT_EQ(Gold() - gold, 5 * (Stars() - stars));
        EXPECT_EQ(TextOf("Purse/Amount"), std::to_string(Gold()));
        ASSERT_NO_FATAL_FAILURE(GoOnToTheMap());
    }

    std::set<std::string> m_seen;
};

TEST_F(LongPlayThrough, ANewPlayerComesIntoTheSecondChapterAndFindsAllKept)
{
    Click("Hub/Play");
    ASSERT_NO_FATAL_FAILURE(Win({0, 0}));
    ASSERT_GT(Stars(), 0);
    EXPECT_THAT(TextOf(NodeOf({0, 0}) + "/Stars"), testing::StartsWith(std::to_string(Stars()) + '<'));
    for (int runs = 0; !m_seen.contains("ChapterUnlocked") || !m_seen.contains("WeaponBuildPopup"); ++runs)
    {
        ASSERT_LT(runs, 12) << Stars() << " stars; seen: " << testing::PrintToString(m_seen);
        ASSERT_NO_FATAL_FAILURE(Win(StoryStage::Newest(Profile())));
    }
    const StoryStage newest = StoryStage::Newest(Profile());
    const int stars = Stars(), gold = Gold();
    EXPECT_EQ(newest.chapter, 1);

    StartRun(newest);
    ASSERT_TRUE(StepUntil(IsAskedToRetry) || StepUntil(IsAskedToRetry)) << "whoever does nothing is caught";
    EXPECT_EQ(Number(ProfileKeys::RunResult), RunOutcome::Lost);
    Click("Retry/Second");
    WaitForScreen("StageSelect");
    GoOnToTheMap();

    StartRun(newest);
    Step(60);
    Hit({Key::Escape});
    Click("PauseMenu/Quit");
    Click("PopupGeneralMessage/Second");
    EXPECT_EQ(Number(ProfileKeys::RunResult), RunOutcome::Left);
    WaitForScreen("StageSelect");
    GoOnToTheMap();

    const std::vector<std::string> english = TextsOf("StageSelect");
    Click("Frame/Menu");
    Click("Rows/Language");
    Click("Space/German");
    WaitForScreen("HamburgerMenu");
    Click("HamburgerMenu/Back");
    Step(30);
    const std::vector<std::string> german = TextsOf("StageSelect");
    EXPECT_NE(german, english);

    Restart();
    EXPECT_EQ(StoryStage::Newest(Profile()), newest);
    EXPECT_EQ(Stars(), stars);
    EXPECT_EQ(Gold(), gold);
    m_seen.clear();
    Click("Hub/Play");
    GoOnToTheMap();
    EXPECT_THAT(m_seen, testing::IsSubsetOf({"Hub", "StageSelect"})) << "nothing is announced twice";
    EXPECT_EQ(TextsOf("StageSelect"), german);
    Click(NodeOf(newest));
    Click("StageDetails/Next");
    Click("Weapons/Card[2]"); // the weapon that was won
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

} // namespace
