/*
 * Brings about a player's death in several ways and checks which events follow. Run adds the
 * zombie and game mode managers before it starts the run, then records the beginning of a death
 * and the death itself as separate lines. A death can pass through both events or, as when time
 * runs out, just the second, which leaves the player alive.
 */
#include "PlayerFixture.h"

#include "engine/physics/CharacterCapsule.h"
#include "game/GameModeManager.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

using Type = PlayerDeath::PlayerDeathType;

class Death : public PlayerTest
{
protected:
    void Run()
    {
        AddPart<ZombieManager>("Zombies");
        m_game->GameModeManager = AddPart<GameModeManager>("Mode");
        m_game->GameModeManager->SetEnabled(false);
        StartRun();
        PlayerDeath& death = *m_game->PlayerDeath;
        death.OnPlayerBeginDeath.Add(&death, [this](ZombieBehaviour*, int number, Type type) {
            m_told.push_back("begins " + base::EnumToText(type) + " " + std::to_string(number));
        });
        death.OnPlayerDeath.Add(
            &death, [this](Type type, ZombieBehaviour*) { m_told.push_back("dead " + base::EnumToText(type)); });
    }

    std::vector<std::string> m_told;
};

TEST_F(Death, ComesToWhoRunsAgainstAWall)
{
    Run();
    AddBox({0, 2, 10}, {40, 6, 1});
    Play("", 2.5f);
    EXPECT_THAT(m_told, ElementsAre("begins FlatWall 1", "dead FlatWall"));
    EXPECT_FALSE(m_game->PlayerDeath->IsAlive());
    EXPECT_TRUE(m_game->ZombieManager->ZombiesPaused());
    EXPECT_EQ(m_movement->GetComponent<engine::CharacterCapsule>(), nullptr);
    EXPECT_FALSE(m_movement->Enabled());
    // The wall is 1 deep around z = 10, so its near face stands at 9.5 and the player comes to a
    // stop about 0.4 before it.
    EXPECT_NEAR(PlayerDeath::LastDeathResult().deathZ, 9.1f, 0.2f);
    EXPECT_EQ(PlayerDeath::LastDeathResult().deathType, Type::FlatWall);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Death, SparesThoseWhoAreMadeToStandStill)
{
    Run();
    m_movement->SetSpeedOverride(0.0f);
    Play("", 3.0f);
    m_movement->SetSpeedOverride(-1.0f);
    Play("", 1.5f);
    m_movement->SetDisableFlatWallDeath(true);
    AddBox({0, 2, Place().z + 5}, {40, 6, 1});
    Play("", 3.0f);
    EXPECT_THAT(m_told, IsEmpty());
}

TEST_F(Death, IsNotWhatHappensWhenTimeRunsOut)
{
    Run();
    m_game->GameModeManager->OnTimeOut.Raise();
    EXPECT_THAT(m_told, ElementsAre("dead TimeOut"));
    EXPECT_TRUE(m_game->PlayerDeath->IsAlive());
}

TEST_F(Death, ComesWithoutZombiesToShowIt)
{
    Run();
    m_game->PlayerDeath->BeginZombieDeath(nullptr, true, 2);
    m_game->PlayerDeath->BeginTriggeredDeath(Type::Bullets);
    Play("", 3.0f);
    // The 2 passed in is told as 3. Without a zombie to act it out, the first death is over before
    // the second begins, although both were asked for before any time was played.
    EXPECT_THAT(m_told, ElementsAre("begins LastChance 3", "dead LastChance", "begins Bullets 1", "dead Bullets"));
    EXPECT_EQ(m_game->PlayerDeath->KillerZombie(), nullptr);
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
