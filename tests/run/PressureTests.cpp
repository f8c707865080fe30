/*
 * Checks how a run's intensity follows what happens on the road, and how repeated losses make a
 * stage easier. The tests raise the game's own events, such as a death or an escape, and then read
 * what the managers made of them, so nobody has to play a run to its end. Intensity needs time to
 * pass between cause and check, while the losses are read directly after the events.
 */
#include "game/GameModeManager.h"
#include "game/LevelAdaptiveDifficultyManager.h"
#include "game/RunIntensityManager.h"
#include "online/RemoteKeyValueConfig.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "zombies/ZombieFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{

/// What a run asks of the player, and how it notices.
class PressureTest : public ZombieTest
{
protected:
    static GameContext& Game() { return *GameContext::Instance(); }
    // Null as long as no relief is given, so callers have to check before they read a multiplier.
    static const DifficultyDefinition* Relief()
    {
        return Game().WorldManager->m_levelAdaptiveDifficultyManager->GetCurrentDifficultyModification();
    }
    static int Losses() { return Game().PlayerProfile->GetValue(ProfileKeys::AdaptiveDifficultyLosses).ToInt32(); }
    // Raises the death event several times within one run. Null stands for the missing zombie,
    // which suits the default of running into a wall.
    static void Lose(int times, PlayerDeath::PlayerDeathType type = PlayerDeath::PlayerDeathType::FlatWall)
    {
        for (int death = 0; death < times; ++death)
            Game().PlayerDeath->OnPlayerDeath.Raise(type, nullptr);
    }
};

TEST_F(PressureTest, RisesWithZombiesEscapesAndTheEndOfTheRoad)
{
    RunIntensityManager& intensity = *Game().RunIntensityManager;
    std::vector<RunIntensity> heard;
    // Keeps each new value in order, so the last check also catches a change that came and went
    // during a wait.
    intensity.OnRunIntensityChanged.Add(&intensity, [&](RunIntensity, RunIntensity to) { heard.push_back(to); });
    Wait(1.0f);
    EXPECT_EQ(intensity.RunIntensity(), RunIntensity::Low);

    for (int zombie = 0; zombie < 10; ++zombie)
        Spawn(10.0f, {}, static_cast<float>(zombie)); // they hear the player, but are slow
    Wait(3.0f);
    EXPECT_EQ(intensity.RunIntensity(), RunIntensity::Medium);
    Game().PlayerLastChance->OnZombieShankEscape.Raise(nullptr, 1);
    Step();
    EXPECT_EQ(intensity.RunIntensity(), RunIntensity::High);

    // With the zombies gone, ten seconds must be enough to fall from High through Medium to Low;
    // the list at the end expects both steps.
    Manager().RemoveAllZombies();
    Wait(10.0f);
    // The last 50 metres raise the intensity by themselves, as there are no zombies left to do it.
    PutPlayer(static_cast<float>(Game().GameModeManager->TargetDistance()) - 50.0f);
    Wait(3.0f);
    EXPECT_THAT(heard, ElementsAre(RunIntensity::Medium, RunIntensity::High, RunIntensity::Medium, RunIntensity::Low,
                                   RunIntensity::Medium));
}

TEST_F(PressureTest, FallsForWhoeverKeepsLosingANewStage)
{
    // One loss brings nothing and the second brings relief, which must have grown by the fifth.
    Lose(1);
    EXPECT_EQ(Relief(), nullptr);
    Lose(1);
    ASSERT_NE(Relief(), nullptr);
    const float delay = Relief()->ZombieSpawnDelayMultiplier;
    EXPECT_GT(delay, 1.0f);
    Lose(3);
    EXPECT_GT(Relief()->ZombieSpawnDelayMultiplier, delay);
    // Running out of time is not counted as a loss: 1 + 1 + 3 stays 5.
    Lose(1, PlayerDeath::PlayerDeathType::TimeOut);
    EXPECT_EQ(Losses(), 5);
    // Turning the feature off from the remote configuration takes the relief away, although the
    // five losses are still in the profile.
    Game().RemoteKeyValueConfig->SetKeyValues({{"NUFAdaptiveDifficultyEnabled", "False"}});
    EXPECT_EQ(Relief(), nullptr);

    // With a challenge marked as met, completing the run wins the stage and clears the losses.
    // After that, losing it again counts for nothing.
    Game().PlayerProfile->SetValue(ProfileKeys::RunChallengeComplete(0), 1);
    Game().GameModeManager->RunCompleted();
    EXPECT_EQ(Losses(), 0);
    Lose(1);
    EXPECT_EQ(Losses(), 0) << "the stage was won before";
}

} // namespace
