/*
 * Holds a list of pickup data, each with its own spawn distance and sections. A section adds a
 * list of weighted prefabs to the placing and guarding values of GuardedSpawnSection. Unlike crate
 * sections these have no start as a share of the level and no Init, so their m_zPosStart and
 * m_zPosEnd are written directly.
 */
#pragma once

#include "content/spawning/GuardedSpawnSection.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

/// Where pickups lie along a level: an older form of WeaponCrateSpawnDefinition.
class PickupSpawnDefinition : public engine::DataAsset
{
    ENGINE_TYPE(PickupSpawnDefinition, engine::DataAsset)

public:
    struct PickupOption : WeightedOption
    {
        ENGINE_RECORD(PickupOption, WeightedOption)

        engine::Ref<engine::SceneObject> m_prefab;
    };

    struct PickupSpawnSection : GuardedSpawnSection
    {
        ENGINE_RECORD(PickupSpawnSection, GuardedSpawnSection)

        std::vector<PickupOption> m_prefabOptions;
    };

    struct PickupSpawnData
    {
        ENGINE_RECORD(PickupSpawnData)

        std::string m_name;
        float m_spawnAheadDistance = 100.0f; // metres
        std::vector<PickupSpawnSection> m_pickupSpawnSections;
    };

    std::vector<PickupSpawnData> m_pickups;
};
