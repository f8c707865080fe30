#pragma once

#include "content/GachaItem.h"
#include "content/spawning/ZombieProxy.h"
#include "content/weapons/AmmoType.h"
#include "profile/prizes/Prize.h"

namespace ExtensionMethods
{

constexpr bool IsFastType(ZombieProxy zombie)
{
    return zombie >= ZombieProxy::TrivialRunning && zombie <= ZombieProxy::ArmouredRunning;
}
constexpr bool IsStrongType(ZombieProxy zombie)
{
    return zombie == ZombieProxy::Armoured || zombie == ZombieProxy::ArmouredRunning ||
           zombie == ZombieProxy::ArmouredStill;
}
constexpr bool IsWeaponPart(GachaItem item)
{
    return item >= GachaItem::WEAPON_PART_ANY && item <= GachaItem::WEAPON_PART_RARE;
}
constexpr bool IsSpecialAmmo(GachaItem item)
{
    return item >= GachaItem::SPECIAL_AMMO && item <= GachaItem::SPECIAL_AMMO_RARE;
}
constexpr bool IsCompanionTreat(GachaItem item)
{
    return item >= GachaItem::COMPANION_PART_ANY && item <= GachaItem::COMPANION_PART_RARE;
}
constexpr bool IsAmmoExplosive(AmmoType ammo)
{
    return ammo == AmmoType::EXPLOSIVE || ammo == AmmoType::EXPLOSIVE_SHOTGUN;
}

} // namespace ExtensionMethods

/// Prizes, contents of crates and ammunition have names of their own for the same things.
namespace Utils
{

/// NOTHING for what no crate holds.
GachaItem ConvertPrizeTypeToGachaType(PrizeType prize);
/// Max for what is no prize by itself. For special ammunition `data` is its place among that of the crates.
PrizeType ConvertGachaTypeToPrizeType(GachaItem item, int data);
/// Max for ammunition that is not special.
PrizeType ConvertAmmoTypeToPrizeType(AmmoType ammo);
/// STANDARD for prizes that are no ammunition.
AmmoType ConvertPrizeTypeToAmmoType(PrizeType prize);

} // namespace Utils
