/*
 * Runs a real ChallengeManager against a hand-built profile, level and HUD. A test first writes
 * the run's keys into the profile and calls Init through BeginStage or BeginDay, because Init
 * picks the challenges from them. It then moves progress by hand, ends the run by raising the
 * completed or the death event, and reads back profile keys, chapter progress and gold. Changes to
 * the level or to definitions must therefore come before Init.
 */
#include "content/challenges/ChallengeRewardDefinition.h"
#include "engine/animation/Animator.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/dying/PlayerDeath.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "support/Fields.h"
#include "support/GameFixture.h"
#include "ui/hud/UIHUD.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using namespace ProfileKeys;
using testing::ElementsAre;

namespace
{

/// Challenges 10 to 14 of a stage, and a day with goals of 10, 20 and 30 kills.
class ChallengeManagerTest : public GameTest
{
protected:
    ChallengeManagerTest()
    {
        // Day 4 is the one BeginDay chooses. It has three goals but two prizes, so the last goal
        // pays nothing.
        SetDays(R"({"m_definitions": [{"m_Index": 4,
            "m_goalData": [{"m_repetitions": 10}, {"m_repetitions": 20}, {"m_repetitions": 30}],
            "m_completionPrizes": [{"m_type": "PremiumCurrency", "m_quantity": 1},
                                   {"m_type": "PremiumCurrency", "m_quantity": 5}]}]})");
        AddPart<CurrencyHandler>("CurrencyHandler");
        MakeProfile();
        m_game->ZombieManager = AddSleeping<ZombieManager>();
        auto* world = AddSleeping<WorldManager>();
        m_game->WorldManager = world;
        world->m_levelDefinitionHeader = &m_level;
        // Slot n of the level holds challenge 10 + n, and each wants 5 repetitions.
        m_level.m_challenges = {10, 11, 12, 13, 14};
        for (int index = 10; index < 15; ++index)
        {
            ChallengeDefinition definition;
            definition.m_index = index;
            definition.m_repetitions = 5;
            m_definitions.m_challenges.push_back(definition);
        }
        // Stage tests expect the regular 3 for a star, so two stars make 6.
        m_rewards.m_stageRewards = {{.RegularGoldReward = 3, .EliteGoldReward = 7}};

        m_display = AddSleeping<UIHUD>();
        m_display->SetPreventGoalCompleteAnimations(true);
        SetField(*m_display, "m_dailyChallengesAnimator",
                 engine::Ref<engine::Animator>(AddSleeping<engine::Animator>()));
        m_manager = AddSleeping<ChallengeManager>();
        m_run = AddSleeping<GameModeManager>();
        m_death = AddSleeping<PlayerDeath>();
        Wire<ChallengeDefinitions>("m_challengeDefinitions", &m_definitions);
        Wire<ChallengeRewardDefinition>("m_challengeRewardDefinition", &m_rewards);
        Wire<UIHUD>("m_hud", m_display.get());
        Wire<GameModeManager>("m_gameModeManager", m_run.get());
        Wire<PlayerDeath>("m_playerDeath", m_death.get());
        Wire<PlayerStats>("m_playerStats", AddSleeping<PlayerStats>());
    }

    // Deactivates the object before the component is added, so that the component does not start
    // by itself and a test decides what runs.
    template <typename Part>
    static Part* AddSleeping()
    {
        SceneObject* object = SceneObject::Create("Part");
        object->SetActive(false);
        return object->AddComponent<Part>();
    }
    template <typename Part>
    void Wire(std::string_view field, Part* part)
    {
        SetField(*m_manager, field, engine::Ref<Part>(part));
    }

    // Leaves CurrentMode as the new profile has it; only BeginDay sets it. The stage goes under
    // both keys with the same number.
    void BeginStage(int stage)
    {
        Set(RunChapterIndex, 0);
        Set(RunStageChapterIndex, stage);
        Set(RunStageIndex, stage);
        m_manager->Init();
    }
    // goalsReached goals count as done already, so with 1 the list begins at the second goal, 20
    // kills.
    void BeginDay(int goalsReached)
    {
        Set(CurrentMode, static_cast<int>(GameMode::Daily));
        Set(RunDailyModeIndex, 4);
        Set(DailyModeProgress, goalsReached);
        m_manager->Init();
    }
    // The slot must hold a challenge: at() checks the range, but a slot whose challenge was done
    // before is null.
    Challenge& At(size_t slot) { return *m_manager->CurrentChallenges().at(slot); }
    void Die() { m_death->OnPlayerDeath.Raise(PlayerDeath::PlayerDeathType::FlatWall, nullptr); }

    void Set(std::string_view key, Value value) { m_game->PlayerProfile->SetValue(key, value); }
    int Get(std::string_view key) { return m_game->PlayerProfile->GetValue(key).ToInt32(); }
    int Gold() { return m_game->CurrencyHandler->Get(CurrencyType::Premium); }
    ChapterProgress& FirstChapter() { return m_game->PlayerProfile->ChapterProgress()[0]; }

    // The world and the manager point at these three, so a test can alter them in place before
    // Init.
    LevelDefinitionHeader m_level;
    ChallengeDefinitions m_definitions;
    ChallengeRewardDefinition m_rewards;
    engine::Ref<UIHUD> m_display;
    engine::Ref<ChallengeManager> m_manager;
    engine::Ref<GameModeManager> m_run;
    engine::Ref<PlayerDeath> m_death;
};

