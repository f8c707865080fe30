#pragma once

#include "content/spawning/ZombieSpawnSection.h"
#include "engine/maths/Vector.h"

#include <vector>

/// Who waits in a zone, and how. Metres and seconds, chances from 0 to 1; −1 leaves a matter to the zombie manager.
struct ZombieZoneSettings
{
    std::vector<ZombieChoice> m_zombieOptions; // none: whoever belongs to this part of the run
    float m_zombiesPerMetreSq = 1.0f;
    int m_maxZombies = -1; // below 1: as many as the area holds
    float m_lyingDownChance = -1.0f;
    float m_eatingChance = -1.0f;
    float m_standupDistance = -1.0f;
    float m_rotationMinOverride = 0.0f; // degrees; both 0: any
    float m_rotationMaxOverride = 0.0f;
    float m_speedMinOverride = -1.0f;
    float m_speedMaxOverride = -1.0f;
    float m_chanceToSpawnAlertOverride = -1.0f;
    int m_minDifficultyTier = -1; // of an event; on easier ones the zone is not there
};

/// Where zombies pour out, and how fast. Metres and seconds.
struct ZombieHoseSettings
{
    engine::Vector3 m_hoseSpawnPoint{0.0f, 0.0f, 0.0f}; // from the hose, however that is turned
    float m_hoseSpawnTime = 2.0f;                       // from one to the next
    float m_hoseMinRandSpawnTime = -1.0f;               // in place of that, where neither is negative
    float m_hoseMaxRandSpawnTime = -1.0f;
    int m_maxHoseZombies = 5;
    float m_timeUntilSpawn = 0.0f; // of the next one
};
