/*
 * Registers the fields of a spawn section, and of the zombies it can choose from, with the
 * engine's type system, pairing a text name with each member pointer. Plain members go through
 * Field, while SectionValue and SectionRange members go through DescribeSectionValue and
 * DescribeSectionRange. A member that changes from one kind to the other therefore needs a
 * different call here too.
 */
#include "content/spawning/ZombieSpawnSection.h"

#include "content/zombies/ZombieDefinition.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

// Only what ZombieChoice adds is listed. WeightedOption is named as its base in the record macro,
// so its members are not repeated.
void ZombieChoice::Describe(TypeBuilder<ZombieChoice>& type)
{
    type.Field("m_zombieProxy", &ZombieChoice::m_zombieProxy)
        .Field("m_zombieDefinition", &ZombieChoice::m_zombieDefinition)
        .Field("m_movementOverride", &ZombieChoice::m_movementOverride)
        .Field("m_movementOverrideAlert", &ZombieChoice::m_movementOverrideAlert);
}

// The helpers take the builder as an argument, so each chain of Field calls ends before a helper
// and starts anew after it.
void ZombieSpawnSection::Describe(TypeBuilder<ZombieSpawnSection>& type)
{
    DescribeSectionValue(type, "m_spawnXLeftChance", &ZombieSpawnSection::m_spawnXLeftChance);
    DescribeSectionRange(type, "m_spawnXLeftDistance", &ZombieSpawnSection::m_spawnXLeftDistance);
    DescribeSectionRange(type, "m_spawnXRightDistance", &ZombieSpawnSection::m_spawnXRightDistance);
    DescribeSectionValue(type, "m_spawnXOutsideBorderWidth", &ZombieSpawnSection::m_spawnXOutsideBorderWidth);
    DescribeSectionRange(type, "m_spawnDelay", &ZombieSpawnSection::m_spawnDelay);
    type.Field("m_clumpProxyOverride", &ZombieSpawnSection::m_clumpProxyOverride)
        .Field("m_spawnClumpRate", &ZombieSpawnSection::m_spawnClumpRate)
        .Field("m_spawnShape", &ZombieSpawnSection::m_spawnShape);
    DescribeSectionValue(type, "m_spawnClumpChance", &ZombieSpawnSection::m_spawnClumpChance);
    DescribeSectionValue(type, "m_spawnClumpRadius", &ZombieSpawnSection::m_spawnClumpRadius);
    DescribeSectionRange(type, "m_spawnClumpSize", &ZombieSpawnSection::m_spawnClumpSize);
    type.Field("m_spawnClumpSizeSquareX", &ZombieSpawnSection::m_spawnClumpSizeSquareX)
        .Field("m_spawnClumpSizeSquareZ", &ZombieSpawnSection::m_spawnClumpSizeSquareZ);
    DescribeSectionValue(type, "m_spawnBarrelWithClumpChance", &ZombieSpawnSection::m_spawnBarrelWithClumpChance);
    // The static group keeps its minimum and maximum in separate floats, unlike m_spawnDelay,
    // which is a single SectionRange.
    type.Field("m_disableStaticZombies", &ZombieSpawnSection::m_disableStaticZombies)
        .Field("m_staticSpawnDelayMin", &ZombieSpawnSection::m_staticSpawnDelayMin)
        .Field("m_staticSpawnDelayMax", &ZombieSpawnSection::m_staticSpawnDelayMax)
        .Field("m_staticSpawnXDistanceMin", &ZombieSpawnSection::m_staticSpawnXDistanceMin)
        .Field("m_staticSpawnXDistanceMax", &ZombieSpawnSection::m_staticSpawnXDistanceMax)
        .Field("m_staticSpawnOnLeftChance", &ZombieSpawnSection::m_staticSpawnOnLeftChance);
    DescribeSectionValue(type, "m_lyingDownChance", &ZombieSpawnSection::m_lyingDownChance);
    type.Field("m_lyingDownStandUpDistance", &ZombieSpawnSection::m_lyingDownStandUpDistance);
    DescribeSectionValue(type, "m_eatingChance", &ZombieSpawnSection::m_eatingChance);
    // The three overrides start at −1, so 0 is a value of its own: an alert chance of 0 does not
    // leave the matter to the zombie manager.
    type.Field("m_speedMinOverride", &ZombieSpawnSection::m_speedMinOverride)
        .Field("m_speedMaxOverride", &ZombieSpawnSection::m_speedMaxOverride)
        .Field("m_chanceToSpawnAlertOverride", &ZombieSpawnSection::m_chanceToSpawnAlertOverride)
        .Field("m_zombieDefinitions", &ZombieSpawnSection::m_zombieDefinitions)
        .Field("m_zombieRotationMin", &ZombieSpawnSection::m_zombieRotationMin)
        .Field("m_zombieRotationMax", &ZombieSpawnSection::m_zombieRotationMax);
}
