#include "support/GameFixture.h"

#include "engine/time/Time.h"
#include "online/GameClock.h"
#include "platform/SocialGoalInfo.h"
#include "profile/ProfileKeys.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class ProgressTest : public GameTest
{
protected:
    void Complete(int chapter, int stages) { Chapter(chapter).SetHighestStageCompleted(stages - 1); }
    ChapterProgress& Chapter(int chapter) { return m_game->PlayerProfile->ChapterProgress()[size_t(chapter)]; }
    void EarnStars(int chapter, int stages, bool elite)
    {
        for (int stage = 0; stage < stages; ++stage)
            for (int challenge = 0; challenge < 5; ++challenge)
                Chapter(chapter).SetChallengeComplete(stage, challenge, elite);
    }
};

TEST_F(ProgressTest, FollowsTheStoryThroughItsChapters)
{
    const PlayerProfile& profile = MakeProfile();
    const auto expect = [&](int currentChapter, int stages, bool final) {
        EXPECT_EQ(profile.GetCurrentChapterIndex(), currentChapter);
        EXPECT_EQ(profile.GetNumStoryStagesCompleted(), stages);
        EXPECT_EQ(profile.IsFinalCompleted(), final);
        EXPECT_TRUE(profile.IsStageComplete(stages - 1));
        EXPECT_FALSE(profile.IsStageComplete(stages));
    };
    expect(0, 0, false);
    Complete(0, 4);
    expect(0, 4, false);
    Complete(0, 10);
    expect(1, 10, false);
    Complete(1, 10);
    Complete(2, 3);
    expect(2, 23, false);
    Complete(2, 8);
    EXPECT_EQ(profile.GetLastCompleteChapter(), 3);
    EXPECT_EQ(profile.GetCurrentChapterIndex(), 2);
    EXPECT_TRUE(profile.IsFinalCompleted());

    EXPECT_FALSE(profile.IsStageComplete(3, 0));
    EXPECT_THAT(m_errors, ElementsAre("Invalid chapter index passed to PlayerProfile::IsStageComplete: 3"));
}

TEST_F(ProgressTest, KnowsTheNewestStageAmongThoseChosen)
{
    PlayerProfile& profile = MakeProfile();
    Complete(0, 10);
    Complete(1, 2);
    profile.SetValue(ProfileKeys::UIChapterIndex, 1);
    profile.SetValue(ProfileKeys::UIStageChapterIndex, 2);
    EXPECT_TRUE(profile.LatestLevelSelected());
    profile.SetValue(ProfileKeys::UIStageChapterIndex, 1);
    EXPECT_FALSE(profile.LatestLevelSelected());

    profile.SetValue(ProfileKeys::LastStoryStagesPlayed, "3;12;14");
    EXPECT_TRUE(profile.HasStageInHistory("12"));
    EXPECT_FALSE(profile.HasStageInHistory("1"));
}

TEST_F(ProgressTest, ChoosesTheEndingByWhatIsMissing)
{
    const PlayerProfile& profile = MakeProfile();
    EXPECT_EQ(profile.GetTotalNumStageChallengesCompleted().total, 135);
    EXPECT_EQ(profile.GetEndingCutsceneNum(2, 6), -1);
    EXPECT_EQ(profile.GetEndingCutsceneNum(1, 9), -1);
    EXPECT_EQ(profile.GetEndingCutsceneNum(2, 7), 1);
    for (const auto& [chapter, stages] : {std::pair(0, 10), {1, 10}, {2, 7}})
        EarnStars(chapter, stages, false);
    EXPECT_EQ(profile.GetEndingCutsceneNum(2, 7), 2);
    EXPECT_TRUE(profile.HasAnyChallengesToComplete());
    for (const auto& [chapter, stages] : {std::pair(0, 10), {1, 10}, {2, 7}})
        EarnStars(chapter, stages, true);
    EXPECT_EQ(profile.GetEndingCutsceneNum(2, 7), 3);
    EXPECT_FALSE(profile.HasAnyChallengesToComplete());
    EXPECT_EQ(profile.TotalStoryStageChallengesComplete(), 270);
}

TEST_F(ProgressTest, OpensTheEliteModeWithTheLastNormalStar)
{
    const auto chapterOfTen = [](int index) {
        ChapterDefinition chapter;
        chapter.m_stageNames.resize(10);
        return ChapterProgress(chapter, index);
    };
    for (const auto& [index, needed] : {std::pair(0, 50), {6, 45}})
    {
        ChapterProgress chapter = chapterOfTen(index);
        for (int star = 0; star < needed; ++star)
        {
            EXPECT_FALSE(chapter.EliteModeUnlocked()) << index << " " << star;
            chapter.SetChallengeComplete(star / 5, star % 5, false);
            chapter.CheckEliteModeUnlocked();
        }
        EXPECT_TRUE(chapter.EliteModeUnlocked()) << index;
        EXPECT_TRUE(chapter.DidUnlockEliteMode(1));
        EXPECT_FALSE(chapter.DidUnlockEliteMode(0));
    }
}

