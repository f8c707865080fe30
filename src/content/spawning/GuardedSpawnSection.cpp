/*
 * Describes the placing and guarding fields that crate and pickup sections inherit, with the two
 * distance ranges spread out into flat fields.
 */
#include "content/spawning/GuardedSpawnSection.h"

#include "content/zombies/ZombieDefinition.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/types/TypeBuilder.h"

void GuardedSpawnSection::Describe(engine::TypeBuilder<GuardedSpawnSection>& type)
{
    type.Field("m_zPosStart", &GuardedSpawnSection::m_zPosStart).Field("m_zPosEnd", &GuardedSpawnSection::m_zPosEnd);
    // Registers six fields in place of one: m_xDistanceMinStart, m_xDistanceMinEnd,
    // m_xDistanceMinCurve and the same three with Max. There is no field called m_xDistance
    // itself, so content that writes one finds no match.
    DescribeSectionRange(type, "m_xDistance", &GuardedSpawnSection::m_xDistance);
    type.Field("m_firstZPosMin", &GuardedSpawnSection::m_firstZPosMin)
        .Field("m_firstZPosMax", &GuardedSpawnSection::m_firstZPosMax);
    // The same six-way split: a fixed gap of 40 metres is m_zDistanceMinStart = 40 with the ends
    // and the upper value left negative.
    DescribeSectionRange(type, "m_zDistance", &GuardedSpawnSection::m_zDistance);
    type.Field("m_guardsChance", &GuardedSpawnSection::m_guardsChance)
        .Field("m_guardOptions", &GuardedSpawnSection::m_guardOptions)
        .Field("m_guardXMinDistance", &GuardedSpawnSection::m_guardXMinDistance)
        .Field("m_guardXMaxDistance", &GuardedSpawnSection::m_guardXMaxDistance)
        .Field("m_guardZMinDistance", &GuardedSpawnSection::m_guardZMinDistance)
        .Field("m_guardZMaxDistance", &GuardedSpawnSection::m_guardZMaxDistance)
        .Field("m_guardsInFrontChance", &GuardedSpawnSection::m_guardsInFrontChance)
        .Field("m_guardsClumpRadius", &GuardedSpawnSection::m_guardsClumpRadius)
        .Field("m_guardsMin", &GuardedSpawnSection::m_guardsMin)
        .Field("m_guardsMax", &GuardedSpawnSection::m_guardsMax);
}
