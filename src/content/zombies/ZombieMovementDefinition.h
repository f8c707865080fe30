#pragma once

#include "engine/assets/Asset.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Vector.h"

/// How zombies walk, run and turn. Metres per second, degrees.
class ZombieMovementDefinition : public engine::DataAsset
{
    ENGINE_TYPE(ZombieMovementDefinition, engine::DataAsset)

public:
    engine::Curve m_zombieSpeedCurve; // from the slowest to the fastest, over a random number from 0 to 1
    float m_zombieSpeedMin = 0.2f;    // above 1 it counts as a runner
    float m_zombieSpeedMax = 1.5f;
    float m_zombieSpeedWhenShotMultiplier = 1.0f;
    float m_acceleration = 1.0f;
    engine::Vector3 m_zombieSpeedThresholds{0.0f, 0.0f, 0.0f}; // faster than x, y, z it hurries, jogs, runs
    float m_maxRotation = 90.0f;
    bool m_freeRotationWhileAlert = false;
    float m_playerLeading = 0.5f;          // aims ahead of the player by this share of the distance
    float m_playerFacingUpdateFreq = 0.5f; // seconds
    float m_zombieRotationMin = 0.0f;      // of new ones
    float m_zombieRotationMax = 0.0f;
};
