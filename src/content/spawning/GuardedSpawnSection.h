#pragma once

#include "content/spawning/SectionValue.h"
#include "content/spawning/ZombieSpawnSection.h"

#include <vector>

/// Things to pick up along a part of the run: how far apart, how far aside, and who guards them. Metres, chances from 0
/// to 1.
struct GuardedSpawnSection
{
    ENGINE_RECORD(GuardedSpawnSection)

    float m_zPosStart = 0.0f;
    float m_zPosEnd = -1.0f;      // −1: the last one, without end
    SectionRange m_xDistance;     // to either side
    float m_firstZPosMin = 50.0f; // the first thing of the level; the first section's count
    float m_firstZPosMax = 50.0f;
    SectionRange m_zDistance; // to the next thing; 0: there is none
    float m_guardsChance = -1.0f;
    std::vector<ZombieChoice> m_guardOptions;
    float m_guardXMinDistance = 2.0f; // of the group from the thing
    float m_guardXMaxDistance = 2.0f;
    float m_guardZMinDistance = 2.0f;
    float m_guardZMaxDistance = 2.0f;
    float m_guardsInFrontChance = 1.0f; // else they stand behind it
    float m_guardsClumpRadius = 1.0f;
    int m_guardsMin = 1;
    int m_guardsMax = 1; // not reached, unless it is the same as the other
};
