#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"

/// Special ammunition and the weapons that take it.
namespace SpecialAmmoHelpers
{

/// 1 for what weapons of the class can load, else 0. Shotguns have explosive rounds of their own.
inline int GetAmmoCount(WeaponClass weaponClass, AmmoType ammo)
{
    const AmmoType foreign = weaponClass == WeaponClass::SHOTGUN ? AmmoType::EXPLOSIVE : AmmoType::EXPLOSIVE_SHOTGUN;
    return ammo == foreign ? 0 : 1;
}

} // namespace SpecialAmmoHelpers
