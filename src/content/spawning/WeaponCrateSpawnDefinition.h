#pragma once

#include "content/spawning/GuardedSpawnSection.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"
#include "weapons/crates/CrateContentChances.h"

#include <vector>

namespace engine
{
class SceneObject;
}

/// Where crates stand along a level, what they hold and who guards them.
class WeaponCrateSpawnDefinition : public engine::DataAsset
{
    ENGINE_TYPE(WeaponCrateSpawnDefinition, engine::DataAsset)

public:
    struct WeaponCrateSpawnSection : GuardedSpawnSection
    {
        ENGINE_RECORD(WeaponCrateSpawnSection, GuardedSpawnSection)

        // Init works out start and end from these.
        float m_zPosStartMetres = 0.0f;                 // counts where the share is negative
        float m_zPosStartPercentage = -1.0f;            // share of the level's length, 0 to 1
        bool m_xAbsolute = false;                       // sideways places are the world's, not the player's
        std::vector<CrateContentsList> m_crateContents; // in place of the usual ones
    };

    /// Places the sections on a level of this length in metres.
    void Init(int levelLength);

    engine::Ref<engine::SceneObject> m_prefab;
    float m_spawnAheadDistance = 130.0f; // from the player
    std::vector<WeaponCrateSpawnSection> m_WeaponCrateSpawnSections;
};
