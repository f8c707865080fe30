/*
 * Plays whole runs with simulated players and checks what is left of them: the outcome and numbers
 * in the profile, the error list and the memory in use. A test enters a level by name and then
 * steps it frame by frame, either itself or through PlayToTheEnd, which takes a callback for the
 * player's part. Where a world has ended, LeaveRun must come before the next EnterRun or Restart.
 * What is read from the profile after Restart shows what has really been kept.
 */
#include "companions/CompanionQueries.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/maths/Random.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "game/RunOutcome.h"
#include "game/StoryRun.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/PlayedRun.h"
#include "support/RandomPlayer.h"
#include "support/ScriptedPlayer.h"
#include "support/Shipped.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <malloc.h>

using testing::IsEmpty;

namespace
{

// A win is not demanded at the first try, since the scripted player may die. What counts is that
// six runs are enough, and that the win outlasts a restart.
TEST_F(PlayedRunTest, BeginnersWinTheFirstStageAndKeepWhatTheyWon)
{
    int tries = 0;
    // Starting with Died only serves to enter the loop. The count goes up after each run, so the
    // check below lets runs 0 to 5 happen and fails on entering a seventh; a win in the sixth ends
    // the loop before that.
    for (End end = End::Died; end != End::Won; ++tries)
    {
        ASSERT_LT(tries, 6) << "the first stage is too hard";
        EnterRun("Level01");
        ScriptedPlayer player;
        end = PlayToTheEnd([&] { player.Play(); });
        ASSERT_NE(end, End::Stuck);
        player.LetGo();
        LeaveRun();
    }
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), RunOutcome::Won);
    // Remembered so that the number after Restart can be compared with this one, whatever the
    // tries added up to.
    const auto kills = Profile().GetValue(ProfileKeys::StatZombiesKilled).ToInt32();
    EXPECT_GE(kills, 15);
    EXPECT_EQ(StoryStage::Newest(Profile()).stage, 1) << "a challenge was met, and the next stage is open";

    Restart();
    EXPECT_EQ(StoryStage::Newest(Profile()).stage, 1);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatZombiesKilled).ToInt32(), kills);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PlayedRunTest, NobodyReachesANewPlayerInTheFirstTwelveSeconds)
{
    EnterRun("Level01");
    // The twelve seconds are measured as a difference, so it does not matter what the level clock
    // shows once EnterRun returns.
    const float start = engine::Time::Level();
    while (World() && engine::Time::Level() - start < 12.0f)
    {
        Step();
        // Read anew after each step, since both the player and the zombies may have moved in it.
        const engine::Vector3 player = World()->m_playerPhysics->Transform().Position();
        for (const GameObjectPoolReference& zombie : GameContext::Instance()->ZombieManager->Zombies())
            ASSERT_GT((zombie.Instance()->Transform().Position() - player).Length(), 2.0f) << player.z;
    }
    // Without this the test would also pass on an empty road, where the loop above has no distance
    // to check.
    EXPECT_FALSE(GameContext::Instance()->ZombieManager->Zombies().empty()) << "but there is somebody to shoot at";
}

TEST_F(PlayedRunTest, WhoeverOnlyRunsDiesInTheFirstStageAndUnlocksNothing)
{
    EnterRun("Level01");
    // The empty callback presses nothing, so the player neither shoots nor steers. Any other end
    // than death fails the test at once.
    ASSERT_EQ(PlayToTheEnd([] {}), End::Died);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), RunOutcome::Lost);
    Click("Retry/Second");
    // The lost world stays until the click has taken effect, so LeaveRun has to wait for World()
    // to become null.
    ASSERT_TRUE(StepUntil([] { return !World(); }));
    LeaveRun();

    Restart();
    EXPECT_EQ(StoryStage::Newest(Profile()).stage, 0);
    // A lost run counts as a run and its distance is kept, although no stage is opened by it.
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatTotalRuns).ToInt32(), 1);
    EXPECT_GT(Profile().GetValue(ProfileKeys::StatDistanceRun).ToInt32(), 20);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PlayedRunTest, SandbagsTripThePlayerUpButDoNotHoldThem)
{
    EnterRun("Level03");
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    // A reference, not a copy: each later call of Position() tells where the player is by then.
    const engine::Transform& player = World()->m_playerPhysics->Transform();
    bool tripped = false;
    // A stumble names the zombie that caused it. Null means that something else did, and only such
    // stumbles count here, so a zombie that happens to be near cannot make the test pass.
    World()->m_playerMovement->OnPlayerStumble.Add(World().get(),
                                                   [&](float, ZombieBehaviour* zombie, int) { tripped |= !zombie; });
    Step(100);
    const auto sandbags =
        AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>("level_environment", "Props/Sandbags");
    // The place is fixed before the sandbags appear, three metres ahead. One second later the
    // player must be more than two metres beyond it, which is over five metres from here; somebody
    // held by the bags would not get that far.
    const engine::Vector3 place = player.Position() + engine::Vector3(0.0f, 0.0f, 3.0f);
    engine::Instantiate(*sandbags, place, engine::Quaternion::Identity());
    Step(50);
    EXPECT_TRUE(tripped);
    EXPECT_GT(player.Position().z, place.z + 2.0f);
}