TEST_F(ProgressTest, ClosesTheEliteModeForASaveWithFewerStars)
{
    PlayerProfile& profile = MakeProfile();
    EarnStars(0, 10, false);
    Chapter(0).CheckEliteModeUnlocked();
    profile.Flush();
    profile.OnCloudProfileLoaded();
    EXPECT_TRUE(Chapter(0).EliteModeUnlocked());
    profile.SetValue(ProfileKeys::ChapterStageChallenges(0, 9), 1.0f); // the player has taken the cloud's save
    profile.OnCloudProfileLoaded();
    EXPECT_FALSE(Chapter(0).EliteModeUnlocked());
}

TEST_F(ProgressTest, TakesAFirstStarAsProofOfItsStage)
{
    PlayerProfile& profile = MakeProfile();
    profile.SetValue(ProfileKeys::HighestStageCompleted(0), 2.0f);
    profile.SetValue(ProfileKeys::ChapterStageChallenges(0, 5), 1.0f);
    profile.SetValue(ProfileKeys::ChapterStageChallenges(0, 7), 2.0f);
    profile.OnCloudProfileLoaded();
    EXPECT_EQ(Chapter(0).HighestStageCompleted(), 5);
}

TEST_F(ProgressTest, UnlocksWeaponsThatTheirConditionHasEarned)
{
    // Nothing measures progress here: a target of 0 is reached, any other is not.
    const auto weapon = [](int index, const char* state, int target) {
        return "{\"m_weaponIndex\": " + std::to_string(index) + ", \"m_initialOwnState\": \"" + state +
               "\", \"m_weaponLevels\": [{\"m_unlockData\": {\"ProgressionType\": \"StoryChallenges\", "
               "\"ProgressionTarget\": " +
               std::to_string(target) + "}}]}";
    };
    AddWeapon("Earned", weapon(1, "LOCKED", 0));
    AddWeapon("Given", weapon(2, "OWNED", 0));
    AddWeapon("Hidden", weapon(3, "UNDISCOVERED", 9));
    AddWeapon("Locked", weapon(4, "LOCKED", 9));
    AddWeapon("Unlocked", weapon(5, "UNLOCKED", 0));
    PlayerProfile& profile = MakeProfile();
    profile.SetValue(ProfileKeys::WeaponLevel(2), -2);
    profile.SetValue(ProfileKeys::NUFStep, 1, true);
    std::vector<int> levels;
    for (int index = 1; index <= 5; ++index)
        levels.push_back(profile.GetValue(ProfileKeys::WeaponLevel(index)));
    EXPECT_THAT(levels, ElementsAre(-1, 0, -2, -2, -1));
}

TEST_F(ProgressTest, KeepsCompanionsBetweenTheirLevels)
{
    AddCompanion("Dog", R"({"m_companionIndex": 1, "m_equippable": true, "m_companionLevels": [{}, {}, {}, {}, {}]})");
    AddCompanion("Soldier", R"({"m_companionIndex": 2, "m_companionLevels": [{}]})");
    PlayerProfile& profile = MakeProfile();
    EXPECT_FALSE(profile.CompanionsBuilt()) << "a companion that nobody can own is not adopted";
    const auto set = [&](int level, bool allowReversal) {
        profile.SetCompanionLevel(1, level, allowReversal);
        return profile.GetCompanionLevel(1);
    };
    EXPECT_EQ(set(3, false), 3);
    EXPECT_EQ(set(2, false), 3);
    EXPECT_EQ(set(2, true), 2);
    EXPECT_EQ(set(9, false), 4);
    EXPECT_TRUE(profile.CompanionsBuilt());
}

TEST_F(ProgressTest, RemembersRewardsAndNotices)
{
    PlayerProfile& profile = MakeProfile();
    profile.SetSideStoryRewardCollected("EVENTS_MAJOR_TITLE_BITTEN", true);
    profile.SetSideStoryRewardCollected("EVENTS_MAJOR_TITLE_TIGER", true);
    EXPECT_TRUE(profile.GetSideStoryRewardCollected("EVENTS_MAJOR_TITLE_BITTEN"));
    EXPECT_FALSE(profile.GetSideStoryRewardCollected("EVENTS_MAJOR_TITLE_TIGER"));
    EXPECT_TRUE(profile.GetValue("LegacyRewardsCollected").ToBoolean());

    engine::Time::SetUtcNow(base::DateTime(2023, 10, 30));
    EXPECT_EQ(profile.GetTimeSinceExternalPromoSeen("Page0PromoTime"), base::TimeSpan::MaxValue());
    profile.SetValue("Page0PromoTime", 1698537600); // a day before
    EXPECT_EQ(profile.GetTimeSinceExternalPromoSeen("Page0PromoTime").Days(), 1);
}

TEST_F(ProgressTest, TurnsStatisticsIntoAchievements)
{
    PlayerProfile& profile = MakeProfile();
    for (const auto& [weaponClass, kills] : {std::pair(1, 50), {2, 150}, {3, 0}, {4, 100}, {5, 100}, {6, 100}})
        profile.SetValue(ProfileKeys::StatZombiesKilledByClass(weaponClass), kills);
    SocialGoalInfo goal;
    goal.m_type = SocialGoalInfo::GoalType::KillsByAllClasses;
    goal.m_goalCount = 100;
    EXPECT_EQ(goal.GetPercentageComplete(profile), 75.0f);
    goal.m_type = SocialGoalInfo::GoalType::KillsByClass;
    goal.m_goalInfo = 2;
    EXPECT_EQ(goal.GetPercentageComplete(profile), 100.0f);
}

} // namespace
