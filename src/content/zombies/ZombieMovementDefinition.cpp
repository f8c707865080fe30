/*
 * Describes by name the values that steer a zombie's speed, turning and pursuit of the player.
 * There is no logic here: the values are neither checked nor combined.
 */
#include "content/zombies/ZombieMovementDefinition.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ZombieMovementDefinition::Describe(TypeBuilder<ZombieMovementDefinition>& type)
{
    // A field that nothing sets keeps its initialiser from the header, so a new object has speeds
    // from 0.2 to 1.5 and a rotation range whose two ends are both 0.
    type.Field("m_zombieSpeedCurve", &ZombieMovementDefinition::m_zombieSpeedCurve)
        .Field("m_zombieSpeedMin", &ZombieMovementDefinition::m_zombieSpeedMin)
        .Field("m_zombieSpeedMax", &ZombieMovementDefinition::m_zombieSpeedMax)
        .Field("m_zombieSpeedWhenShotMultiplier", &ZombieMovementDefinition::m_zombieSpeedWhenShotMultiplier)
        .Field("m_acceleration", &ZombieMovementDefinition::m_acceleration)
        .Field("m_zombieSpeedThresholds", &ZombieMovementDefinition::m_zombieSpeedThresholds)
        .Field("m_maxRotation", &ZombieMovementDefinition::m_maxRotation)
        .Field("m_freeRotationWhileAlert", &ZombieMovementDefinition::m_freeRotationWhileAlert)
        .Field("m_playerLeading", &ZombieMovementDefinition::m_playerLeading)
        .Field("m_playerFacingUpdateFreq", &ZombieMovementDefinition::m_playerFacingUpdateFreq)
        .Field("m_zombieRotationMin", &ZombieMovementDefinition::m_zombieRotationMin)
        .Field("m_zombieRotationMax", &ZombieMovementDefinition::m_zombieRotationMax);
}
