#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

class ZombieSpawnSection;

/// The zombies of a level: which section rules where.
class ZombieSpawnDefinition : public engine::DataAsset
{
    ENGINE_TYPE(ZombieSpawnDefinition, engine::DataAsset)

public:
    class ZombieSpawnSectionPlacement
    {
        ENGINE_RECORD(ZombieSpawnSectionPlacement)

    public:
        /// The one that rules here; see TempOverride.
        ZombieSpawnSection* Section() const;

        float m_zPosStartMetres = 0.0f;      // counts where the share is negative
        float m_zPosStartPercentage = -1.0f; // share of the level's length, 0 to 1
        float m_zPosStart = 0.0f;            // metres, known after Init
        float m_zPosEnd = -1.0f;             // metres; −1: the last one, without end
        engine::Ref<ZombieSpawnSection> m_zombieSpawnSection;
    };

    /// Places the sections on a level of this length in metres.
    void Init(int levelLength, bool sort);

    /// While set, it rules everywhere, in all definitions: bosses and squads use it.
    static engine::Ref<ZombieSpawnSection> TempOverride;

    int m_maxZombies = 60; // alive at once
    int m_maxZombiesPerPool = 20;
    std::vector<ZombieSpawnSectionPlacement> m_ZombieSpawnSections;
};