TEST_F(ChallengeManagerTest, LeavesOutWhatWasDone)
{
    FirstChapter().SetChallengeComplete(2, 0, false);
    FirstChapter().SetChallengeComplete(2, 3, false);
    m_level.m_challenges[2] = 99;
    BeginStage(2);
    std::vector<int> indices;
    for (const auto& challenge : m_manager->CurrentChallenges())
        indices.push_back(challenge ? challenge->ChallengeDefinition().m_index : -1);
    // The two done slots stay as null, while the unknown 99 gets no place at all. Five entries
    // thus become four, and challenge 14 moves from slot 4 to place 3.
    EXPECT_THAT(indices, ElementsAre(-1, 11, -1, 14));
    EXPECT_THAT(m_errors, ElementsAre("Challenge with index: 99 not found"));
    // These keys go by the slot in the level, not by the shortened list.
    for (int slot = 0; slot < 5; ++slot)
        EXPECT_EQ(Get(RunChallengePrevComplete(slot)), slot == 0 || slot == 3) << slot;
}

TEST_F(ChallengeManagerTest, GivesStarsForARunThatWasWon)
{
    BeginStage(2);
    const int gold = Gold();
    At(1).IncrementProgress(5);
    At(2).IncrementProgress(5);
    // Completes it a second time; the 2 beyond the target of 5 are dropped and progress ends at 0.
    At(2).IncrementProgress(7);
    At(3).IncrementProgress(4);
    EXPECT_EQ(m_manager->GetNumOfChallengesComplete(), 2) << "also the one that is complete twice";
    std::vector<int> stages;
    // The event is static and the lambda refers to a local, so the subscription is held in a local
    // too and must not outlast the test.
    const auto listening =
        ChallengeManager::OnStageChallengeCompleted.Add([&](int stage, bool) { stages.push_back(stage); });

    m_run->OnRunCompleted.Raise();
    Die(); // changes nothing any more
    for (const auto& [slot, completions, progress] : {std::tuple(0, 0, 0), {1, 1, 0}, {2, 2, 0}, {3, 0, 4}})
    {
        EXPECT_EQ(Get(RunChallengeComplete(slot)), completions) << slot;
        EXPECT_EQ(Get(RunChallengeProgress(slot)), progress) << slot;
        EXPECT_EQ(Get(RunChallengeTarget(slot)), 5) << slot;
        EXPECT_EQ(FirstChapter().IsChallengeComplete(2, slot, false), completions > 0) << slot;
    }
    // Slot 2 was completed twice but is announced and paid once: two stars of 3 gold are 6.
    EXPECT_THAT(stages, ElementsAre(2, 2));
    EXPECT_EQ(Gold(), gold + 6);
    EXPECT_EQ(Get(RunGoldEarnt), 6);
}

