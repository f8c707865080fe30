#pragma once

#include "base/Enum.h"
#include "base/StandIn.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class SceneObject;
}
class WeaponCrate;
class WeaponDefinition;

/// The endgame variant of the daily mode. It cannot be played yet.
STAND_IN class CompetitiveEndgameModeManager
{
public:
    struct CrateRandomEntry
    {
        enum class CrateTypeEnum : int32_t
        {
            Weapon,
            Companion,
            Boost,
        };
        ENUM_NAMES_IN_CLASS(CrateTypeEnum, Weapon, Companion, Boost)
    };

    static CompetitiveEndgameModeManager& Instance()
    {
        static CompetitiveEndgameModeManager manager;
        return manager;
    }

    bool IsEnabled() const { return false; }
    bool AllowSkins() const { return false; }
    /// At which it is used; −1 for the player's own.
    int GetWeaponLevelOverride(const WeaponDefinition&) const { return -1; }

    // Its crates hold weapons and companions.
    CrateRandomEntry::CrateTypeEnum GetNextCrateType() { return CrateRandomEntry::CrateTypeEnum::Weapon; }
    const engine::SceneObject* CompanionCrateVisualsPrefab() const { return nullptr; }
    void CollectCrate(const WeaponCrate&) {}

    // What it puts on the road, with each look that the world takes, and at the level's end.
    void UpdateProps() {}
    void PurgeAssets() {}

    std::vector<engine::Ref<WeaponDefinition>> m_selectedWeapons;
};
