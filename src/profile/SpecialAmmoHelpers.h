#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "profile/money/IncrementContext.h"

#include <string>
#include <string_view>
#include <utility>

namespace engine
{
class Sprite;
}
class ProgressionCondition;
class WeaponDefinition;

/// Special ammunition and the weapons that take it. Once a class of weapons has unlocked a kind, it never runs out: the
/// player chooses one for each weapon in the menus, and another may be loaded for a run.
namespace SpecialAmmoHelpers
{

/// The key in the profile.
std::string GetAmmoSelectionProfileID(int weaponIndex, bool equippedForRun);
/// Out of "3_2": the numbers of a kind and a class.
std::pair<AmmoType, WeaponClass> ExtractSpecialAmmoDataFromProfileID(std::string_view profileID);

AmmoType GetSelectedAmmo(int weaponIndex, bool equippedForRun);
/// What weapons of the class cannot load changes nothing, unless that is ignored.
void SetSelectedAmmo(WeaponClass weaponClass, int weaponIndex, AmmoType ammo, bool equippedForRun,
                     bool ignoreAmmoCount = false);
/// Both in the menus and for the run.
void ClearEquippedAmmo(const WeaponDefinition& weapon);

/// 1 for what weapons of the class can load, else 0. Shotguns have explosive rounds of their own.
int GetAmmoCount(WeaponClass weaponClass, AmmoType ammo);
/// Of the kind that is chosen for the weapon.
int GetAmmoCount(WeaponClass weaponClass, int weaponIndex, bool equippedForRun);
/// How many classes can load the kind, and the sum of that over all special kinds.
int GetAmmoCountOfType(AmmoType ammo);
int GetTotalSpecialAmmoCount();
/// There is no stock to add to.
inline void IncrementAmmoCount(WeaponClass, AmmoType, int /*increment*/, IncrementContext) {}

/// None for what no progress unlocks.
const ProgressionCondition* GetAmmoUnlockCriteria(AmmoType ammo, WeaponClass weaponClass);
bool IsAmmoUnlocked(AmmoType ammo, WeaponClass weaponClass);
/// How many kinds are unlocked for the class, and how many of them it can load.
int GetNumberOfSpecialAmmoOwned(WeaponClass weaponClass);
int GetTotalNumberOfSpecialAmmoOwned(WeaponClass weaponClass);
bool GetAnySpecialAmmoOwned(WeaponClass weaponClass);

/// "MORE CRATE AMMO", for analytics.
std::string GetAmmoTypeName(AmmoType ammo);
std::string GetAmmoTypeName(int weaponIndex, bool equippedForRun);
std::string GetAmmoTypeStringTableKey(AmmoType ammo);
/// For the display of a run, or for menus, where locked ammunition looks different.
engine::Sprite* GetSpecialAmmoSprite(WeaponClass weaponClass, AmmoType ammo, bool available, bool hud);
/// By its place among the crates' ammunition; none for a wrong one.
engine::Sprite* GetSpecialAmmoSprite(int gachaAmmoIndex, bool available, bool hud);

} // namespace SpecialAmmoHelpers
