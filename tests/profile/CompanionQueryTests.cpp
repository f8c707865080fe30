#include "support/GameFixture.h"

#include "companions/CompanionQueries.h"
#include "companions/LevelSquadData.h"
#include "engine/log/Log.h"
#include "game/WorldManager.h"
#include "profile/ProfileKeys.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class CompanionQueries : public GameTest
{
protected:
    CompanionQueries()
    {
        const char* const levels = R"(, "m_equippable": true, "m_companionLevels": [
            {"m_unlockData": {"ProgressionType": "StoryChallenges", "ProgressionTarget": 8}},
            {"m_unlockData": {"ProgressionType": "StoryChallenges", "ProgressionTarget": 20}}]})";
        AddCompanion("Shepherd", std::string(R"({"m_companionIndex": 7)") + levels);
        AddCompanion("Collie", std::string(R"({"m_companionIndex": 1)") + levels);
    }
};

TEST_F(CompanionQueries, FindsCompanionsAndTheirNames)
{
    PlayerProfile& profile = MakeProfile();
    EXPECT_EQ(Utils::GetCompanionList().front()->m_companionIndex, 1);
    EXPECT_EQ(Utils::GetCompanionDefinitionByName("Shepherd"), Utils::GetCompanionDefinition(7));
    EXPECT_EQ(Utils::GetCompanionDefinition(2), nullptr);
    EXPECT_EQ(Utils::GetCompanionBreedName(7, false), "COMPANION_NAME_07");
    EXPECT_EQ(Utils::GetCompanionName(7), Utils::GetCompanionBreedName(7, true));
    profile.SetValue(ProfileKeys::CompanionName(7), "Rex");
    EXPECT_EQ(Utils::GetCompanionName(7), "Rex");
    for (const char* blank : {" ", "  ", "\u3000"})
    {
        profile.SetValue(ProfileKeys::CompanionName(7), blank);
        EXPECT_EQ(Utils::GetCompanionName(7), Utils::GetCompanionBreedName(7, true));
    }
}

TEST_F(CompanionQueries, CallWhoIsOnlyLentByTheirBreed)
{
    AddCompanion("Draught", R"({"m_companionIndex": 14, "m_equippable": false})");
    MakeProfile();
    int warnings = 0;
    const int listener = engine::Log::AddListener(engine::Log::Thread::Any, [&](const engine::LogLine& line) {
        warnings += line.type == engine::LogType::Warning;
    });
    EXPECT_EQ(Utils::GetCompanionName(14), Utils::GetCompanionBreedName(14, true));
    engine::Log::RemoveListener(listener);
    EXPECT_EQ(warnings, 0) << "the profile has no name for them";
}

TEST_F(CompanionQueries, TellTheWayToTheNextLevel)
{
    PlayerProfile& profile = MakeProfile();
    const CompanionDefinition& dog = *Utils::GetCompanionDefinition(1);
    const struct
    {
        int level, target, targetFromLevelBefore;
    } cases[] = {{-2, -1, -1}, {-1, 8, 8}, {0, 20, 12}, {1, -1, -1}};
    for (const auto& test : cases)
    {
        profile.SetCompanionLevel(1, test.level, true);
        EXPECT_EQ(Utils::GetCompanionLevelTarget(dog, false), test.target) << test.level;
        EXPECT_EQ(Utils::GetCompanionLevelTarget(dog, true), test.targetFromLevelBefore) << test.level;
    }
    profile.SetValue(ProfileKeys::RunCompanionOverrideLevel, 3);
    EXPECT_EQ(Utils::GetCompanionLevel(1, true), 2);
    EXPECT_EQ(Utils::GetCompanionLevel(1, false), 1);
}

TEST_F(CompanionQueries, GatherWhoRunsAlong)
{
    PlayerProfile& profile = MakeProfile();
    CompanionDefinition soldier;
    LevelDefinitionHeader level;
    level.m_levelSquadData.m_companions.emplace_back().m_companionDefinition = &soldier;
    m_game->WorldManager = AddPart<WorldManager>("World");
    m_game->WorldManager->m_levelDefinitionHeader = &level;

    EXPECT_THAT(Utils::GetAllCompanionsForLevel(), ElementsAre(&soldier));
    profile.SetValue(ProfileKeys::RunCompanion, 1);
    EXPECT_EQ(Utils::GetSelectedCompanionIndex(), 1);
    profile.SetValue(ProfileKeys::RunCompanionSlotForced, 7);
    EXPECT_EQ(Utils::GetSelectedCompanionIndex(), 7);
    EXPECT_THAT(Utils::GetAllCompanionsForLevel(), ElementsAre(Utils::GetCompanionDefinition(7), &soldier));
}

TEST_F(CompanionQueries, RateHowFastACompanionAttacks)
{
    AddCompanion("Rated", R"({"m_companionIndex": 9, "m_companionLevels": [{
        "MaxVelocity": [1, 2, 15], "MinAttackZDistanceFromPlayer": 3, "MaxAttackZDistanceFromPlayer": 20,
        "MinAttackCooldown": 5, "MaxAttackCooldown": 10.5, "AttackVelocity": 14}]})");
    MakeProfile();
    // 14 + (1 + 2 + 15 + 17 + 20) / 2 + 3 × 15 + 3 × 9.5
    EXPECT_EQ(Utils::GetCompanionMaxAttackSpeed(*Utils::GetCompanionDefinition(9)), 115);
}

} // namespace
