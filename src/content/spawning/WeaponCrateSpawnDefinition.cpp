#include "content/spawning/WeaponCrateSpawnDefinition.h"

#include "content/spawning/SectionPlacement.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void WeaponCrateSpawnDefinition::WeaponCrateSpawnSection::Describe(TypeBuilder<WeaponCrateSpawnSection>& type)
{
    type.Field("m_zPosStartMetres", &WeaponCrateSpawnSection::m_zPosStartMetres)
        .Field("m_zPosStartPercentage", &WeaponCrateSpawnSection::m_zPosStartPercentage)
        .Field("m_zPosStart", &WeaponCrateSpawnSection::m_zPosStart)
        .Field("m_zPosEnd", &WeaponCrateSpawnSection::m_zPosEnd)
        .Field("m_xAbsolute", &WeaponCrateSpawnSection::m_xAbsolute);
    DescribeSectionRange(type, "m_xDistance", &WeaponCrateSpawnSection::m_xDistance);
    type.Field("m_firstZPosMin", &WeaponCrateSpawnSection::m_firstZPosMin)
        .Field("m_firstZPosMax", &WeaponCrateSpawnSection::m_firstZPosMax);
    DescribeSectionRange(type, "m_zDistance", &WeaponCrateSpawnSection::m_zDistance);
    type.Field("m_guardsChance", &WeaponCrateSpawnSection::m_guardsChance)
        .Field("m_guardOptions", &WeaponCrateSpawnSection::m_guardOptions)
        .Field("m_guardXMinDistance", &WeaponCrateSpawnSection::m_guardXMinDistance)
        .Field("m_guardXMaxDistance", &WeaponCrateSpawnSection::m_guardXMaxDistance)
        .Field("m_guardZMinDistance", &WeaponCrateSpawnSection::m_guardZMinDistance)
        .Field("m_guardZMaxDistance", &WeaponCrateSpawnSection::m_guardZMaxDistance)
        .Field("m_guardsInFrontChance", &WeaponCrateSpawnSection::m_guardsInFrontChance)
        .Field("m_guardsClumpRadius", &WeaponCrateSpawnSection::m_guardsClumpRadius)
        .Field("m_guardsMin", &WeaponCrateSpawnSection::m_guardsMin)
        .Field("m_guardsMax", &WeaponCrateSpawnSection::m_guardsMax)
        .Field("m_crateContents", &WeaponCrateSpawnSection::m_crateContents);
}

void WeaponCrateSpawnDefinition::Describe(TypeBuilder<WeaponCrateSpawnDefinition>& type)
{
    type.Field("m_prefab", &WeaponCrateSpawnDefinition::m_prefab)
        .Field("m_spawnAheadDistance", &WeaponCrateSpawnDefinition::m_spawnAheadDistance)
        .Field("m_WeaponCrateSpawnSections", &WeaponCrateSpawnDefinition::m_WeaponCrateSpawnSections);
}

void WeaponCrateSpawnDefinition::Init(int levelLength)
{
    PlaceSections(m_WeaponCrateSpawnSections, levelLength, true);
}
