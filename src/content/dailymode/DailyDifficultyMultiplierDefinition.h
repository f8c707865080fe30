#pragma once

#include "engine/assets/Asset.h"

#include <vector>

/// How a day's zombies grow with the goals that the player reaches in its run.
class DailyDifficultyMultiplierDefinition : public engine::DataAsset
{
    ENGINE_TYPE(DailyDifficultyMultiplierDefinition, engine::DataAsset)

public:
    struct Entry
    {
        ENGINE_RECORD(Entry)

        int SkullsEarnt = 0; // goals reached, exactly
        float ZombieSpawnDelayMultiplier = 1.0f;
        float ZombieClumpChanceMultiplier = 1.0f;
    };

    /// None when no entry is for this number.
    const Entry* GetCurrentMulitplier(int skullsEarnt) const;

    std::vector<Entry> m_entries;
};
