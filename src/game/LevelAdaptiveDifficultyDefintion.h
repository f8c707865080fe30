#pragma once

#include "engine/types/Type.h"

#include <vector>

/// Factors on the number of zombies; 1 changes nothing.
struct DifficultyDefinition
{
    ENGINE_RECORD(DifficultyDefinition)

    float ZombieSpawnDelayMultiplier = 1.0f;
    float ZombieClumpChanceMultiplier = 1.0f;
    float HoseSpawnMultiplier = 1.0f;
    float SpawnZoneZombiesMultiplier = 1.0f;
};

struct DifficultyModificationByDeaths
{
    ENGINE_RECORD(DifficultyModificationByDeaths)

    int DeathCount = 1; // from so many losses on
    DifficultyDefinition DifficultyDefinition;
};

/// Makes a level easier for those who keep losing it.
struct LevelAdaptiveDifficultyDefintion
{
    ENGINE_RECORD(LevelAdaptiveDifficultyDefintion)

    /// None after so few losses.
    const DifficultyDefinition* GetCurrentDifficultyModification(int deathCount) const;

    std::vector<DifficultyModificationByDeaths> m_difficultyModifications;
};
