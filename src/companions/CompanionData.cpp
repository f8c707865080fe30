/*
 * Registers the members of a companion's tuning record with the type system, each under a name
 * given as text. It holds no values and no logic; defaults and units stand beside the members in
 * the header.
 */
#include "companions/CompanionData.h"

#include "companions/SquadAbilityData.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

// Every member of the record is listed, in the order of the header. A new member needs its own
// line here, or the builder is not told of it.
void CompanionData::Describe(TypeBuilder<CompanionData>& type)
{
    // Each string repeats its member's spelling exactly, including "XDecceleration" and the small
    // first letter of "attackRunningZombieXDistanceBias". The strings do not follow when a member
    // is renamed, so data that uses the old name has to be considered separately.
    type.Field("XAcceleration", &CompanionData::XAcceleration)
        .Field("XDecceleration", &CompanionData::XDecceleration)
        .Field("ZAcceleration", &CompanionData::ZAcceleration)
        .Field("TargetDistanceAheadOfPlayer", &CompanionData::TargetDistanceAheadOfPlayer)
        .Field("TargetDistanceAheadVariance", &CompanionData::TargetDistanceAheadVariance)
        .Field("TargetDistanceAheadVarianceDuration", &CompanionData::TargetDistanceAheadVarianceDuration)
        .Field("EndOfLevelSeparationFromPlayer", &CompanionData::EndOfLevelSeparationFromPlayer)
        .Field("XDistanceAllowance", &CompanionData::XDistanceAllowance)
        .Field("XDistanceMinimum", &CompanionData::XDistanceMinimum)
        .Field("ZDistanceAllowance", &CompanionData::ZDistanceAllowance)
        .Field("RotationDegreesPerSecond", &CompanionData::RotationDegreesPerSecond)
        .Field("MaxDistanceFromPlayer", &CompanionData::MaxDistanceFromPlayer)
        .Field("StayBackDistance", &CompanionData::StayBackDistance)
        .Field("SpawnAmmoZDistance", &CompanionData::SpawnAmmoZDistance)
        .Field("HeadLookCooldownLength", &CompanionData::HeadLookCooldownLength)
        .Field("DodgeCooldown", &CompanionData::DodgeCooldown)
        .Field("RestartAfterAttackZDistance", &CompanionData::RestartAfterAttackZDistance)
        .Field("AttackFindTargetsInterval", &CompanionData::AttackFindTargetsInterval)
        .Field("AttackRadius", &CompanionData::AttackRadius)
        .Field("LerpAttackingPosition", &CompanionData::LerpAttackingPosition)
        .Field("AttackAudioNumber", &CompanionData::AttackAudioNumber)
        .Field("AttackConeAngle", &CompanionData::AttackConeAngle)
        .Field("AttackConeZOffset", &CompanionData::AttackConeZOffset)
        .Field("AttackMinZDistanceFromCompanion", &CompanionData::AttackMinZDistanceFromCompanion)
        .Field("AttackMaxDistanceFromCompanion", &CompanionData::AttackMaxDistanceFromCompanion)
        .Field("attackRunningZombieXDistanceBias", &CompanionData::attackRunningZombieXDistanceBias)
        .Field("m_abilities", &CompanionData::m_abilities);
}
