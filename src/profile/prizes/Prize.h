#pragma once

#include "base/Enum.h"
#include "content/GachaItem.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "core/json/JsonValue.h"
#include "engine/types/Type.h"
#include "profile/money/IncrementContext.h"

#include <cstdint>
#include <span>
#include <string>
#include <vector>

class PlayerProfile;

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
    Max,
};
ENUM_NAMES(PrizeType, SoftCurrency, PremiumCurrency, CompanionFood, Grenade, Shank, Companion, WeaponPart, Blueprint,
           AmmoCritical, AmmoExplosive, AmmoIncendiary, AmmoMoreCapacity, AmmoPiercing, AmmoFasterFiring,
           AmmoMoreStartingAmmo, AmmoMoreCrateAmmo, AmmoFasterReload, AmmoExplosiveShotgun, GachaSuper, CompanionPart,
           CompanionPremiumCurrency, Weapon, EventToken, ModPoints, WeaponSkin, Max)

/// Something that players are given.
class Prize
{
    ENGINE_RECORD_ROOT(Prize)

public:
    /// In the player's language. Of a skin the quantity is its number.
    std::string GetName(int quantity) const;
    /// Gives premium currency, weapons, companions and skins. All other kinds are only shown: they change nothing.
    /// Analytics reports the source; what the optional data means depends on it.
    void AddToProfile(IncrementContext source, const std::vector<std::string>& optionalData = {}) const;

    // The same for one kind, whatever the prize calls itself. Nothing for what the player has unlocked already.

    void AddCompanionToProfile() const;
    void AddWeaponToProfile() const;
    /// Unlocks the weapon, which is yet to be built.
    void AddBlueprintToProfile() const;

    /// What weapons can be loaded with before a run.
    bool IsSpecialAmmo() const { return GetSpecialAmmoType() != AmmoType::STANDARD; }
    /// STANDARD for all other prizes.
    AmmoType GetSpecialAmmoType() const;
    /// Ammunition that is no prize leaves it as it is.
    void SetAmmoType(AmmoType ammo);
    /// Of a prize that is for any class, one drawn among those that use ammunition.
    WeaponClass GetWeaponClass() const;
    /// What the screens of prize crates take it for.
    GachaItem GetGachaItem() const;
    /// "PremiumCurrency_50", for analytics.
    std::string GetTrackingID() const;

    /// The index of the weapon that parts without one are for: any that the player has unlocked and that fits, but the
    /// excluded one. Those of low priority, the lowest first, only as long as the choice is small. −1 without any.
    int ChooseWeaponPartIndex(const PlayerProfile& profile, int excludedID,
                              std::span<const int> lowPriorityRemovals) const;

    // As events from the web hold it: without the rarity and the tag.

    Brenzo::Core::JsonMap ToDictionary() const;
    void Load(const Brenzo::Core::JsonMap& dictionary);

    PrizeType m_type = PrizeType::SoftCurrency;
    int m_quantity = 0;   // of a skin: its number
    int m_prizeData = -1; // index of the weapon or companion
    WeaponClass m_weaponClass = WeaponClass::NONE;
    GachaItem m_minimumWeaponRarity = GachaItem::WEAPON_PART_ANY; // of the weapon that parts may be for
    std::string m_gachaItemTag;                                   // for the screens that show it
};

/// A companion at a level; customer support may also lower it.
class CompanionPrize : public Prize
{
public:
    CompanionPrize() { m_type = PrizeType::Companion; }

    bool m_allowReversal = false;
};

/// A weapon at a level; customer support may also lower it.
class WeaponPrize : public Prize
{
public:
    WeaponPrize() { m_type = PrizeType::Weapon; }

    bool m_allowReversal = false;
};
