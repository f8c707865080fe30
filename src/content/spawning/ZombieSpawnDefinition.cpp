/*
 * Describes zombie spawn data and places its sections along a level. A placement pairs a stretch
 * of the run with a reference to a ZombieSpawnSection; Section() is the way to read it, since a
 * static override may stand in for it.
 */
#include "content/spawning/ZombieSpawnDefinition.h"

#include "content/spawning/SectionPlacement.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ZombieSpawnDefinition::ZombieSpawnSectionPlacement::Describe(TypeBuilder<ZombieSpawnSectionPlacement>& type)
{
    type.Field("m_zPosStartMetres", &ZombieSpawnSectionPlacement::m_zPosStartMetres)
        .Field("m_zPosStartPercentage", &ZombieSpawnSectionPlacement::m_zPosStartPercentage)
        .Field("m_zPosStart", &ZombieSpawnSectionPlacement::m_zPosStart)
        .Field("m_zPosEnd", &ZombieSpawnSectionPlacement::m_zPosEnd)
        .Field("m_zombieSpawnSection", &ZombieSpawnSectionPlacement::m_zombieSpawnSection);
}

void ZombieSpawnDefinition::Describe(TypeBuilder<ZombieSpawnDefinition>& type)
{
    type.Field("m_maxZombies", &ZombieSpawnDefinition::m_maxZombies)
        .Field("m_maxZombiesPerPool", &ZombieSpawnDefinition::m_maxZombiesPerPool)
        .Field("m_ZombieSpawnSections", &ZombieSpawnDefinition::m_ZombieSpawnSections);
}

// One for all definitions: while it is set, every placement keeps its own stretch but gives this
// section.
engine::Ref<ZombieSpawnSection> ZombieSpawnDefinition::TempOverride;

ZombieSpawnSection* ZombieSpawnDefinition::ZombieSpawnSectionPlacement::Section() const
{
    return TempOverride ? TempOverride.get() : m_zombieSpawnSection.get();
}

void ZombieSpawnDefinition::Init(int levelLength, bool sort)
{
    // With sort off the list must already rise, because a section ends at the start of the next in
    // the list: starts of 0, 80 and 200 give ends of 80, 200 and −1.
    PlaceSections(m_ZombieSpawnSections, levelLength, sort);
}
