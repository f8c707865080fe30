#pragma once

#include "content/spawning/SectionValue.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"
#include "weapons/CrateContentChances.h"

#include <vector>

namespace engine
{
class SceneObject;
}

/// Where crates stand along a level, what they hold and who guards them. Metres, chances from 0 to 1.
class WeaponCrateSpawnDefinition : public engine::DataAsset
{
    ENGINE_TYPE(WeaponCrateSpawnDefinition, engine::DataAsset)

public:
    struct WeaponCrateSpawnSection
    {
        ENGINE_RECORD(WeaponCrateSpawnSection)

        float m_zPosStartMetres = 0.0f;      // counts where the share is negative
        float m_zPosStartPercentage = -1.0f; // share of the level's length, 0 to 1
        float m_zPosStart = 0.0f;            // known after Init
        float m_zPosEnd = -1.0f;             // −1: the last one, without end
        bool m_xAbsolute = false;            // sideways places are the world's, not the player's
        SectionRange m_xDistance;            // to either side
        float m_firstZPosMin = 50.0f;        // the first crate of the level; the first section's count
        float m_firstZPosMax = 50.0f;
        SectionRange m_zDistance; // to the next crate; 0: there is none
        float m_guardsChance = -1.0f;
        std::vector<ZombieChoice> m_guardOptions;
        float m_guardXMinDistance = 2.0f; // of the group from the crate
        float m_guardXMaxDistance = 2.0f;
        float m_guardZMinDistance = 2.0f;
        float m_guardZMaxDistance = 2.0f;
        float m_guardsInFrontChance = 1.0f; // else they stand behind it
        float m_guardsClumpRadius = 1.0f;
        int m_guardsMin = 1;
        int m_guardsMax = 1;                            // not reached, unless it is the same as the other
        std::vector<CrateContentsList> m_crateContents; // in place of the usual ones
    };

    /// Places the sections on a level of this length in metres.
    void Init(int levelLength);

    engine::Ref<engine::SceneObject> m_prefab;
    float m_spawnAheadDistance = 130.0f; // from the player
    std::vector<WeaponCrateSpawnSection> m_WeaponCrateSpawnSections;
};
