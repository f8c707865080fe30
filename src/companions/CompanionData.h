#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <vector>

class SquadAbilityData;

/// How a kind of companion moves and attacks. Metres and seconds; the run goes towards +Z.
struct CompanionData
{
    ENGINE_RECORD(CompanionData)

    float XAcceleration = 3.0f;
    float XDecceleration = 15.0f;
    float ZAcceleration = 5.0f;
    float TargetDistanceAheadOfPlayer = 9.0f;
    float TargetDistanceAheadVariance = 2.0f; // the distance swings by so much
    float TargetDistanceAheadVarianceDuration = 5.0f;
    engine::Vector3 EndOfLevelSeparationFromPlayer{-2.5f, 0.0f, 50.0f};
    float XDistanceAllowance = 1.0f; // nearer to its place it is content
    float XDistanceMinimum = 0.0f;   // its lane beside the player; the sign is the side
    float ZDistanceAllowance = 0.5f;
    float RotationDegreesPerSecond = 45.0f;
    engine::Vector3 MaxDistanceFromPlayer{0.0f, 0.0f, 0.0f}; // sideways, up, behind; beyond it is brought back
    float StayBackDistance = 15.0f;                          // behind the player; 0: never stays back
    float SpawnAmmoZDistance = 60.0f;
    float HeadLookCooldownLength = 20.0f;
    float DodgeCooldown = 0.5f;
    float RestartAfterAttackZDistance = 1.0f; // runs on once it is so far behind the player; below 0: while still ahead
    float AttackFindTargetsInterval = 0.5f;
    float AttackRadius = 2.0f;
    bool LerpAttackingPosition = true; // pounces; else it is at its target at once
    int AttackAudioNumber = 2;         // variants of an attack sound
    float AttackConeAngle = 90.0f;     // degrees, full opening
    float AttackConeZOffset = 0.0f;
    float AttackMinZDistanceFromCompanion = 5.0f;
    float AttackMaxDistanceFromCompanion = 15.0f;
    float attackRunningZombieXDistanceBias = 5.0f; // runners count as so much nearer
    std::vector<engine::Ref<SquadAbilityData>> m_abilities;
};
