#include "game/GameModeManager.h"
#include "game/GameTimer.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "presentation/cutscenes/CutsceneType.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "support/GameFixture.h"

#include <gmock/gmock.h>

using namespace ProfileKeys;
using testing::ElementsAre;

namespace
{

/// A run without a world: the player is where the test puts them.
class GameModeTest : public GameTest
{
protected:
    GameModeTest()
    {
        MakeProfile();
        m_game->SurvivalEventManager = AddPart<SurvivalEventManager>("Events");
        m_game->WorldManager = AddPart<WorldManager>("World");
        m_game->GachaManager = AddPart<GachaManager>("Crates");
        Set(RunChapterIndex, 0);
        Set(RunPlayingNewestLevel, true);
    }

    GameModeManager& StartRun()
    {
        m_player = engine::SceneObject::Create("Player");
        auto* run = AddPart<GameModeManager>("Run");
        run->m_playerPhysics = m_player;
        run->m_playerCollisionHandler = m_player->AddComponent<PlayerCollisionHandler>();
        Step();
        run->Init(500, 10);
        return *run;
    }
    void MovePlayer(float z)
    {
        m_player->Transform().SetPosition({0, 0, z});
        Step();
    }
    template <typename T>
    void Set(std::string_view key, T value)
    {
        m_game->PlayerProfile->SetValue(key, value);
    }
    Value Get(std::string_view key) { return m_game->PlayerProfile->GetValue(key); }
    ChapterProgress& FirstChapter() { return m_game->PlayerProfile->ChapterProgress()[0]; }

    engine::Ref<engine::SceneObject> m_player;
};

TEST_F(GameModeTest, EndsWhenThePlayerReachesTheTarget)
{
    GameModeManager& run = StartRun();
    int ends = 0;
    run.OnRunCompleted.Add(&run, [&] {
        ++ends;
        EXPECT_EQ(Get(RunResult).ToInt32(), 0);
        EXPECT_EQ(FirstChapter().HighestStageCompleted(), -1) << "nothing is unlocked yet";
    });
    Set(RunChallengeComplete(3), 1);
    for (const auto& [z, remaining] : {std::pair(-20.0f, 500.0f), {30.0f, 470.0f}, {499.9f, 0.1f}})
    {
        MovePlayer(z);
        EXPECT_NEAR(run.GetRemainingRunDistance(), remaining, 0.01f);
        EXPECT_NEAR(run.GetDistanceAlongRun(), z - 10.0f, 0.01f);
    }
    EXPECT_EQ(ends, 0);
    MovePlayer(500);
    MovePlayer(520);
    run.RunCompleted();
    run.PlayerRanOutOfTime();
    EXPECT_EQ(ends, 1) << "a run ends once";
    EXPECT_EQ(Get(RunResult).ToInt32(), 0);
    EXPECT_EQ(run.GetRemainingRunDistance(), 0.0f);
    EXPECT_EQ(FirstChapter().HighestStageCompleted(), 0);
    EXPECT_TRUE(Get(UIStageUnlocked).ToBoolean());
    EXPECT_EQ(Stored(HighestStageCompleted(0)).ToInt32(), 0) << "it is saved at once";
}

TEST_F(GameModeTest, UnlocksNothingWithoutAStarOrOnOldStages)
{
    StartRun().RunCompleted();
    EXPECT_EQ(FirstChapter().HighestStageCompleted(), -1);
    Set(RunChallengeComplete(0), 1);
    Set(RunPlayingNewestLevel, false);
    StartRun().RunCompleted();
    EXPECT_EQ(FirstChapter().HighestStageCompleted(), -1);
    EXPECT_FALSE(Get(UIStageUnlocked).ToBoolean());
}

TEST_F(GameModeTest, TellsWhenAChapterNearsItsEnd)
{
    std::vector<std::string> told;
    engine::SceneObject* listener = engine::SceneObject::Create("Listener");
    auto* owner = listener->AddComponent<PlayerCollisionHandler>();
    GameModeManager::OnPreFinalCompleted.Add(owner, [&](int) { told.push_back("one is left"); });
    GameModeManager::OnFinalCompleted.Add(owner, [&](int) { told.push_back("none is left"); });
    GameModeManager::OnStageComplete.Add(owner, [&](int, int stage) { told.push_back(std::to_string(stage)); });
    Set(RunChallengeComplete(0), 1);
    FirstChapter().SetHighestStageCompleted(6);
    StartRun().RunCompleted();
    StartRun().RunCompleted();
    EXPECT_EQ(Get(UIChapterCompleted).ToInt32(), -1);
    StartRun().RunCompleted();
    EXPECT_THAT(told, ElementsAre("7", "one is left", "8", "none is left", "9"));
    EXPECT_EQ(Get(UIChapterCompleted).ToInt32(), 1);
}

TEST_F(GameModeTest, SparesThePlayerInCutscenesAndRemembersTheStage)
{
    GameModeManager& run = StartRun();
    const PlayerCollisionHandler& player = *run.m_playerCollisionHandler;
    for (const auto& [before, stage, after] :
         {std::tuple("", 5, "5"), {"1;2;3;4", 5, "2;3;4;5"}, {"1;2;3;4", 3, "1;2;4;3"}})
    {
        Set(LastStoryStagesPlayed, before);
        Set(RunStageIndex, stage);
        StaticGameEventHub::InvokeCutsceneStarted(CutsceneType::Intro);
        EXPECT_TRUE(player.Invincible());
        StaticGameEventHub::InvokeIntroCutsceneFinished();
        EXPECT_FALSE(player.Invincible());
        EXPECT_EQ(Get(LastStoryStagesPlayed).ToString(), after);
    }
}

TEST_F(GameModeTest, LetsTheProfileWriteAgain)
{
    m_game->PlayerProfile->PauseProfileWrites(true);
    Set(RunStageChapterIndex, 4);
    StartRun();
    EXPECT_FALSE(m_game->PlayerProfile->ProfileWritesPaused());
    EXPECT_EQ(Get(RunPrevStageChapterIndex).ToInt32(), 4);
}

TEST(GameTimerTest, CallsOnceInEachPeriodWhileItRuns)
{
    GameTimer timer(1.0f);
    int calls = 0;
    timer.OnTimerElapsed = [&] { ++calls; };
    timer.Update(5.0f);
    timer.Start();
    timer.Update(0.6f);
    EXPECT_EQ(calls, 0);
    timer.Update(0.6f);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(timer.TimeLeft(), 1.0f);
}

} // namespace
