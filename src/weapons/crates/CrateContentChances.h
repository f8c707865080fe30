#pragma once

#include "base/Enum.h"
#include "utils/random/WeightedOption.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// What a crate on the road holds.
enum class CrateItem : int32_t
{
    AmmoSmall,
    AmmoMedium,
    AmmoLarge,
    Grenade,
    Knife,
};
ENUM_NAMES(CrateItem, AmmoSmall, AmmoMedium, AmmoLarge, Grenade, Knife)

constexpr bool IsAmmo(CrateItem item)
{
    return item <= CrateItem::AmmoLarge;
}

struct CrateContents : WeightedOption
{
    ENGINE_RECORD(CrateContents, WeightedOption)

    CrateContents() = default;
    CrateContents(CrateItem item, int quantity) : m_crateItem(item), m_quantity(quantity) {}
    bool IsAmmoCrate() const { return IsAmmo(m_crateItem); }
    std::string ToString() const;

    CrateItem m_crateItem = CrateItem::AmmoSmall;
    int m_quantity = 0;
};

struct CrateContentsList : WeightedOption
{
    ENGINE_RECORD(CrateContentsList, WeightedOption)

    std::string m_name;
    std::vector<CrateContents> m_contentOptions;
};

/// What the crates of a game mode may hold. First a list is drawn, then what fits from it.
struct CrateContentChances
{
    ENGINE_RECORD(CrateContentChances)

    /// Ammunition or grenades, as asked; nothing when no list holds any. The multiplier makes small ammunition rarer.
    static std::optional<CrateContents> ChooseCrateContents(std::vector<CrateContentsList> options, bool chooseAmmo,
                                                            float smallAmmoChanceMultiplier);
    std::optional<CrateContents> ChooseCrateContents(bool chooseAmmo, float smallAmmoChanceMultiplier) const
    {
        return ChooseCrateContents(m_crateTypes, chooseAmmo, smallAmmoChanceMultiplier);
    }

    // Rounds come along with grenades: for both weapons by chance, else for one of them. Those of a weapon count as a
    // share of its small crate; less than one round is none.
    float m_extraAmmoOnGrenadePickupBothWeapons = 0.0f;
    float m_extraAmmoOnGrenadePickupWeaponOne = 0.0f;
    float m_extraAmmoOnGrenadePickupWeaponTwo = 0.0f;
    std::vector<CrateContentsList> m_crateTypes;
};
