#pragma once

#include "content/progression/ProgressionConditionData.h"
#include "engine/maths/Vector.h"
#include "profile/money/GoldPurchase.h"

/// A companion at one of its levels. Metres and seconds.
class CompanionLevelData
{
    ENGINE_RECORD(CompanionLevelData)

public:
    ProgressionConditionData::ProgressType ProgressType() const { return m_unlockData.ProgressionType; }
    /// None for levels that nothing unlocks.
    ProgressionCondition* UnlockCriteria() const { return m_unlockData.Criteria(); }

    engine::Vector3 MaxVelocity{0.0f, 0.0f, 0.0f};
    float MinAttackZDistanceFromPlayer = 3.0f;
    float MaxAttackZDistanceFromPlayer = 20.0f;
    float MaxAttackXDistanceFromPlayer = 5.0f;
    float MinAttackCooldown = 5.0f;
    float MaxAttackCooldown = 10.0f;
    float AttackVelocity = 14.0f;
    int MinZombiesToEatInARow = 1;
    int MaxZombiesToEatInARow = 1; // not reached, unless it is the same as the other
    int m_tier = 0;
    ProgressionConditionData m_unlockData;
    GoldPurchase m_unlockCost;
};
