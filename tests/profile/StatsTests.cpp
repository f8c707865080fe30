#include "support/GameFixture.h"

#include "game/GameModeManager.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class StatsTest : public GameTest
{
protected:
    StatsTest()
    {
        AddWeapon("Rifle", R"({"m_weaponIndex": 7, "m_weaponLevels": [{}]})");
        AddWeapon("Pistol", R"({"m_weaponIndex": 8, "m_class": "PISTOL", "m_weaponLevels": [{}]})");
        m_profile = &MakeProfile();
        m_profile->SetValue(ProfileKeys::StatZombiesKilled, 100);
        m_profile->SetValue(ProfileKeys::RunWeaponSlotContents(1), "Rifle");
        m_game->GameModeManager = AddPart<GameModeManager>("GameModeManager");
        m_game->GameModeManager->SetEnabled(false);
        m_game->GameModeManager->m_playerPhysics = engine::SceneObject::Create("Player");
        m_stats = AddPart<PlayerStats>("PlayerStats");
        Step();
    }
    void RunTo(float distance)
    {
        m_game->GameModeManager->m_playerPhysics->Transform().SetPosition({0.0f, 0.0f, distance});
    }

    PlayerProfile* m_profile;
    PlayerStats* m_stats;
};

TEST_F(StatsTest, AddsARunToAllThatEverHappened)
{
    std::vector<int> told;
    const auto listener = PlayerStats::ZombieKilled.Add([&](int slot) { told.push_back(slot); });
    m_stats->CountKill("Walker", 1);
    m_stats->CountKill("Stranger", PlayerStats::NoSlot);
    m_stats->CountKillsBy(*Utils::GetWeaponDefinition(7), true, 3); // with a barrel
    EXPECT_THAT(told, ElementsAre(1, 2));
    EXPECT_EQ(m_stats->GetCurrentRunStat("StatZombiesKilled"), 2);
    EXPECT_EQ(m_stats->GetCurrentRunStat("StatTotalRuns"), 0);
    EXPECT_EQ(m_stats->GetAllTimeStat("StatZombiesKilled"), 100);

    m_stats->ApplyStatChanges();
    EXPECT_EQ(Stored("StatZombiesKilled"), 102.0f);
    EXPECT_EQ(Stored("StatZombieTypeKilled_Walker"), 1.0f);
    EXPECT_EQ(Stored("StatZombiesKilledBy_7"), 3.0f);
    EXPECT_EQ(Stored("StatZombiesKilledByClass_1"), 3.0f);
    EXPECT_EQ(Stored("StatKillsWithPerk"), 3.0f);
}

TEST_F(StatsTest, HandsTheRunToTheResults)
{
    m_profile->SetValue(ProfileKeys::RunZombiesKilledByWeapon(0), 77);
    m_stats->CountKill("Walker", 1);
    m_stats->CountKillsBy(*Utils::GetWeaponDefinition(7), false, 1);
    RunTo(12.5f);
    m_stats->OnRunEnd();
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::RunZombiesKilled), 1.0f);
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::RunZombiesKilledByWeapon(0)), 77) << "the slot is empty";
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::RunZombiesKilledByWeapon(1)), 1.0f);
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::RunDistanceRun), 12.0f);
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::StatDistanceRun), 12);
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::StatTotalRuns), 1);
    EXPECT_EQ(m_stats->GetCurrentRunStat("StatZombiesKilled"), 0) << "the next run begins";

    RunTo(13.5f);
    m_stats->OnRunEnd();
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::StatDistanceRun), 26);
}

TEST_F(StatsTest, TeachesWeaponsNothingThatAreLent)
{
    m_profile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    m_stats->CountKillsBy(*Utils::GetWeaponDefinition(8), false, 2);
    EXPECT_EQ(m_stats->GetCurrentRunStat("StatZombiesKilledBy_8"), 0);
    EXPECT_EQ(m_stats->GetCurrentRunStat("StatZombiesKilledByClass_2"), 2);
}

} // namespace
