#include "game/LevelAdaptiveDifficultyDefintion.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void DifficultyDefinition::Describe(TypeBuilder<DifficultyDefinition>& type)
{
    type.Field("ZombieSpawnDelayMultiplier", &DifficultyDefinition::ZombieSpawnDelayMultiplier)
        .Field("ZombieClumpChanceMultiplier", &DifficultyDefinition::ZombieClumpChanceMultiplier)
        .Field("HoseSpawnMultiplier", &DifficultyDefinition::HoseSpawnMultiplier)
        .Field("SpawnZoneZombiesMultiplier", &DifficultyDefinition::SpawnZoneZombiesMultiplier);
}

void DifficultyModificationByDeaths::Describe(TypeBuilder<DifficultyModificationByDeaths>& type)
{
    type.Field("DeathCount", &DifficultyModificationByDeaths::DeathCount)
        .Field("DifficultyDefinition", &DifficultyModificationByDeaths::DifficultyDefinition);
}

void LevelAdaptiveDifficultyDefintion::Describe(TypeBuilder<LevelAdaptiveDifficultyDefintion>& type)
{
    type.Field("m_difficultyModifications", &LevelAdaptiveDifficultyDefintion::m_difficultyModifications);
}

const DifficultyDefinition* LevelAdaptiveDifficultyDefintion::GetCurrentDifficultyModification(int deathCount) const
{
    const DifficultyModificationByDeaths* strongest = nullptr;
    for (const DifficultyModificationByDeaths& modification : m_difficultyModifications)
        if (modification.DeathCount <= deathCount && (!strongest || modification.DeathCount > strongest->DeathCount))
            strongest = &modification;
    return strongest ? &strongest->DifficultyDefinition : nullptr;
}
