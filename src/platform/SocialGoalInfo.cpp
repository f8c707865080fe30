/*
 * Measures how far a player has come towards a social goal and gives the reward for a quest. Most
 * goal types map to one profile counter through GetProfileID(); weapons unlocked and kills by all
 * classes are worked out in GetNumberTimesAchievedGoal(). Both the percentage and a quest's
 * progress build on that count. The Describe methods tie field names to members, so content
 * depends on those spellings.
 */
#include "platform/SocialGoalInfo.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/RewardsManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <utility>

using engine::TypeBuilder;

void SocialDataEntry::Describe(TypeBuilder<SocialDataEntry>& type)
{
    type.Field("m_gameCenterId", &SocialDataEntry::m_gameCenterId)
        .Field("m_playServiceID", &SocialDataEntry::m_playServiceID);
}

void SocialGoalInfo::Describe(TypeBuilder<SocialGoalInfo>& type)
{
    type.Field("m_type", &SocialGoalInfo::m_type)
        .Field("m_goalCount", &SocialGoalInfo::m_goalCount)
        .Field("m_goalInfo", &SocialGoalInfo::m_goalInfo);
}

void SocialQuestInfo::Describe(TypeBuilder<SocialQuestInfo>& type)
{
    type.Field("m_rewardID", &SocialQuestInfo::m_rewardID).Field("m_previousCount", &SocialQuestInfo::m_previousCount);
}

std::string SocialGoalInfo::GetProfileID() const
{
    using namespace ProfileKeys;
    switch (m_type)
    {
    case GoalType::Kills:
        return std::string(StatZombiesKilled);
    case GoalType::KillsBy:
        // m_goalInfo picks the counter here and for KillsByClass; the other goals ignore it.
        return StatZombiesKilledBy(m_goalInfo);
    case GoalType::KillsByClass:
        return StatZombiesKilledByClass(m_goalInfo);
    case GoalType::CriticalHits:
        return std::string(StatCriticalHits);
    case GoalType::ShanksUsed:
        return std::string(StatShanksUsed);
    case GoalType::ZombieGlances:
        return std::string(StatZombieGlances);
    case GoalType::BulletsFired:
        return std::string(StatBulletsFired);
    case GoalType::CratesPickedUp:
        return std::string(StatCratesPickedUp);
    case GoalType::DistanceRun:
        return std::string(StatDistanceRun);
    case GoalType::BarrelsExploded:
        return std::string(StatBarrelsExploded);
    case GoalType::CratesOpened:
        return std::string(StatCratesOpened);
    case GoalType::KillsByGrenade:
        return std::string(StatKillsByGrenade);
    case GoalType::KillsWithPerks:
        return std::string(StatKillsWithPerk);
    case GoalType::SurviveWithCompanion:
        return std::string(StatsWinsWithCompanions);
    case GoalType::DailyModesComplete:
        return std::string(StatsDailyModesComplete);
    // Neither has a single counter. GetNumberTimesAchievedGoal() deals with both before it asks
    // for a key.
    case GoalType::KillsByAllClasses:
    case GoalType::NumWeaponsUnlocked:
        break;
    }
    return {};
}

int SocialGoalInfo::GetNumberTimesAchievedGoal(const PlayerProfile& profile) const
{
    // Counted without the profile passed in.
    if (m_type == GoalType::NumWeaponsUnlocked)
        return Utils::GetNumWeaponsUnlocked();
    if (m_type != GoalType::KillsByAllClasses)
        return profile.GetValue(GetProfileID());
    // Also the divisor below, so moving SPECIAL within its enum changes the result. Classes are
    // counted from 1, and 0 is left out.
    constexpr int classes = static_cast<int>(WeaponClass::SPECIAL); // those that most players use
    int64_t kills = 0;
    // Each class counts for the goal at most, so extra kills with one cannot stand in for another.
    // With four classes, a goal of 10 and kills of 50, 10, 10 and 0, the sum is 30 and the result
    // 7; it reaches 10 only when every class has 10. The inner max keeps the upper bound from
    // falling below 0, which clamp does not permit.
    for (int weaponClass = 1; weaponClass <= classes; ++weaponClass)
        kills += std::clamp(profile.GetValue(ProfileKeys::StatZombiesKilledByClass(weaponClass)).ToInt32(), 0,
                            std::max(m_goalCount, 0));
    return static_cast<int>(kills / classes);
}

float SocialGoalInfo::GetPercentageComplete(const PlayerProfile& profile) const
{
    // A goal of nothing is already reached, and this keeps zero out of the division.
    if (m_goalCount <= 0)
        return 100.0f;
    const auto count = static_cast<float>(GetNumberTimesAchievedGoal(profile));
    // 3 of 4 gives 75, and 9 of 4 stays at 100.
    return std::clamp(count / static_cast<float>(m_goalCount) * 100.0f, 0.0f, 100.0f);
}

int SocialQuestInfo::GetProgress(const PlayerProfile& profile)
{
    // Reading the progress also uses it up: with 5 remembered and 8 now, this returns 3 and
    // remembers 8, so an immediate second call returns 0.
    const int before = std::exchange(m_previousCount, GetNumberTimesAchievedGoal(profile));
    return m_previousCount - before;
}

void SocialQuestInfo::GiveReward() const
{
    // Neither progress nor earlier rewards are looked at, so the caller decides when and how often
    // to call this. The game context must exist by then.
    GameContext::Instance()->RewardsManager->ProcessReward(m_rewardID);
}
