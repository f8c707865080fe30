/*
 * Holds a prize as a plain record, in which the type decides how the other fields are to be read.
 */
#pragma once

#include "base/Enum.h"
#include "content/GachaItem.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <string>

// Numbered by position, from SoftCurrency at 0 to WeaponSkin at 24, so a kind put in between
// changes the number of those after it.
enum class PrizeType : int32_t
{
    SoftCurrency,
    PremiumCurrency,
    CompanionFood,
    Grenade,
    Shank,
    Companion,
    WeaponPart,
    Blueprint,
    AmmoCritical,
    AmmoExplosive,
    AmmoIncendiary,
    AmmoMoreCapacity,
    AmmoPiercing,
    AmmoFasterFiring,
    AmmoMoreStartingAmmo,
    AmmoMoreCrateAmmo,
    AmmoFasterReload,
    AmmoExplosiveShotgun,
    GachaSuper,
    CompanionPart,
    CompanionPremiumCurrency,
    Weapon,
    EventToken,
    ModPoints,
    WeaponSkin,
    // No prize: as the last entry it equals the number of kinds, 25.
    Max,
};
// Repeats the enum's entries by hand, so a new kind has to be added in both places.
ENUM_NAMES(PrizeType, SoftCurrency, PremiumCurrency, CompanionFood, Grenade, Shank, Companion, WeaponPart, Blueprint,
           AmmoCritical, AmmoExplosive, AmmoIncendiary, AmmoMoreCapacity, AmmoPiercing, AmmoFasterFiring,
           AmmoMoreStartingAmmo, AmmoMoreCrateAmmo, AmmoFasterReload, AmmoExplosiveShotgun, GachaSuper, CompanionPart,
           CompanionPremiumCurrency, Weapon, EventToken, ModPoints, WeaponSkin, Max)

/// Something that players are given.
class Prize
{
    ENGINE_RECORD_ROOT(Prize)

public:
    PrizeType m_type = PrizeType::SoftCurrency;
    int m_quantity = 0;   // of a skin: its number
    // Starts at -1, as 0 is already an index.
    int m_prizeData = -1; // index of the weapon or companion
    WeaponClass m_weaponClass = WeaponClass::NONE;
    GachaItem m_minimumWeaponRarity = GachaItem::WEAPON_PART_ANY;
    std::string m_gachaItemTag; // for the screens that show it
};
