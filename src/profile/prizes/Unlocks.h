#pragma once

#include "base/Enum.h"
#include "content/progression/ProgressionConditionData.h"
#include "profile/GameMode.h"

#include <cstdint>
#include <vector>

/// Ladders of what the player unlocks next: with stars of the story, or with goals of the daily mode.
namespace Utils
{

/// One rung: a weapon, a companion or special ammunition.
class Unlock
{
public:
    enum class Type : int32_t
    {
        Weapon,
        Companion,
        Boost,
    };

    /// −1 asks the player's own progress.
    bool HasEnough(int progress) const;
    bool IsUnlocked() const;

    ProgressionConditionData::ProgressType ProgressType = ProgressionConditionData::ProgressType::StoryChallenges;
    Type UnlockType = Type::Weapon;
    int Index = 0; // of the weapon or companion; of a boost, its place among the crates' ammunition
    const ::ProgressionCondition* ProgressionCondition = nullptr; // belongs to the balance data
};

enum class RewardType : int32_t
{
    Story,
    Daily,
};
ENUM_NAMES(RewardType, Story, Daily)
RewardType GetRewardType(GameMode mode);

/// By what it takes, the least first. A ladder is made once: new balance data changes it at the next start.
const std::vector<Unlock>& GetUnlocksOrdered(RewardType type);
const std::vector<Unlock>& GetUnlocksOrdered(ProgressionConditionData::ProgressType type);

/// The first rung that the player is not past, and the one before it. None at either end of the ladder.
const Unlock* NextUnlock(const std::vector<Unlock>& ladder, int stars);
const Unlock* PreviousUnlock(const std::vector<Unlock>& ladder, int stars);

/// In the last run.
int GetStarsEarnt();

} // namespace Utils
