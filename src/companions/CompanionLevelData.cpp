/*
 * Hands the type system a name and a member pointer for the tuning of a companion's level. The
 * strings stand apart from the members, so renaming a member leaves the name it is known by
 * unchanged until its string is edited too.
 */
#include "companions/CompanionLevelData.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void CompanionLevelData::Describe(TypeBuilder<CompanionLevelData>& type)
{
    // Nothing here compares the pairs of Min and Max; whoever enters the values has to keep them
    // in order.
    type.Field("MaxVelocity", &CompanionLevelData::MaxVelocity)
        .Field("MinAttackZDistanceFromPlayer", &CompanionLevelData::MinAttackZDistanceFromPlayer)
        .Field("MaxAttackZDistanceFromPlayer", &CompanionLevelData::MaxAttackZDistanceFromPlayer)
        .Field("MaxAttackXDistanceFromPlayer", &CompanionLevelData::MaxAttackXDistanceFromPlayer)
        .Field("MinAttackCooldown", &CompanionLevelData::MinAttackCooldown)
        .Field("MaxAttackCooldown", &CompanionLevelData::MaxAttackCooldown)
        .Field("AttackVelocity", &CompanionLevelData::AttackVelocity)
        .Field("MinZombiesToEatInARow", &CompanionLevelData::MinZombiesToEatInARow)
        .Field("MaxZombiesToEatInARow", &CompanionLevelData::MaxZombiesToEatInARow)
        .Field("m_tier", &CompanionLevelData::m_tier)
        .Field("m_unlockData", &CompanionLevelData::m_unlockData)
        .Field("m_unlockCost", &CompanionLevelData::m_unlockCost);
}
