/*
 * Follows a stage's challenges from progress in the run to the stars, the next stage and the words
 * on the results screen. Progress is given to the challenges directly, and RunCompleted ends the
 * run as if the player had arrived. Chapters, stages and challenges are counted from zero in code,
 * while levels and rows on the screen start at one.
 */
#include "engine/controls/Aim.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"
#include "support/StartedRun.h"
#include "ui/UIScreen.h"

namespace
{

using StageChallengeTest = StartedRunTest;

TEST_F(StageChallengeTest, AStarOpensTheNextStage)
{
    StartMenus();
    EnterRun("Level01");
    const auto game = GameContext::Instance();

    const auto& challenges = game->WorldManager->m_challengeManager->CurrentChallenges();
    ASSERT_EQ(challenges.size(), 5u);
    // The whole number of repetitions in one go, so this challenge is met however many it asks
    // for.
    challenges[0]->IncrementProgress(challenges[0]->ChallengeDefinition().m_repetitions);
    game->GameModeManager->RunCompleted();
    EXPECT_TRUE(game->PlayerProfile->ChapterProgress()[0].IsChallengeComplete(0, 0, false));
    EXPECT_EQ(StoryStage::Newest(*game->PlayerProfile).stage, 1);
}

TEST_F(StageChallengeTest, ThePlayerIsToldWhyNoNextStageComes)
{
    StartMenus();
    EnterRun("Level02", [] {
        // Puts the player in the second stage with the first one done and the star for arriving
        // already won, so this run brings no new star.
        Profile().ChapterProgress()[0].SetHighestStageCompleted(0);
        Profile().ChapterProgress()[0].SetChallengeComplete(1, 0, false); // or arriving would be star enough
        HandOverStoryRun(Profile(), {0, 1});
    });
    // The second challenge gets one step, which the results must show in row 2.
    World()->m_challengeManager->CurrentChallenges()[1]->IncrementProgress(1);
    GameContext::Instance()->GameModeManager->RunCompleted();
    WaitForScreen("StageChallengeResults");
    // Four seconds, in which the results screen may finish filling its rows.
    Step(200);
    EXPECT_EQ(TextOf("NoStar"), "A star opens the next stage");
    EXPECT_NE(TextOf("Row2/Progress").find(">1<"), std::string::npos);
}

TEST_F(StageChallengeTest, ManySlowKillsWinNoStarForQuickOnes)
{
    StartMenus();
    EnterRun("Level04");
    StandStill();
    const auto& quick = World()->m_challengeManager->CurrentChallenges()[4];
    ASSERT_EQ(quick->ChallengeDefinition().m_rangeSeconds, 5.0f);
    // Twelve kills, two seconds apart. At each one, those 0, 2 and 4 seconds old lie within the
    // five seconds and the one 6 seconds old does not, so the count stays at 3 of 5.
    for (int kill = 0; kill < 12; ++kill)
    {
        quick->IncrementProgress(1);
        Step(100); // two seconds
    }
    Hit({engine::Key::Escape});
    EXPECT_EQ(TextOf("PauseMenu/Row5/Progress"), "3/5");
    // Closes the pause menu again, so that the run goes on before it is completed.
    Hit({engine::Key::Escape});
    GameContext::Instance()->GameModeManager->RunCompleted();
    WaitForScreen("StageChallengeResults");
    Step(400);
    EXPECT_NE(TextOf("Row5/Progress").find(">3<"), std::string::npos) << TextOf("Row5/Progress");
    EXPECT_FALSE(engine::FindAllByPath("Row5/Star").at(0)->ActiveInHierarchy());
}

TEST_F(StageChallengeTest, NobodyPromisesAStageAfterTheLast)
{
    StartMenus();
    // Wins the stages before the last, so the run in Level24 has none after it. The hint about a
    // star must then stay hidden, although no challenge was advanced.
    MenuTour::WinStages(23, 1);
    EnterRun("Level24");
    GameContext::Instance()->GameModeManager->RunCompleted();
    WaitForScreen("StageChallengeResults");
    EXPECT_EQ(TextOf("Title/Number"), "24.");
    EXPECT_FALSE(engine::FindAllByPath("NoStar/Words").at(0)->ActiveInHierarchy());
}

} // namespace
