#pragma once

#include "base/Enum.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <string>

class PlayerProfile;

/// What a games service knows under a name of its own.
struct SocialDataEntry
{
    ENGINE_RECORD(SocialDataEntry)

    std::string m_gameCenterId;
    std::string m_playServiceID;
};

/// An achievement: how often the player has to do something that the profile counts.
class SocialGoalInfo : public SocialDataEntry
{
    ENGINE_RECORD(SocialGoalInfo, SocialDataEntry)

public:
    enum class GoalType : int32_t
    {
        Kills,
        KillsBy,
        KillsByClass,
        CriticalHits,
        ShanksUsed,
        ZombieGlances,
        BulletsFired,
        CratesPickedUp,
        DistanceRun,
        BarrelsExploded,
        KillsByAllClasses, // so many with each
        CratesOpened,
        KillsByGrenade,
        KillsWithPerks,
        SurviveWithCompanion,
        DailyModesComplete,
        NumWeaponsUnlocked,
    };
    ENUM_NAMES_IN_CLASS(GoalType, Kills, KillsBy, KillsByClass, CriticalHits, ShanksUsed, ZombieGlances, BulletsFired,
                        CratesPickedUp, DistanceRun, BarrelsExploded, KillsByAllClasses, CratesOpened, KillsByGrenade,
                        KillsWithPerks, SurviveWithCompanion, DailyModesComplete, NumWeaponsUnlocked)

    /// Whether the games service has it.
    bool IsEnabled() const { return !m_playServiceID.empty() && m_playServiceID != "TODO"; }
    /// The profile's key of the count; empty for what is worked out from others.
    std::string GetProfileID() const;
    int GetNumberTimesAchievedGoal(const PlayerProfile& profile) const;
    float GetPercentageComplete(const PlayerProfile& profile) const;

    GoalType m_type = GoalType::Kills;
    int m_goalCount = 1;
    int m_goalInfo = 0; // which weapon or class
};

/// A goal that is set again and again, and pays each time.
class SocialQuestInfo : public SocialGoalInfo
{
    ENGINE_RECORD(SocialQuestInfo, SocialGoalInfo)

public:
    /// Counts from now on.
    void Initialise(const PlayerProfile& profile) { m_previousCount = GetNumberTimesAchievedGoal(profile); }
    /// Since the last call.
    int GetProgress(const PlayerProfile& profile);
    void GiveReward() const;

    std::string m_rewardID; // see RewardsDatabase
    int m_previousCount = 0;
};
