#include "support/GameFixture.h"

#include "game/WorldManager.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class WeaponQueries : public GameTest
{
protected:
    /// With two levels that take 10 and 25 stars, and what else the fields say.
    void Add(int index, const std::string& fields = "")
    {
        AddWeapon("Weapon" + std::to_string(index),
                  "{\"m_weaponIndex\": " + std::to_string(index) + fields + R"(, "m_weaponLevels": [
                      {"m_unlockData": {"ProgressionType": "StoryChallenges", "ProgressionTarget": 10}},
                      {"m_unlockData": {"ProgressionType": "StoryChallenges", "ProgressionTarget": 25}}]})");
    }
    void SetLevels(const std::vector<std::pair<int, int>>& levels)
    {
        for (const auto& [index, level] : levels)
            m_game->PlayerProfile->SetValue(ProfileKeys::WeaponLevel(index), level);
    }
    static std::vector<int> Indices(const Utils::WeaponList& weapons)
    {
        std::vector<int> indices;
        for (const auto& weapon : weapons)
            indices.push_back(weapon->m_weaponIndex);
        return indices;
    }
};

TEST_F(WeaponQueries, ListsWhatFitsInTheOrderAskedFor)
{
    Add(5, R"(, "m_class": "SHOTGUN")");
    Add(-2, R"(, "m_equippable": false)");
    Add(0, R"(, "m_visibleInWeaponry": false)");
    Add(3, R"(, "m_weaponSet": 4)");
    Add(-7);
    MakeProfile();
    SetLevels({{5, 1}, {-2, -1}, {0, 0}, {3, 2}, {-7, -2}});
    const auto list = [](const Utils::WeaponFilter& filter) { return Indices(Utils::GetWeaponList(filter)); };
    EXPECT_THAT(list({}), ElementsAre(-7, -2, 0, 3, 5));
    EXPECT_THAT(list({.order = Utils::WeaponOrder::UnlockChapter}), ElementsAre(0, 3, 5, -2, -7));
    EXPECT_THAT(list({.order = Utils::WeaponOrder::Level}), ElementsAre(3, 5, 0, -2, -7));
    EXPECT_THAT(list({.equippableOnly = true, .visibleInWeaponryOnly = true}), ElementsAre(-7, 3, 5));
    EXPECT_THAT(list({.availableOnly = true}), ElementsAre(0, 3, 5));
    EXPECT_THAT(list({.classRestriction = WeaponClass::SHOTGUN}), ElementsAre(5));
    EXPECT_THAT(list({.weaponSet = 4}), ElementsAre(3));
    const Utils::WeaponList excluded = {Utils::GetWeaponDefinition(3)};
    EXPECT_THAT(list({.excludedWeapons = excluded}), ElementsAre(-7, -2, 0, 5));
}

TEST_F(WeaponQueries, ReadsLevelsThroughWhatTheDailyModeLends)
{
    Add(0);
    Add(3);
    const PlayerProfile& profile = MakeProfile();
    SetLevels({{0, 0}, {3, 1}});
    for (const auto& [lent, level] : {std::pair(4, 3), {0, 1}, {-1, 1}})
    {
        m_game->PlayerProfile->SetValue(ProfileKeys::RunDailyModeWeaponLevel, lent);
        EXPECT_EQ(Utils::GetWeaponCurrentLevel(3, true, profile), level);
        EXPECT_EQ(Utils::GetWeaponCurrentLevel(3, false, profile), 1);
        EXPECT_EQ(Utils::GetWeaponCurrentLevel(0, true, profile), 0) << "bare hands stay as they are";
    }
    EXPECT_EQ(Utils::GetWeaponCurrentLevel(99, false, profile), -3) << "new balance data gives nothing away";
}

TEST_F(WeaponQueries, AveragesTheTwoBestLevels)
{
    for (int index = 1; index <= 4; ++index)
        Add(index);
    MakeProfile();
    SetLevels({{1, 5}, {2, 2}, {3, 7}, {4, -1}});
    EXPECT_EQ(Utils::GetAverageOfTopTwoWeaponLevels(), 6.0f);
    SetLevels({{1, -1}, {2, -2}, {3, 4}});
    EXPECT_EQ(Utils::GetAverageOfTopTwoWeaponLevels(), 2.0f);
    EXPECT_EQ(Utils::GetNumWeaponsUnlocked(), 1);
}