size_t BytesInUse()
{
    // glibc counts blocks from its arenas in uordblks and large ones, mapped on their own, in
    // hblkhd. Either number alone would miss growth in the other.
    const struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
}

/// Notices a companion that gets stuck, or that the player leaves behind.
class FaithfulCompanion
{
public:
    // Meant to be called once a frame, since it counts frames. Only an unbroken stretch counts:
    // one frame within reach sets the count back to 0, and the check fails from the 250th frame in
    // a row. Frames without a running companion return early and leave the count as it was.
    void Check()
    {
        const auto& object = SteppedGame::World() ? SteppedGame::World()->m_companion : nullptr;
        const auto* companion = object ? object->GetComponentInChildren<CompanionBehaviour>() : nullptr;
        if (!companion || !companion->IsRunning())
            return;
        const engine::Vector3 player = SteppedGame::World()->m_playerPhysics->Transform().Position();
        engine::Vector3 apart = companion->Transform().Position() - player;
        // Only lagging behind counts along the road: 30 metres ahead becomes 0, while 30 behind
        // stays -30 and is too far. Distance to the side and in height counts either way.
        apart.z = std::min(apart.z, 0.0f); // some run far ahead to find things, and wait there
        const bool isAway = apart.Length() > Furthest;
        m_framesAway = isAway ? m_framesAway + 1 : 0;
        EXPECT_LT(m_framesAway, LongestAway) << companion->Definition()->Name();
    }

private:
    static constexpr float Furthest = 25.0f;   // metres
    static constexpr int LongestAway = 5 * 50; // frames

    int m_framesAway = 0;
};

/// Seventeen runs for each of the levels, every second one invincible so that it sees the end. Most have company.
class LongRandomRunTest : public PlayedRunTest, public testing::WithParamInterface<std::string>
{
protected:
    // Handed to EnterRun, which calls it to prepare the profile. The range reaches past the end of
    // the list on purpose: with four companions, a draw of 4 chooses nobody and leaves the
    // profile's entry as it is.
    static void ChooseCompanion()
    {
        const auto companions = Utils::GetCompanionList();
        const auto choice = static_cast<size_t>(engine::Random::Range(0, static_cast<int>(companions.size()) + 1));
        if (choice < companions.size())
            Profile().SetValue(ProfileKeys::RunCompanion, companions[choice]->m_companionIndex);
    }
};

TEST_P(LongRandomRunTest, KeepsTheLogCleanWhateverThePlayerDoes)
{
    // In this level even an invincible player may fail to win, so the check of the outcome below
    // makes an exception for it.
    const bool hasTimeLimit = GetParam() == "ClerksField";
    size_t whileWarmingUp = 0, later = 0;
    for (int run = 0; run < 17; ++run)
    {
        SCOPED_TRACE(run);
        EnterRun(GetParam(), ChooseCompanion);
        // Runs 0, 2, 4 and so on to 16 are invincible, which makes nine of the seventeen; the
        // other eight may end in death.
        const bool isInvincible = run % 2 == 0;
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(isInvincible);
        World()->m_playerMovement->SetDisableFlatWallDeath(isInvincible);
        {
            // These three live in a block of their own, so they are gone before LeaveRun and
            // before the memory is read, and the count of frames away starts at 0 in each run.
            RandomPlayer player;
            FaithfulCompanion companion;
            WayAround wayAround;
            const End end = PlayToTheEnd([&] {
                player.Play();
                companion.Check();
                if (isInvincible)
                    wayAround.Check();
            });
            ASSERT_NE(end, End::Stuck);
            // Whoever is invincible has to win unless the level has a time limit. The others may
            // end in any way but being stuck.
            ASSERT_TRUE(end == End::Won || !isInvincible || hasTimeLimit);
        }
        LeaveRun();
        ASSERT_THAT(m_errors, IsEmpty());
        // The highest reading of runs 0 to 8 is the measure for that of runs 9 to 16, so whatever
        // is loaded once and then kept does not look like growth.
        size_t& most = run <= 8 ? whileWarmingUp : later;
        most = std::max(most, BytesInUse());
    }
    // Five per cent is allowed: if the first nine runs peak at 200 MB, the later ones may reach
    // 210 MB.
    EXPECT_LE(later, whileWarmingUp + whileWarmingUp / 20) << "memory grows from run to run";
}

INSTANTIATE_TEST_SUITE_P(Long, LongRandomRunTest, testing::ValuesIn(ShippedStory()));
INSTANTIATE_TEST_SUITE_P(LongOther, LongRandomRunTest,
                         testing::Values("ClerksField", "Trolley", "Plough", "FireEngine"));

} // namespace
