#pragma once

#include "base/StandIn.h"
#include "engine/objects/Ref.h"

#include <vector>

class WeaponDefinition;

/// The endgame variant of the daily mode. It cannot be played yet.
STAND_IN class CompetitiveEndgameModeManager
{
public:
    static CompetitiveEndgameModeManager& Instance()
    {
        static CompetitiveEndgameModeManager manager;
        return manager;
    }

    bool IsEnabled() const { return false; }
    bool AllowSkins() const { return false; }
    /// At which it is used; −1 for the player's own.
    int GetWeaponLevelOverride(const WeaponDefinition&) const { return -1; }

    std::vector<engine::Ref<WeaponDefinition>> m_selectedWeapons;
};