TEST_F(WeaponQueries, TellsTheWayToTheNextLevel)
{
    Add(1);
    MakeProfile();
    const WeaponDefinition& weapon = *Utils::GetWeaponDefinition(1);
    const struct
    {
        int level, target, targetFromLevelBefore;
    } cases[] = {{-2, 1, 1}, {-1, 10, 10}, {0, 25, 15}, {1, 25, 0}};
    for (const auto& test : cases)
    {
        SetLevels({{1, test.level}});
        EXPECT_EQ(Utils::GetWeaponTarget(weapon, false), test.target) << test.level;
        EXPECT_EQ(Utils::GetWeaponTarget(weapon, true), test.targetFromLevelBefore) << test.level;
        EXPECT_FALSE(Utils::CanUpgradeWeapon(weapon));
    }
}

TEST_F(WeaponQueries, ChecksWhatTheSlotsOfALevelTake)
{
    Add(1, R"(, "m_class": "PISTOL")");
    const PlayerProfile& profile = MakeProfile();
    SetLevels({{1, 0}});
    const WeaponDefinition& pistol = *Utils::GetWeaponDefinition(1);
    for (const auto& [slot, allowed] :
         {std::pair("PISTOL", true), {"Any", true}, {"Pistol", false}, {"SHOTGUN", false}, {"", false}})
    {
        LevelDefinitionHeader level;
        level.m_weaponSlots = {"SHOTGUN", slot};
        EXPECT_EQ(Utils::IsWeaponAllowedInLevel(pistol, profile, level), allowed) << slot;
    }
}

TEST_F(WeaponQueries, NamesTheWeaponsOfARun)
{
    Add(1);
    Add(2);
    PlayerProfile& profile = MakeProfile();
    LevelDefinitionHeader level;
    level.m_weaponSlots = {"SMG", "Any"};
    level.m_weaponSlotsPlayersChoice = {false, true};
    m_game->WorldManager = AddPart<WorldManager>("World");
    m_game->WorldManager->m_levelDefinitionHeader = &level;
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(1), "Weapon2");

    EXPECT_THAT(Utils::GetWeaponsUsedByLevel(), ElementsAre("Weapon2"));
    EXPECT_THAT(m_errors, ElementsAre("Weapon classes are no longer supported in weapon slots: SMG"));
    EXPECT_EQ(Utils::GetWeaponsUsedByLevel(0), nullptr);
    EXPECT_EQ(Utils::GetWeaponEquippedSlot(*Utils::GetWeaponDefinition(2)), 1);
    EXPECT_EQ(Utils::GetWeaponEquippedSlot(*Utils::GetWeaponDefinition(1)), 2);
}

TEST_F(WeaponQueries, StandOnALadderOfUnlocks)
{
    const auto rung = [](int index, int stars) {
        return "{\"m_weaponIndex\": " + std::to_string(index) +
               ", \"m_weaponLevels\": [{\"m_unlockData\": {\"ProgressionType\": \"StoryChallenges\", "
               "\"ProgressionTarget\": " +
               std::to_string(stars) + "}}]}";
    };
    AddWeapon("Third", rung(1, 10));
    AddWeapon("First", rung(2, 3));
    AddWeapon("Last", rung(3, 25));
    AddCompanion("Second", R"({"m_companionIndex": 5, "m_equippable": true, "m_companionLevels": [
        {"m_unlockData": {"ProgressionType": "StoryChallenges", "ProgressionTarget": 8}}]})");
    PlayerProfile& profile = MakeProfile();
    const auto& ladder = Utils::GetUnlocksOrdered(Utils::GetRewardType(GameMode::Event));
    ASSERT_EQ(ladder.size(), 4u);
    EXPECT_THAT(Utils::GetUnlocksOrdered(Utils::RewardType::Daily), IsEmpty());

    SetLevels({{1, -2}, {2, 0}, {3, 0}});
    profile.SetCompanionLevel(5, 0, false);
    EXPECT_EQ(Utils::NextUnlock(ladder, 12), &ladder[2]) << "enough stars, but not built";
    EXPECT_EQ(Utils::PreviousUnlock(ladder, 12), &ladder[1]);
    EXPECT_EQ(ladder[1].UnlockType, Utils::Unlock::Type::Companion);
    SetLevels({{1, 0}});
    EXPECT_EQ(Utils::NextUnlock(ladder, 12), &ladder[3]);
    EXPECT_EQ(Utils::NextUnlock(ladder, 25), nullptr);
    EXPECT_EQ(Utils::PreviousUnlock(ladder, 25), nullptr);
    EXPECT_EQ(Utils::PreviousUnlock(ladder, 0), nullptr);
}

} // namespace
