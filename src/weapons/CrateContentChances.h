/*
 * Models crate contents as weighted options on two levels: named lists, each with weighted items
 * and quantities of its own.
 */
#pragma once

#include "base/Enum.h"
#include "utils/WeightedOption.h"

#include <cstdint>
#include <string>
#include <vector>

/// What a crate on the road holds.
enum class CrateItem : int32_t
{
    // Ammo sizes must stay first: IsAmmo compares with AmmoLarge (2), so Grenade (3) fails it.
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

    CrateItem m_crateItem = CrateItem::AmmoSmall;
    int m_quantity = 0;
};

struct CrateContentsList : WeightedOption
{
    ENGINE_RECORD(CrateContentsList, WeightedOption)

    std::string m_name;
    std::vector<CrateContents> m_contentOptions;
};
