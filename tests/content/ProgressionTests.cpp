/*
 * Checks how progression conditions and weapon levels read the player's profile. Each test calls
 * MakeProfile and writes counts under ProfileKeys, and the conditions made from
 * ProgressionConditionData then look these up by type and context. Pushing a condition on writes
 * back to the same profile, so both sides can be checked against each other.
 */
#include "support/GameFixture.h"

#include "content/progression/LevelingCondition.h"
#include "profile/ProfileKeys.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

using ProgressType = ProgressionConditionData::ProgressType;

class ProgressionTest : public GameTest
{
protected:
    // Gives null where the type makes no condition, so the context is set only on a real one. The
    // data is gone on return, so the condition has to carry its target itself.
    static std::unique_ptr<ProgressionCondition> Condition(ProgressType type, int target, int context = -1)
    {
        ProgressionConditionData data;
        data.ProgressionType = type;
        data.ProgressionTarget = target;
        std::unique_ptr<ProgressionCondition> condition = data.CreateProgression();
        if (condition)
            condition->SetContext(context);
        return condition;
    }
};

TEST_F(ProgressionTest, ReadsWhatThePlayerHasDone)
{
    PlayerProfile& profile = MakeProfile();
    profile.SetValue(ProfileKeys::StatZombiesKilledBy(0), 1);
    profile.SetValue(ProfileKeys::StatZombiesKilledBy(7), 2);
    profile.SetValue(ProfileKeys::StatZombiesKilledByCompanion(0), 3);
    profile.SetValue(ProfileKeys::StatKillsByGrenade, 4);
    profile.SetValue(ProfileKeys::DailyModeGoalsAwarded, 5);
    struct Case
    {
        ProgressType type;
        int context, progression;
    };
    // Without a context, KillWeapon reads the count of weapon 0, which is 1, but KillCompanion
    // gives 0 although companion 0 has 3.
    for (const Case& test : {Case{ProgressType::KillWeapon, 7, 2}, Case{ProgressType::KillWeapon, -1, 1},
                             Case{ProgressType::KillCompanion, 0, 3}, Case{ProgressType::KillCompanion, -1, 0},
                             Case{ProgressType::KillGrenade, -1, 4}, Case{ProgressType::DailyGoals, -1, 5},
                             Case{ProgressType::ChapterComplete, -1, 0}, Case{ProgressType::StoryLevelComplete, -1, 0},
                             Case{ProgressType::StoryChallenges, -1, 0}, Case{ProgressType::Events, -1, 0}})
    {
        // With a target of 2, the two kills of weapon 7 are just enough: reaching the target
        // completes it.
        const auto condition = Condition(test.type, 2, test.context);
        EXPECT_EQ(condition->Progression(), test.progression) << base::EnumToText(test.type) << " " << test.context;
        EXPECT_EQ(condition->IsComplete(), test.progression >= 2) << base::EnumToText(test.type);
    }
    EXPECT_TRUE(Condition(ProgressType::SideStory, 0)->IsComplete());
    EXPECT_EQ(Condition(ProgressType::None, 1), nullptr);
}

TEST_F(ProgressionTest, CanBePushedOnWhereKillsAreCounted)
{
    PlayerProfile& profile = MakeProfile();
    const auto kills = Condition(ProgressType::KillWeapon, 50, 7);
    kills->IncrementGoal(3);
    EXPECT_EQ(profile.GetValue(ProfileKeys::StatZombiesKilledBy(7)), 3);
    // Forcing lifts the count from 3 to the target of 50. After ten more it stands at 60, and
    // forcing again must not pull it back to 50.
    kills->ForceCompletion();
    EXPECT_EQ(kills->Progression(), 50);
    kills->IncrementGoal(10);
    kills->ForceCompletion();
    EXPECT_EQ(kills->Progression(), 60) << "never back";
}

TEST_F(ProgressionTest, CanBeReplacedForAWhile)
{
    const auto data = engine::FromJson<ProgressionConditionData>(
        R"({"ProgressionType": "ChapterComplete", "TempProgresisonOverride": "StoryChallenges"})");
    // The override takes the place of the type while the data is read, so later code sees only the
    // result.
    EXPECT_EQ(data.ProgressionType, ProgressType::StoryChallenges);
}

TEST_F(ProgressionTest, CountsEachLevelFromTheOneBefore)
{
    // Targets are totals, but progress is shown per level. Of 180 kills the first 100 belong to
    // level 0, which leaves 80 of the 250 - 100 = 150 that level 1 needs.
    MakeProfile().SetValue(ProfileKeys::StatZombiesKilledBy(7), 180);
    WeaponKillsLevelingCondition levels;
    engine::OverwriteFromJson(R"({"m_levelData": [{"Target": 100}, {"Target": 250}]})", levels);
    levels.SetContext(7);
    EXPECT_TRUE(levels.IsComplete(0));
    EXPECT_FALSE(levels.IsComplete(1));
    EXPECT_EQ(levels.GetProgression(1), 80);
    EXPECT_EQ(levels.GetTarget(1), 150);
    // Levels outside the list are not complete and have a target of 1, not 0.
    for (const int unknown : {-1, 2})
    {
        EXPECT_FALSE(levels.IsComplete(unknown));
        EXPECT_EQ(levels.GetTarget(unknown), 1);
    }
}

TEST_F(ProgressionTest, ZombiesDieAsTheWeaponOfThePlayersLevelHasIt)
{
    AddWeapon("Saw", R"({"m_weaponIndex": 7, "m_weaponLevels": [
        {"m_componentLoader": {"m_targetDamageData": {"m_zombieDeathAnim": ""}}},
        {"m_componentLoader": {"m_targetDamageData": {"m_zombieDeathAnim": "Split"}}}]})");
    PlayerProfile& profile = MakeProfile();
    const WeaponDefinition& saw = *m_game->BalancingManager->WeaponDefinitions().front();
    EXPECT_EQ(saw.GetZombieDeathAnimation(), "Default");
    // Levels in the profile count from 0, so 1 picks the second entry and its Split. The
    // definition asks the profile anew on each call.
    profile.SetValue(ProfileKeys::WeaponLevel(7), 1);
    EXPECT_EQ(saw.GetZombieDeathAnimation(), "Split");
    EXPECT_EQ(saw.GetSkinAmmoBoost(), AmmoType::STANDARD);
}

} // namespace
