/*
 * Describes crate spawn data and turns the written start of each section into a place on a level.
 * Until Init has run, the sections' m_zPosStart and m_zPosEnd do not reflect the metres or shares
 * that content gives.
 */
#include "content/spawning/WeaponCrateSpawnDefinition.h"

#include "content/spawning/SectionPlacement.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void WeaponCrateSpawnDefinition::WeaponCrateSpawnSection::Describe(TypeBuilder<WeaponCrateSpawnSection>& type)
{
    type.Field("m_zPosStartMetres", &WeaponCrateSpawnSection::m_zPosStartMetres)
        .Field("m_zPosStartPercentage", &WeaponCrateSpawnSection::m_zPosStartPercentage)
        .Field("m_xAbsolute", &WeaponCrateSpawnSection::m_xAbsolute)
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
    // A share of 0.25 on a level of 1010 metres starts at 252, the fraction cut off. Sorting lets
    // content mix shares and metres in any order.
    PlaceSections(m_WeaponCrateSpawnSections, levelLength, true);
}
