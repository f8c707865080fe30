#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/objects/Ref.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Sprite;
}
class LevelDefinitionHeader;
class PlayerProfile;
class WeaponDefinition;
class WeaponLevelDefinition;
class WeaponSpriteDefinitions;

/// Which weapons there are, and what the player has of them. A weapon's level is −3 while it is undiscovered, −2
/// locked, −1 unlocked but not built, then the one it is built to.
namespace Utils
{

using WeaponList = std::vector<engine::Ref<WeaponDefinition>>;

enum class WeaponOrder
{
    Index,
    UnlockChapter, // weapons with a negative index last
    Level,         // the best first; the endgame variant of the daily mode turns this and the next around
    Kills,         // the deadliest first
};

/// What a weapon must be to be listed.
struct WeaponFilter
{
    bool equippableOnly = false;
    bool availableOnly = false; // built
    bool visibleInWeaponryOnly = false;
    bool excludeNonLoanableWeapons = false;
    WeaponClass classRestriction = WeaponClass::NONE; // NONE: any
    int weaponSet = -1;                               // −1: any
    std::span<const engine::Ref<WeaponDefinition>> excludedWeapons = {};
    WeaponOrder order = WeaponOrder::Index;
};

WeaponList GetWeaponList(const WeaponFilter& filter = {});
WeaponList GetWeaponListForSelection();
WeaponList GetMeleeWeaponList();
/// All, the best first.
WeaponList GetWeaponListOrderedByLevel();
/// None when unknown.
WeaponDefinition* GetWeaponDefinition(int weaponIndex);
WeaponDefinition* GetWeaponDefinitionFromName(std::string_view name);
/// In the player's language.
std::string GetWeaponTitle(int weaponIndex);

// The daily mode can lend all weapons, but for bare hands, at a level of its own.

int GetWeaponCurrentLevel(int weaponIndex, bool useDailyModeLevel, const PlayerProfile& profile);
int GetWeaponCurrentLevel(const WeaponDefinition& weapon, bool useDailyModeLevel);
const WeaponLevelDefinition& GetWeaponAtCurrentLevel(const WeaponDefinition& weapon, bool useDailyModeLevel);
/// What players see as the weapon's strength.
int GetWeaponCurrentPower(const WeaponDefinition& weapon, bool useDailyModeLevel);
bool IsWeaponLevelMax(const WeaponDefinition& weapon, bool useDailyModeLevel);

int GetWeaponCurrentKills(int weaponIndex, const PlayerProfile& profile);
int GetNumWeaponsUnlocked();
/// Weapons that were not built count as 0.
float GetAverageOfTopTwoWeaponLevels();
/// NONE is any class.
bool IsAnyWeaponOfClassAtLevel(WeaponClass weaponClass, int minLevel, const PlayerProfile& profile);
/// Also when it could be.
bool IsAnyWeaponOfClassBuilt(WeaponClass weaponClass, const PlayerProfile& profile);

// The way to the next level. Where it is measured like the one before, it can be counted from there; a weapon at its
// last level then has the target 0.

int GetWeaponProgression(const WeaponDefinition& weapon, bool fromLevelBefore);
int GetWeaponTarget(const WeaponDefinition& weapon, bool fromLevelBefore);
bool CanUpgradeWeapon(const WeaponDefinition& weapon);
bool CanUpgradeWeapon(); // any
/// Unlocks the weapon unless it is.
void EnsurePlayerHasBlueprint(int weaponIndex);
void EnsurePlayerHasBlueprints(std::span<const int> weaponIndices);
/// For the developer menus; tells whether the level changed.
bool DebugIncrementWeaponLevel(const WeaponDefinition& weapon, int increment, PlayerProfile& profile);

/// Parts belong to their weapon: there are none for all.
constexpr int GetTotalNumberWeaponParts()
{
    return 0;
}

/// How many kinds of ammunition the weapon takes, but for one.
int GetNumPerkTypesAvailableExcluding(const WeaponDefinition& weapon, AmmoType excluded, bool includeStandard);
bool IsWeaponSkinUnlocked(const WeaponDefinition& weapon, int skinId);
constexpr int EquippedSkin = -1;
constexpr int WithoutSkin = -2;
/// How lists show the weapon, in the skin of that number. One without pictures looks like the first weapon.
engine::Sprite* GetWeaponDetailsSprite(const WeaponDefinition& weapon, const WeaponSpriteDefinitions& sprites,
                                       int skinOverride = EquippedSkin);
/// The skin's icon; none for a skin that the weapon does not have.
engine::Sprite* GetWeaponSkinBoxSprite(const WeaponDefinition& weapon, int skinId);
bool IsWeaponMelee(const WeaponDefinition& weapon);
/// Left out of the usual lists.
bool IsHiddenWeaponClass(WeaponClass weaponClass);
/// "AssaultRifle"; empty for classes that are not called by name.
std::string_view GetWeaponClassNameFromEnum(WeaponClass weaponClass);

// Weapons of a run

bool IsWeaponAllowedInLevel(const WeaponDefinition& weapon, const PlayerProfile& profile,
                            const LevelDefinitionHeader& level);
/// Whether the current level is run without weapons.
bool SupressStartWeapons();
/// Whether what the profile or the level says of a slot names no weapon.
bool IsEmptyWeaponSlot(std::string_view content);
/// That the player or the level chose for the slot; empty for none.
std::string GetWeaponNameInSlot(const LevelDefinitionHeader& level, int slot);
/// Names of all that the current level begins with.
std::vector<std::string> GetWeaponsUsedByLevel();
/// What the player put into the slot; none when it is empty.
WeaponDefinition* GetWeaponsUsedByLevel(int slot);
/// The number of slots for a weapon that is in none.
int GetWeaponEquippedSlot(const WeaponDefinition& weapon);

} // namespace Utils