TEST_F(ChallengeManagerTest, GivesNoStarsForALostRun)
{
    BeginStage(2);
    At(1).IncrementProgress(5);
    At(2).IncrementProgress(3);
    // The death comes first and settles the run, so the completion raised after it gives no stars.
    // Progress is still written.
    Die();
    m_run->OnRunCompleted.Raise();
    EXPECT_EQ(Get(RunChallengeComplete(1)), 0);
    EXPECT_EQ(Get(RunChallengeProgress(2)), 3);
    EXPECT_EQ(FirstChapter().GetNumChallengesComplete(true), 0);
    EXPECT_EQ(Get(RunGoldEarnt), 0);
}

TEST_F(ChallengeManagerTest, CountsDailyGoalsOfLostRunsToo)
{
    BeginDay(1);
    ASSERT_EQ(m_manager->CurrentChallenges().size(), 2u);
    EXPECT_EQ(m_display->TargetKillCount(), 20);
    // Taken before the goal is reached, so the difference is the prize alone.
    const int gold = Gold();
    At(0).IncrementProgress(20);
    EXPECT_EQ(m_display->TargetKillCount(), 30);
    Die();
    EXPECT_EQ(Get(DailyModeProgress), 2);
    EXPECT_EQ(Get(DailyModeGoalsEarned), 1);
    EXPECT_EQ(Get(DailyModeWeeklyFinishedTotal), 1) << "a skin counts them";
    EXPECT_EQ(Get(RunChallengeComplete(0)), 1) << "its place on the list, not the number of the goal";
    // The prize goes by the number of the goal in the day: it is 5, where place 0 of the list
    // would have given 1.
    EXPECT_EQ(Gold(), gold + 5) << "the second prize";
}

TEST_F(ChallengeManagerTest, FindsAChallengeCompleteThatAsksForNothing)
{
    // Entry 1 is challenge 11, which lands in slot 1. Its target of 0 is met as soon as Init has
    // run.
    m_definitions.m_challenges[1].m_repetitions = 0;
    BeginStage(2);
    EXPECT_EQ(At(0).Completions(), 0);
    EXPECT_EQ(At(1).Completions(), 1);
}

TEST_F(ChallengeManagerTest, LetsDevelopersTakeStars)
{
    BeginStage(2);
    m_manager->DebugCompleteChallenge(3);
    EXPECT_EQ(FirstChapter().GetNumChallengesComplete(true), 1);
    EXPECT_EQ(Get(RunChallengeComplete(3)), 1);
    EXPECT_FALSE(m_manager->CurrentChallenges()[3]);
    // With -1 the four stars still open are taken at once, and no run has to end for it.
    m_manager->DebugCompleteChallenge(-1);
    EXPECT_EQ(FirstChapter().GetNumChallengesComplete(true), 5);
}

TEST_F(ChallengeManagerTest, LetsDevelopersReachTheNextGoal)
{
    BeginDay(0);
    At(0).IncrementProgress(10);
    // The first goal is reached already, so the call completes the one after it, although 0 is
    // passed.
    m_manager->DebugCompleteChallenge(0);
    EXPECT_EQ(At(1).Completions(), 1);
    EXPECT_EQ(At(2).Completions(), 0);
    EXPECT_EQ(m_display->TargetKillCount(), 30);
}

TEST_F(ChallengeManagerTest, CountsGoalsWithoutAPrize)
{
    BeginDay(2);
    const int gold = Gold();
    At(0).IncrementProgress(30);
    // With no goal left the display shows 0.
    EXPECT_EQ(m_display->TargetKillCount(), 0);
    m_run->OnRunCompleted.Raise();
    EXPECT_EQ(Get(DailyModeProgress), 3);
    EXPECT_EQ(Gold(), gold);

    // Progress is now 3 of 3, so a new Init finds no goal to offer.
    m_manager->Init();
    EXPECT_TRUE(m_manager->CurrentChallenges().empty()) << "nothing is left for today";
}

} // namespace
